using core;
using pawn;

namespace actor;

/// <summary>
/// Plays idle clips while a character stands around: mostly common ones, now and then one that only this character has, never the
/// same twice in a row. Pauses while a screen has the input, and during cutscenes.
/// </summary>
public sealed class IdleBehaviour(PersonPictures personPictures, PersonFigure figure) : Component
{
    private const float MinWaitSeconds = 4, MaxWaitSeconds = 12;

    // One clip in so many is the character's own, on average.
    private const int OwnClipInterval = 3;

    // The last clip played is at the end, where it isn't chosen again.
    private readonly string[] _clips = [.. personPictures.Table.Moves.Everybody];
    private string? _lastClip;
    private bool _isPlaying;
    private float _idleSeconds;
    private float _waitSeconds;

    /// <summary>Whether clips also play during cutscenes and while a screen has the input.</summary>
    public bool CanAlwaysPlay { get; set; }

    private bool CanPlay =>
        CanAlwaysPlay || !(Stage.Canvases.HasOpenScreen || SystemLocator.Get<ActorSystem>() is { AreVillagersHidden: true });

    // Such a villager doesn't play his own clip, which may show him falling asleep.
    private bool IsWaitingForPlayer => Object.Get<ActorIdentifier>()?.Current is WorldNpcActor { IsWaiting: true };

    protected override void OnEnable() => _waitSeconds = Stage.CosmeticRandom.Range(MinWaitSeconds, MaxWaitSeconds);

    protected override void OnUpdate()
    {
        bool canPlay = CanPlay;
        _isPlaying &= figure.Clip == _lastClip; // false if a cutscene set another clip
        if (_isPlaying && !canPlay) figure.Clip = null;
        _idleSeconds = canPlay && figure.IsIdle ? _idleSeconds + Stage.DeltaSeconds : 0;
        if (_idleSeconds < _waitSeconds) return;

        _waitSeconds = Stage.CosmeticRandom.Range(MinWaitSeconds, MaxWaitSeconds);
        figure.Clip = _lastClip = ChooseClip();
        _isPlaying = true;
    }

    private string ChooseClip()
    {
        string? ownClip = IsWaitingForPlayer ? null : personPictures.Table.Moves.OwnClipOf(figure.Person);
        if (ownClip is not null && ownClip != _lastClip && Stage.CosmeticRandom.Range(0, OwnClipInterval) == 0) return ownClip;

        int index = Stage.CosmeticRandom.Range(0, _clips.Length - 1); // never the last one
        (_clips[index], _clips[^1]) = (_clips[^1], _clips[index]);
        return _clips[^1];
    }
}
