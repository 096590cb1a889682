namespace engine;

/// <summary>Every running component, oldest first, and the objects that end after this frame.</summary>
internal sealed class Lineup(Log log)
{
    private readonly List<Component?> _components = [];

    // Those of them who have something to do in fixed steps, which come more often than frames.
    private readonly List<Component?> _walkers = [];
    private readonly List<SceneObject> _graves = [];
    private bool _hasGaps;

    public void Add(Component component)
    {
        _components.Add(component);
        if (component.HasFixedUpdate) _walkers.Add(component);
    }

    public void Remove(Component component)
    {
        _hasGaps |= LeaveGap(_components, component);
        if (component.HasFixedUpdate) LeaveGap(_walkers, component);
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
        Each(_walkers, static component => component.FixedUpdate());
        _walkers.RemoveAll(static component => component is not { HasFixedUpdate: true });
    }

    public void BuryLater(SceneObject gone) => _graves.Add(gone);

    public void Bury()
    {
        for (int i = 0; i < _graves.Count; i++) _graves[i].DestroyNow();
        _graves.Clear();
    }

    // A gap, not a removal: somebody may be walking along the list.
    private static bool LeaveGap(List<Component?> components, Component component)
    {
        int place = components.LastIndexOf(component);
        if (place >= 0) components[place] = null;
        return place >= 0;
    }

    private void Each(List<Component?> components, Action<Component> moment)
    {
        int count = components.Count; // who joins now starts in the next frame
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
