using relation;
using time;

namespace cutscene;

/// <summary>
/// Picks the cutscene that plays when the player arrives at a place. Forced ones come first, then automatic ones in the order of
/// their file, then the latest of the registered ones, and last the automatic ones that can wait.
/// </summary>
/// <param name="automatic">Cutscenes that play without being registered.</param>
/// <param name="isComplete">Whether the player has seen a cutscene.</param>
internal sealed class CutsceneQueue(IReadOnlyList<CutsceneGraph> automatic, Predicate<CutsceneGraph> isComplete)
{
    private readonly List<CutsceneGraph> _forced = [];

    // Forced cutscenes that have lost their turn to another one. They wait until the player comes to their place.
    private readonly HashSet<CutsceneGraph> _late = [];
    private readonly List<CutsceneGraph> _registered = [];
    private readonly Dictionary<CutsceneGraph, int> _postponed = [];

    /// <summary>Cutscenes that were registered by a quest, a romance or another cutscene, in that order.</summary>
    public IReadOnlyList<CutsceneGraph> Registered => _registered;

    /// <summary>Cutscenes that have ended early, with the day of the story from which they may play again.</summary>
    public IReadOnlyDictionary<CutsceneGraph, int> Postponed => _postponed;

    public void Postpone(CutsceneGraph scene, int day) => _postponed[scene] = day;

    public void Register(CutsceneGraph scene)
    {
        if (!isComplete(scene) && !_registered.Contains(scene)) _registered.Add(scene);
    }

    public void Remove(CutsceneGraph scene)
    {
        _registered.Remove(scene);
        _forced.Remove(scene);
        _late.Remove(scene);
    }

    /// <summary>
    /// Plays the cutscene next, whatever its conditions are. If several are forced, only one plays, and the others wait until the
    /// player comes to their place.
    /// </summary>
    public void Force(CutsceneGraph scene)
    {
        if (!_registered.Contains(scene) && !_forced.Contains(scene)) _forced.Add(scene);
    }

    /// <summary>Puts the cutscene before all others, including forced ones.</summary>
    public void PutFirst(CutsceneGraph scene)
    {
        Remove(scene);
        _forced.Insert(0, scene);
    }

    /// <summary>Removes the cutscene that plays now from the queue and returns it, or null.</summary>
    public CutsceneGraph? Take()
    {
        if (_forced.Find(scene => !_late.Contains(scene) || scene.IsHere) is { } forced)
        {
            Remove(forced);
            _late.UnionWith(_forced);
            return forced;
        }
        CutsceneGraph? next = automatic.FirstOrDefault(scene => !CanWait(scene) && CanPlay(scene))
            ?? _registered.FindLast(CanPlay)
            ?? automatic.FirstOrDefault(scene => CanWait(scene) && CanPlay(scene));
        if (next is not null) _registered.Remove(next);
        return next;
    }

    /// <summary>Whether the cutscene plays if the player goes to its place, perhaps at another time of day.</summary>
    public bool IsWaiting(CutsceneGraph scene) =>
        (automatic.Contains(scene) || _registered.Contains(scene)) && IsLeft(scene) && scene.IsDue;

    public void Clear()
    {
        _forced.Clear();
        _late.Clear();
        _registered.Clear();
        _postponed.Clear();
    }

    private static bool CanWait(CutsceneGraph scene) => scene.Script is { CanWait: true };

    private bool CanPlay(CutsceneGraph scene) => IsLeft(scene) && scene.CanPlay;

    private bool IsLeft(CutsceneGraph scene) =>
        (!isComplete(scene) || scene.Script is { ComesEveryTime: true })
        && _postponed.GetValueOrDefault(scene) <= Date.Now.GetDayOfStory() && !Romance.PutsOff(scene);
}
