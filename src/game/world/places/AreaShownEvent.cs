using System.Collections;
using gameEvent;

namespace environment;

/// <summary>She sees the new place and can walk.</summary>
public readonly record struct AreaShownEvent(SceneData scene) : IEnumeratorEvent
{
    public static IEnumerator Raise(SceneData scene) => EVENT.YieldInvoke(new AreaShownEvent(scene));
}
