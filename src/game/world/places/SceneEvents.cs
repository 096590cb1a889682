using System.Collections;
using gameEvent;

namespace environment;

/// <summary>She is about to go to another place; nothing has changed yet.</summary>
public readonly record struct SceneLeavingEvent(SceneData scene) : IEnumeratorEvent
{
    public static IEnumerator Raise(SceneData scene) => EVENT.YieldInvoke(new SceneLeavingEvent(scene));
}

/// <summary>The screen is dark, and the old place is about to make way for the new one.</summary>
public readonly record struct SceneChangeEvent(SceneData scene) : IEnumeratorEvent
{
    public static IEnumerator Raise(SceneData scene) => EVENT.YieldInvoke(new SceneChangeEvent(scene));
}

/// <summary>The new place is up, but the screen is still dark.</summary>
public readonly record struct SceneEnteredEvent(SceneData scene) : IEnumeratorEvent
{
    public static IEnumerator Raise(SceneData scene) => EVENT.YieldInvoke(new SceneEnteredEvent(scene));
}

/// <summary>She sees the new place and can walk.</summary>
public readonly record struct AreaShownEvent(SceneData scene) : IEnumeratorEvent
{
    public static IEnumerator Raise(SceneData scene) => EVENT.YieldInvoke(new AreaShownEvent(scene));
}
