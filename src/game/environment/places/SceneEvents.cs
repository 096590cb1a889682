using System.Collections;
using gameEvent;

namespace environment;

/// <summary>
/// Raised before the player character leaves the current place through a door, or because it closes. A ride doesn't raise it.
/// </summary>
/// <param name="scene">The place behind the door.</param>
public readonly record struct SceneLeavingEvent(SceneData scene) : IEnumeratorEvent
{
    public static IEnumerator Raise(SceneData scene) => EVENT.YieldInvoke(new SceneLeavingEvent(scene));
}

/// <summary>
/// Raised when the player character has gone through a door and the screen is dark, before the old place is unloaded. A ride
/// doesn't raise it.
/// </summary>
/// <param name="scene">The place behind the door.</param>
public readonly record struct SceneChangeEvent(SceneData scene) : IEnumeratorEvent
{
    public static IEnumerator Raise(SceneData scene) => EVENT.YieldInvoke(new SceneChangeEvent(scene));
}

/// <summary>
/// Raised when the place behind a door is loaded and the screen is still dark. A ride doesn't raise it.
/// </summary>
/// <param name="scene">The place behind the door. A cutscene that waited there may have led on to another one.</param>
public readonly record struct SceneEnteredEvent(SceneData scene) : IEnumeratorEvent
{
    public static IEnumerator Raise(SceneData scene) => EVENT.YieldInvoke(new SceneEnteredEvent(scene));
}

/// <summary>Raised when the player character has come through a door and the new place is visible. A ride doesn't raise it.</summary>
/// <param name="scene">The place behind the door. A cutscene that waited there may have led on to another one.</param>
public readonly record struct AreaShownEvent(SceneData scene) : IEnumeratorEvent
{
    public static IEnumerator Raise(SceneData scene) => EVENT.YieldInvoke(new AreaShownEvent(scene));
}
