namespace engine;

/// <summary>
/// Update list of the stage: all running components in the order in which they were enabled, and the objects to destroy at the
/// end of the frame.
/// </summary>
internal sealed class ComponentUpdater(Log log)
{
    private readonly List<Component?> _components = [];

    // The components that need fixed updates.
    private readonly List<Component?> _fixedUpdated = [];
    private readonly List<SceneObject> _toDestroy = [];
    private bool _hasGaps;

    public void Add(Component component)
    {
        _components.Add(component);
        if (component.HasFixedUpdate) _fixedUpdated.Add(component);
    }

    public void Remove(Component component)
    {
        _hasGaps |= LeaveGap(_components, component);
        if (component.HasFixedUpdate) LeaveGap(_fixedUpdated, component);
    }

    public void Update()
    {
        if (_hasGaps)
        {
            _components.RemoveAll(static component => component is null);
            _hasGaps = false;
        }
        Each(_components, static component => component.Update());
    }

    public void FixedUpdate()
    {
        Each(_fixedUpdated, static component => component.FixedUpdate());
        _fixedUpdated.RemoveAll(static component => component is not { HasFixedUpdate: true });
    }

    public void BuryLater(SceneObject gone) => _toDestroy.Add(gone);

    public void Bury()
    {
        for (int i = 0; i < _toDestroy.Count; i++) _toDestroy[i].DestroyNow();
        _toDestroy.Clear();
    }

    // Leaves null instead of removing the entry, since the list may be being iterated.
    private static bool LeaveGap(List<Component?> components, Component component)
    {
        int place = components.LastIndexOf(component);
        if (place >= 0) components[place] = null;
        return place >= 0;
    }

    private void Each(List<Component?> components, Action<Component> moment)
    {
        int count = components.Count; // components enabled during this loop start in the next frame
        for (int i = 0; i < count; i++)
        {
            if (components[i] is not { } component) continue;
            try
            {
                moment(component);
            }
            catch (Exception error)
            {
                log.Exception(error, component);
            }
        }
    }
}
