namespace engine;

/// <summary>A set of objects that are loaded and unloaded together: a place, a menu, a loading screen.</summary>
public sealed class Scene
{
    private readonly List<SceneObject> _roots = [];

    internal Scene(Stage stage, string name)
    {
        Stage = stage;
        Name = name;
    }

    public Stage Stage { get; }
    public string Name { get; }
    public bool IsLoaded { get; private set; } = true;

    /// <summary>The objects without a parent, in the order in which they were added.</summary>
    public IReadOnlyList<SceneObject> Roots => _roots;

    public SceneObject Add(string name) => new(name, this, parent: null);

    /// <summary>Destroys all objects of the scene and removes it from the stage.</summary>
    public void Unload()
    {
        while (_roots.Count > 0) _roots[^1].DestroyNow();
        IsLoaded = false;
        Stage.Remove(this);
    }

    internal void AddRoot(SceneObject root) => _roots.Add(root);
    internal void RemoveRoot(SceneObject root) => _roots.Remove(root);
}
