namespace engine;

/// <summary>
/// Update list of the stage: all running components in the order in which they were enabled, and the objects to destroy at the
/// end of the frame.
/// </summary>
internal sealed class ComponentUpdater(Log log)
{
    private readonly List<Component?> _components = [];

    // The components that need fixed updates, and new ones whose first fixed update has yet to show that.
    private readonly List<Component?> _fixedUpdated = [];
    private readonly List<SceneObject> _toDestroy = [];

    // Whether components have been removed, and their entries are null.
    private bool _hasGaps;

    public void Add(Component component)
    {
        _components.Add(component);
        if (component.HasFixedUpdate) _fixedUpdated.Add(component);
    }

    public void Remove(Component component)
    {
        _hasGaps |= ReplaceWithNull(_components, component);
        if (component.HasFixedUpdate) ReplaceWithNull(_fixedUpdated, component);
    }

    public void Update()
    {
        if (_hasGaps)
        {
            _components.RemoveAll(static component => component is null);
            _hasGaps = false;
        }
        UpdateEach(_components, static component => component.Update());
    }

    public void FixedUpdate()
    {
        UpdateEach(_fixedUpdated, static component => component.FixedUpdate());
        _fixedUpdated.RemoveAll(static component => component is not { HasFixedUpdate: true });
    }

    public void DestroyLater(SceneObject sceneObject) => _toDestroy.Add(sceneObject);

    public void DestroyScheduled()
    {
        for (int i = 0; i < _toDestroy.Count; i++) _toDestroy[i].DestroyNow();
        _toDestroy.Clear();
    }

    // Replaces the entry instead of removing it, since an update may be going through the list by index.
    private static bool ReplaceWithNull(List<Component?> components, Component component)
    {
        int index = components.LastIndexOf(component);
        if (index >= 0) components[index] = null;
        return index >= 0;
    }

    private void UpdateEach(List<Component?> components, Action<Component> update)
    {
        // Components that are enabled during this loop are updated from the next one on.
        int count = components.Count;
        for (int i = 0; i < count; i++)
        {
            if (components[i] is not { } component) continue;
            try
            {
                update(component);
            }
            catch (Exception error)
            {
                log.Exception(error, component);
            }
        }
    }
}
