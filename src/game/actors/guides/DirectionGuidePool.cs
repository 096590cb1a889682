using System.Numerics;
using core;
using environment;
using tovarine.util;
using userInterface;

namespace actor;

/// <summary>
/// Leads her where a story wants her: whoever asks gets a <see cref="DirectionGuideInstance"/> on loan, and gives it back
/// when she need not go there any more. It may have given itself back by then.
/// </summary>
public sealed class DirectionGuidePool(Kit kit)
{
    private readonly MonoPool<DirectionGuideInstance> _guides =
        new(() => Stage.Current.Persistent.Add("Direction guide").Add(new DirectionGuideInstance(kit)));

    private Loan<DirectionGuideInstance> _followed;

    /// <summary>Where she is led through the village, or null.</summary>
    public static SceneData? Goal => SystemLocator.ActorSystem.Guides._followed.Item?.Goal;

    /// <summary>What she is to use or whom she is to meet next, where she is, or null.</summary>
    public static Vector2? Marked => SystemLocator.ActorSystem.Guides._followed.Item?.Marked;

    /// <summary>Where the pin that leads her through the village is seen, in the world, or null.</summary>
    public static Rect? Pin => SystemLocator.ActorSystem.Guides._followed.Item?.Pin;

    /// <summary>Leads her to a place.</summary>
    /// <param name="scene">Where to.</param>
    /// <param name="releaseOnArrival">Whether the guide gives itself back when she is there.</param>
    public static Loan<DirectionGuideInstance> Set(SceneData scene, bool releaseOnArrival) =>
        Lend(guide => guide.Execute(scene, point: null, releaseOnArrival, arrivalDistance: 0, arrivalAction: null, label: ""));

    /// <summary>Leads her to a point of a place.</summary>
    /// <param name="scene">Where to.</param>
    /// <param name="point">Where it is there.</param>
    /// <param name="releaseOnArrival">Whether the guide gives itself back when she is there. Only then is her arrival told.</param>
    /// <param name="arrivalDistance">How near is near enough.</param>
    /// <param name="arrivalAction">Runs when she is there; also when she has been there all along.</param>
    /// <param name="label">What she can do there, if that needs a word.</param>
    public static Loan<DirectionGuideInstance> Set(
        SceneData scene, Vector2 point, bool releaseOnArrival, float arrivalDistance, Action? arrivalAction, string label = "") =>
        Lend(guide => guide.Execute(scene, point, releaseOnArrival, arrivalDistance, arrivalAction, label));

    /// <summary>Leads her to somebody, wherever he goes.</summary>
    /// <param name="whom">Who it is.</param>
    /// <param name="label">What she can do there, if that needs a word.</param>
    public static Loan<DirectionGuideInstance> Set(IActor whom, string label = "") => Lend(guide => guide.Execute(whom, label));

    /// <summary>Two arrows at once would lead her astray: what has led her through the village until now does so no longer.</summary>
    /// <param name="newest">What she follows from now on. The arrows of a scene stay out of this.</param>
    public static Loan<DirectionGuideInstance> Follow(Loan<DirectionGuideInstance> newest)
    {
        if (!SystemLocator.IsReady) return newest;

        SystemLocator.ActorSystem.Guides._followed.Release();
        return SystemLocator.ActorSystem.Guides._followed = newest;
    }

    /// <summary>The game ends, and nobody is led any further.</summary>
    internal void Clear() => _guides.DestroyAll();

    private static Loan<DirectionGuideInstance> Lend(Action<DirectionGuideInstance> begin)
    {
        if (!SystemLocator.IsReady) return default;

        DirectionGuideInstance guide = SystemLocator.ActorSystem.Guides._guides.Get();
        var loan = new Loan<DirectionGuideInstance>(guide);
        begin(guide);
        return loan;
    }
}
