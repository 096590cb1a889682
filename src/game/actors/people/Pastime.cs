using core;
using pawn;

namespace actor;

/// <summary>
/// What somebody does with himself while he stands about: mostly what everybody does, now and then what only he does, and
/// never the same twice running. He waits while the player reads or makes up her mind, and in a scene he does what it says.
/// Who has asked her to come leaves out what only he does: Azril would doze off before her.
/// </summary>
public sealed class Pastime(People people, PersonFigure figure) : Component
{
    private const float ShortestWait = 4, LongestWait = 12;
    private const int OwnIsOneOf = 3;

    // What he did last lies at the end, where it is not drawn by lot.
    private readonly string[] _clips = [.. people.Table.Moves.Everybody];
    private string? _last;
    private bool _isPlaying;
    private float _idle;
    private float _wait;

    /// <summary>Whatever screen is open, nobody wants anything from him.</summary>
    public bool IsAlwaysFree { get; set; }

    private bool IsFree => IsAlwaysFree || !(Stage.Canvases.TakeFocus || SystemLocator.Get<ActorSystem>() is { AreVillagersAway: true });

    private bool IsWaitingForHer => Object.Get<ActorIdentifier>()?.Current is WorldNpcActor { IsWaiting: true };

    protected override void OnEnable() => _wait = Stage.Whims.Range(ShortestWait, LongestWait);

    protected override void OnUpdate()
    {
        bool isFree = IsFree;
        _isPlaying &= figure.Clip == _last; // or a scene has asked for another one
        if (_isPlaying && !isFree) figure.Clip = null;
        _idle = isFree && figure.IsIdle ? _idle + Stage.DeltaSeconds : 0;
        if (_idle < _wait) return;

        _wait = Stage.Whims.Range(ShortestWait, LongestWait);
        figure.Clip = _last = Choose();
        _isPlaying = true;
    }

    private string Choose()
    {
        string? own = IsWaitingForHer ? null : people.Table.Moves.OwnOf(figure.Person);
        if (own is not null && own != _last && Stage.Whims.Range(0, OwnIsOneOf) == 0) return own;

        int chosen = Stage.Whims.Range(0, _clips.Length - 1);
        (_clips[chosen], _clips[^1]) = (_clips[^1], _clips[chosen]);
        return _clips[^1];
    }
}
