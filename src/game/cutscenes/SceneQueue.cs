using relation;
using time;

namespace cutscene;

/// <summary>
/// Knows which scene comes next when she arrives somewhere. First those that must come now, then those that come by
/// themselves, in the order of their file, then the last of those that a story has asked for, and last the small ones that can wait.
/// </summary>
/// <param name="automatic">Those that come by themselves.</param>
/// <param name="isComplete">Whether she has seen one.</param>
internal sealed class SceneQueue(IReadOnlyList<CutsceneGraph> automatic, Predicate<CutsceneGraph> isComplete)
{
    private readonly List<CutsceneGraph> _forced = [];

    // Those that must come now, but another one did.
    private readonly HashSet<CutsceneGraph> _late = [];
    private readonly List<CutsceneGraph> _registered = [];
    private readonly Dictionary<CutsceneGraph, int> _postponed = [];

    /// <summary>What a story has asked for, in that order.</summary>
    public IReadOnlyList<CutsceneGraph> Registered => _registered;

    /// <summary>What has ended early, and the day of her story on which it may come again.</summary>
    public IReadOnlyDictionary<CutsceneGraph, int> Postponed => _postponed;

    public void Postpone(CutsceneGraph scene, int day) => _postponed[scene] = day;

    public void Register(CutsceneGraph scene)
    {
        if (!isComplete(scene) && !_registered.Contains(scene)) _registered.Add(scene);
    }

    public void Withdraw(CutsceneGraph scene)
    {
        _registered.Remove(scene);
        _forced.Remove(scene);
        _late.Remove(scene);
    }

    /// <summary>
    /// It comes next, whatever its conditions are. Of several, the others wait until she comes to a place of theirs: who lies in
    /// wait for her in the lane does not follow her into the house.
    /// </summary>
    public void Force(CutsceneGraph scene)
    {
        if (!_registered.Contains(scene) && !_forced.Contains(scene)) _forced.Add(scene);
    }

    /// <summary>It comes before all others, also before those that must come now.</summary>
    public void PutFirst(CutsceneGraph scene)
    {
        Withdraw(scene);
        _forced.Insert(0, scene);
    }

    /// <summary>The scene that plays now, or null. It waits no longer.</summary>
    public CutsceneGraph? Take()
    {
        if (_forced.Find(scene => !_late.Contains(scene) || scene.IsHere) is { } forced)
        {
            Withdraw(forced);
            _late.UnionWith(_forced);
            return forced;
        }
        CutsceneGraph? next = automatic.FirstOrDefault(scene => !CanWait(scene) && CanPlay(scene))
            ?? _registered.FindLast(CanPlay)
            ?? automatic.FirstOrDefault(scene => CanWait(scene) && CanPlay(scene));
        if (next is not null) _registered.Remove(next);
        return next;
    }

    /// <summary>It comes when she goes there, if not now, then at another hour.</summary>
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
