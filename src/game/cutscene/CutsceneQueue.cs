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
    private readonly HashSet<CutsceneGraph> _deferred = [];
    private readonly List<CutsceneGraph> _registered = [];
    private readonly Dictionary<CutsceneGraph, int> _postponed = [];

    /// <summary>Cutscenes that were registered by quests, romances or other cutscenes, the latest at the end.</summary>
    public IReadOnlyList<CutsceneGraph> Registered => _registered;

    /// <summary>Cutscenes that have ended early, with the day of the story from which they may play again.</summary>
    public IReadOnlyDictionary<CutsceneGraph, int> Postponed => _postponed;

    public void Postpone(CutsceneGraph cutscene, int day) => _postponed[cutscene] = day;

    public void Register(CutsceneGraph cutscene)
    {
        if (!isComplete(cutscene) && !_registered.Contains(cutscene)) _registered.Add(cutscene);
    }

    public void Remove(CutsceneGraph cutscene)
    {
        _registered.Remove(cutscene);
        _forced.Remove(cutscene);
        _deferred.Remove(cutscene);
    }

    /// <summary>
    /// Plays the cutscene next, whatever its conditions are. If several are forced, only the first one plays, and the others wait until
    /// the player comes to their place. Ignored for a registered cutscene, which goes on waiting for its conditions.
    /// </summary>
    public void Force(CutsceneGraph cutscene)
    {
        if (!_registered.Contains(cutscene) && !_forced.Contains(cutscene)) _forced.Add(cutscene);
    }

    /// <summary>Puts the cutscene before all others, including forced ones.</summary>
    public void ForceFirst(CutsceneGraph cutscene)
    {
        Remove(cutscene);
        _forced.Insert(0, cutscene);
    }

    /// <summary>Removes the cutscene that plays now from the queue and returns it, or null.</summary>
    public CutsceneGraph? Dequeue()
    {
        if (_forced.Find(cutscene => !_deferred.Contains(cutscene) || cutscene.IsAtPlace) is { } forced)
        {
            Remove(forced);
            _deferred.UnionWith(_forced);
            return forced;
        }
        CutsceneGraph? next = automatic.FirstOrDefault(cutscene => !HasLowPriority(cutscene) && CanPlay(cutscene))
            ?? _registered.FindLast(CanPlay)
            ?? automatic.FirstOrDefault(cutscene => HasLowPriority(cutscene) && CanPlay(cutscene));
        if (next is not null) _registered.Remove(next);
        return next;
    }

    /// <summary>Whether the cutscene plays if the player goes to its place, perhaps at another time of day.</summary>
    public bool IsWaiting(CutsceneGraph cutscene) =>
        (automatic.Contains(cutscene) || _registered.Contains(cutscene)) && IsAvailable(cutscene) && cutscene.IsDue;

    public void Clear()
    {
        _forced.Clear();
        _deferred.Clear();
        _registered.Clear();
        _postponed.Clear();
    }

    private static bool HasLowPriority(CutsceneGraph cutscene) => cutscene.Script is { HasLowPriority: true };

    private bool CanPlay(CutsceneGraph cutscene) => IsAvailable(cutscene) && cutscene.CanPlay;

    private bool IsAvailable(CutsceneGraph cutscene) =>
        (!isComplete(cutscene) || cutscene.Script is { IsRepeatable: true })
        && _postponed.GetValueOrDefault(cutscene) <= Date.Now.GetDayOfStory() && !Romance.IsDelayed(cutscene);
}
