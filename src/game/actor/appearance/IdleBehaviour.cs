using core;
using pawn;

namespace actor;

/// <summary>
/// Plays idle clips while a character stands around: mostly common ones, now and then his own, never the same twice in a row.
/// Pauses while a screen has the input, and during cutscenes. A villager who waits for the player doesn't play his own clip,
/// which may show him falling asleep.
/// </summary>
public sealed class IdleBehaviour(PersonPictures personPictures, PersonFigure figure) : Component
{
    private const float ShortestWait = 4, LongestWait = 12;

    // One clip in so many is the character's own, on average.
    private const int OwnIsOneOf = 3;

    // The last clip played is at the end, where it isn't chosen again.
    private readonly string[] _clips = [.. personPictures.Table.Moves.Everybody];
    private string? _lastClip;
    private bool _isPlaying;
    private float _idle;
    private float _wait;

    /// <summary>Whether clips also play during cutscenes and while a screen has the input.</summary>
    public bool IsAlwaysFree { get; set; }

    private bool IsFree => IsAlwaysFree || !(Stage.Canvases.TakeFocus || SystemLocator.Get<ActorSystem>() is { AreVillagersAway: true });

    private bool IsWaitingForHer => Object.Get<ActorIdentifier>()?.Current is WorldNpcActor { IsWaiting: true };

    protected override void OnEnable() => _wait = Stage.CosmeticRandom.Range(ShortestWait, LongestWait);

    protected override void OnUpdate()
    {
        bool isFree = IsFree;
        _isPlaying &= figure.Clip == _lastClip; // false if a cutscene set another clip
        if (_isPlaying && !isFree) figure.Clip = null;
        _idle = isFree && figure.IsIdle ? _idle + Stage.DeltaSeconds : 0;
        if (_idle < _wait) return;

        _wait = Stage.CosmeticRandom.Range(ShortestWait, LongestWait);
        figure.Clip = _lastClip = Choose();
        _isPlaying = true;
    }

    private string Choose()
    {
        string? own = IsWaitingForHer ? null : personPictures.Table.Moves.OwnOf(figure.Person);
        if (own is not null && own != _lastClip && Stage.CosmeticRandom.Range(0, OwnIsOneOf) == 0) return own;

        int chosen = Stage.CosmeticRandom.Range(0, _clips.Length - 1);
        (_clips[chosen], _clips[^1]) = (_clips[^1], _clips[chosen]);
        return _clips[^1];
    }
}
