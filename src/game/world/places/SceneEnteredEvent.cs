using System.Collections;
using gameEvent;

namespace environment;

/// <summary>The new place is up, but the screen is still dark.</summary>
public readonly record struct SceneEnteredEvent(SceneData scene) : IEnumeratorEvent
{
    public static IEnumerator Raise(SceneData scene) => EVENT.YieldInvoke(new SceneEnteredEvent(scene));
}
