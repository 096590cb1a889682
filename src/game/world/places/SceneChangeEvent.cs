using System.Collections;
using gameEvent;

namespace environment;

/// <summary>The screen is dark, and the old place is about to make way for the new one.</summary>
public readonly record struct SceneChangeEvent(SceneData scene) : IEnumeratorEvent
{
    public static IEnumerator Raise(SceneData scene) => EVENT.YieldInvoke(new SceneChangeEvent(scene));
}
