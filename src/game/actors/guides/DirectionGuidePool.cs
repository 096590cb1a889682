using System.Numerics;
using core;
using environment;
using tovarine.util;
using userInterface;

namespace actor;

/// <summary>
/// Leads her where a story wants her: whoever asks gets a <see cref="DirectionGuideInstance"/> on loan, and gives it back
/// when she need not go there any more. It may have given itself back by then. Two arrows at once would lead her astray: through the
/// village she follows one, and the others wait for their turn.
/// </summary>
public sealed class DirectionGuidePool(Kit kit)
{
    private readonly MonoPool<DirectionGuideInstance> _guides =
        new(() => Stage.Current.Persistent.Add("Direction guide").Add(new DirectionGuideInstance(kit)));

    // In their order.
    private readonly List<Loan<DirectionGuideInstance>> _waiting = [];

    private Loan<DirectionGuideInstance> _followed;

    /// <summary>Where she is led through the village, or null.</summary>
    public static SceneData? Goal => SystemLocator.ActorSystem.Guides._followed.Item?.Goal;

    /// <summary>What she is to use or whom she is to meet next, where she is, or null.</summary>
    public static Vector2? Marked => SystemLocator.ActorSystem.Guides._followed.Item?.Marked;

    /// <summary>Of the pin that leads her through the village, and what stands beside it.</summary>
    public static void KeepClearOfPin(Clearing clearing) => SystemLocator.ActorSystem.Guides._followed.Item?.KeepClearOfPin(clearing);

    /// <summary>Leads her to a place, and perhaps to a point of it.</summary>
    /// <param name="scene">Where to. Null as long as nobody knows: then it waits until she is led anew.</param>
    /// <param name="point">Where it is there.</param>
    /// <param name="releaseOnArrival">Whether the guide gives itself back when she is there. Only then is her arrival told.</param>
    /// <param name="arrivalDistance">How near to the point is near enough.</param>
    /// <param name="arrivalAction">Runs when she is at the point; also when she has been there all along.</param>
    /// <param name="label">What she can do there, if that needs a word.</param>
    public static Loan<DirectionGuideInstance> Set(
        SceneData? scene, Vector2? point = null, bool releaseOnArrival = false, float arrivalDistance = 0, Action? arrivalAction = null,
        string label = "") =>
        Lend(guide => guide.Execute(scene, point, releaseOnArrival, arrivalDistance, arrivalAction, label));

    /// <summary>Leads her to somebody, wherever he goes.</summary>
    /// <param name="whom">Who it is.</param>
    /// <param name="label">What she can do there, if that needs a word.</param>
    public static Loan<DirectionGuideInstance> Set(IActor whom, string label = "") => Lend(guide => guide.Execute(whom, label));

    /// <summary>She follows this from now on. What has led her through the village until then does so again afterwards.</summary>
    /// <param name="arrow">
    /// A new one, or one that waits. It may be over already, as she stands there: then she goes on following the other. The arrows of a
    /// scene stay out of this.
    /// </param>
    public static Loan<DirectionGuideInstance> Follow(Loan<DirectionGuideInstance> arrow)
    {
        if (arrow.Item is not null) SystemLocator.ActorSystem.Guides.Turn(arrow);
        return arrow;
    }

    /// <summary>She follows this as soon as no other arrow leads her.</summary>
    public static Loan<DirectionGuideInstance> Offer(Loan<DirectionGuideInstance> newest)
    {
        if (newest.Item is null) return newest;

        SystemLocator.ActorSystem.Guides.Wait(newest, isNext: false);
        SystemLocator.ActorSystem.Guides.TakeTurns();
        return newest;
    }

    /// <summary>Whoever has led her with one arrow does so with another: it leads her at once, or keeps the turn of the first.</summary>
    public static Loan<DirectionGuideInstance> Exchange(Loan<DirectionGuideInstance> old, Loan<DirectionGuideInstance> newest)
    {
        List<Loan<DirectionGuideInstance>> waiting = SystemLocator.ActorSystem.Guides._waiting;
        int turn = waiting.IndexOf(old);
        old.Release();
        if (turn < 0) return Follow(newest);

        newest.Item?.Waits = true;
        return waiting[turn] = newest;
    }

    /// <summary>She wants no arrow, and gets no other in its place.</summary>
    public static void SendAway()
    {
        DirectionGuidePool guides = SystemLocator.ActorSystem.Guides;
        guides._followed.Release();
        foreach (Loan<DirectionGuideInstance> other in guides._waiting) other.Release();
    }

    /// <summary>
    /// When what leads her is over, or its door has closed, the next one does that knows a way. But none leads her away from a man who
    /// waits for her where she is.
    /// </summary>
    internal void TakeTurns()
    {
        if (_followed.Item?.Goal is not null || SystemLocator.ActorSystem.IsSheAwaited) return;

        Loan<DirectionGuideInstance> next = _waiting.Find(static other => other.Item?.Goal is not null);
        if (next.Item is null && _followed.Item is null) next = _waiting.Find(static other => other.Item is not null); // a door will open
        if (next.Item is not null) Turn(next);
    }

    /// <summary>The game ends, and nobody is led any further.</summary>
    internal void Clear()
    {
        _guides.DestroyAll();
        _waiting.Clear();
    }

    private void Turn(Loan<DirectionGuideInstance> arrow)
    {
        _waiting.Remove(arrow);
        if (_followed.Item is { } other && other != arrow.Item) Wait(_followed, isNext: true);
        _followed = arrow;
        arrow.Item?.Waits = false;
    }

    private void Wait(Loan<DirectionGuideInstance> arrow, bool isNext)
    {
        _waiting.RemoveAll(static other => other.Item is null);
        _waiting.Insert(isNext ? 0 : _waiting.Count, arrow);
        arrow.Item!.Waits = true;
    }

    private static Loan<DirectionGuideInstance> Lend(Action<DirectionGuideInstance> begin)
    {
        if (!SystemLocator.IsReady) return default;

        DirectionGuideInstance guide = SystemLocator.ActorSystem.Guides._guides.Get();
        var loan = new Loan<DirectionGuideInstance>(guide);
        begin(guide);
        return loan;
    }
}
