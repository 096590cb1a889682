namespace userInterface;

/// <summary>
/// A screen on a canvas of its own: a panel (<see cref="ContentView"/>) or a pop-up (<see cref="PopUpView"/>). It lays
/// itself out in its constructor, and is seen while its object is active.
/// </summary>
public abstract class View : Canvas
{
    /// <summary>Gives it an object in the scene. There it waits, unseen, until it is shown.</summary>
    public void Enter(Scene scene)
    {
        SceneObject home = scene.Add(GetType().Name);
        home.IsActive = false;
        home.Add(this);
    }
}
