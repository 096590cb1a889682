using System.Collections;
using gameEvent;

namespace environment;

/// <summary>Raised before the player character leaves the current place.</summary>
public readonly record struct SceneLeavingEvent(SceneData scene) : IEnumeratorEvent
{
    public static IEnumerator Raise(SceneData scene) => EVENT.YieldInvoke(new SceneLeavingEvent(scene));
}

/// <summary>Raised when the screen is dark, before the old place is unloaded.</summary>
public readonly record struct SceneChangeEvent(SceneData scene) : IEnumeratorEvent
{
    public static IEnumerator Raise(SceneData scene) => EVENT.YieldInvoke(new SceneChangeEvent(scene));
}

/// <summary>Raised when the new place is loaded and the screen is still dark.</summary>
public readonly record struct SceneEnteredEvent(SceneData scene) : IEnumeratorEvent
{
    public static IEnumerator Raise(SceneData scene) => EVENT.YieldInvoke(new SceneEnteredEvent(scene));
}

/// <summary>Raised when the new place is visible and the player can move.</summary>
public readonly record struct AreaShownEvent(SceneData scene) : IEnumeratorEvent
{
    public static IEnumerator Raise(SceneData scene) => EVENT.YieldInvoke(new AreaShownEvent(scene));
}
