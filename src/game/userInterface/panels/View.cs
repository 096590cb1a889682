namespace userInterface;

/// <summary>
/// Base class of panels (<see cref="ContentView"/>) and pop-ups (<see cref="PopUpView"/>): a canvas of its own. It creates its
/// layout in the constructor, and is visible while its scene object is active.
/// </summary>
public abstract class View : Canvas
{
    /// <summary>Adds the view to a scene, hidden until it is shown.</summary>
    public void AddTo(Scene scene)
    {
        SceneObject sceneObject = scene.Add(GetType().Name);
        sceneObject.IsActive = false;
        sceneObject.Add(this);
    }
}
