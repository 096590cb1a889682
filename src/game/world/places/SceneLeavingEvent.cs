using System.Collections;
using gameEvent;

namespace environment;

/// <summary>She is about to go to another place; nothing has changed yet.</summary>
public readonly record struct SceneLeavingEvent(SceneData scene) : IEnumeratorEvent
{
    public static IEnumerator Raise(SceneData scene) => EVENT.YieldInvoke(new SceneLeavingEvent(scene));
}
