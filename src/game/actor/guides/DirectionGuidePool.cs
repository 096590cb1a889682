using System.Numerics;
using core;
using environment;
using tovarine.util;
using userInterface;

namespace actor;

/// <summary>
/// Object pool and queue of guides. A caller borrows a <see cref="DirectionGuideInstance"/> and releases it when the player
/// needn't go there any more; it may have released itself by then. To avoid confusion, only one guide is visible in the village.
/// The others wait.
/// </summary>
public sealed class DirectionGuidePool(UITheme theme)
{
    private readonly MonoPool<DirectionGuideInstance> _guides =
        new(() => Stage.Current.Persistent.Add("Direction guide").Add(new DirectionGuideInstance(theme)));

    // Guides that wait for their turn, in order.
    private readonly List<Loan<DirectionGuideInstance>> _waiting = [];

    private Loan<DirectionGuideInstance> _active;

    /// <summary>Destination of the active guide, or null.</summary>
    public static SceneData? Goal => SystemLocator.ActorSystem.Guides._active.Item?.Goal;

    /// <summary>Position of the active guide's target in the current place, or null.</summary>
    public static Vector2? TargetPosition => SystemLocator.ActorSystem.Guides._active.Item?.TargetPosition;

    /// <summary>Makes a floating text avoid the active guide's pin and its label.</summary>
    public static void AvoidPin(FreeSpaceFinder freeSpace) =>
        SystemLocator.ActorSystem.Guides._active.Item?.AvoidPin(freeSpace);

    /// <summary>Guides the player to a place, and optionally to a point in it.</summary>
    /// <param name="scene">The destination. Null if it isn't known yet: the guide then waits until it is replaced.</param>
    /// <param name="point">Position of the target there.</param>
    /// <param name="releaseOnArrival">Whether the guide releases itself on arrival. Only then is there a callback.</param>
    /// <param name="arrivalDistance">Distance from the point that counts as arrival. At 0, the player character never arrives.</param>
    /// <param name="arrivalAction">
    /// Called when the player character is at the point, even if she was there from the start. Never called without a point.
    /// </param>
    /// <param name="label">Text beside the pin that says what the player can do there, or an empty one.</param>
    public static Loan<DirectionGuideInstance> Set(
        SceneData? scene, Vector2? point = null, bool releaseOnArrival = false, float arrivalDistance = 0, Action? arrivalAction = null,
        string label = "") =>
        Lend(guide => guide.Execute(scene, point, releaseOnArrival, arrivalDistance, arrivalAction, label));

    /// <summary>Guides the player to a character, wherever he goes. The label says what the player can do there.</summary>
    public static Loan<DirectionGuideInstance> Set(IActor actor, string label = "") => Lend(guide => guide.Execute(actor, label));

    /// <summary>Activates a guide. The previously active one continues afterwards.</summary>
    /// <param name="guide">New or waiting guide, ignored if already released. Guides of cutscenes don't take part in this.</param>
    public static Loan<DirectionGuideInstance> ShowNow(Loan<DirectionGuideInstance> guide)
    {
        if (guide.Item is not null) SystemLocator.ActorSystem.Guides.Activate(guide);
        return guide;
    }

    /// <summary>Adds a guide to the end of the queue. It becomes active as soon as no other guide is.</summary>
    public static Loan<DirectionGuideInstance> ShowLater(Loan<DirectionGuideInstance> newGuide)
    {
        if (newGuide.Item is null) return newGuide;

        SystemLocator.ActorSystem.Guides.Enqueue(newGuide, isNext: false);
        SystemLocator.ActorSystem.Guides.ActivateNext();
        return newGuide;
    }

    /// <summary>Replaces a guide by another one, which becomes active or takes over the old one's position in the queue.</summary>
    public static Loan<DirectionGuideInstance> Replace(Loan<DirectionGuideInstance> oldGuide, Loan<DirectionGuideInstance> newGuide)
    {
        List<Loan<DirectionGuideInstance>> waiting = SystemLocator.ActorSystem.Guides._waiting;
        int index = waiting.IndexOf(oldGuide);
        oldGuide.Release();
        if (index < 0) return ShowNow(newGuide);

        newGuide.Item?.IsWaiting = true;
        return waiting[index] = newGuide;
    }

    /// <summary>Releases all guides. Called when the player hides the active one.</summary>
    public static void ReleaseAll()
    {
        DirectionGuidePool guides = SystemLocator.ActorSystem.Guides;
        guides._active.Release();
        foreach (Loan<DirectionGuideInstance> other in guides._waiting) other.Release();
    }

    /// <summary>
    /// Activates the next guide with a reachable destination if the active one has ended or its door has closed. Doesn't lead the
    /// player away from a villager who waits in the current place.
    /// </summary>
    internal void ActivateNext()
    {
        if (_active.Item?.Goal is not null || SystemLocator.ActorSystem.IsAnyVillagerWaiting) return;

        Loan<DirectionGuideInstance> next = _waiting.Find(static other => other.Item?.Goal is not null);
        if (next.Item is null && _active.Item is null) next = _waiting.Find(static other => other.Item is not null); // opens later
        if (next.Item is not null) Activate(next);
    }

    /// <summary>Removes all guides at the end of a game.</summary>
    internal void Clear()
    {
        _guides.DestroyAll();
        _waiting.Clear();
    }

    private void Activate(Loan<DirectionGuideInstance> guide)
    {
        _waiting.Remove(guide);
        if (_active.Item is { } other && other != guide.Item) Enqueue(_active, isNext: true);
        _active = guide;
        guide.Item?.IsWaiting = false;
    }

    private void Enqueue(Loan<DirectionGuideInstance> guide, bool isNext)
    {
        _waiting.RemoveAll(static other => other.Item is null);
        _waiting.Insert(isNext ? 0 : _waiting.Count, guide);
        guide.Item!.IsWaiting = true;
    }

    private static Loan<DirectionGuideInstance> Lend(Action<DirectionGuideInstance> execute)
    {
        if (!SystemLocator.IsReady) return default;

        DirectionGuideInstance guide = SystemLocator.ActorSystem.Guides._guides.Get();
        var loan = new Loan<DirectionGuideInstance>(guide);
        execute(guide);
        return loan;
    }
}
