namespace engine;

/// <summary>Every running component, oldest first, and the objects that end after this frame.</summary>
internal sealed class Lineup(Log log)
{
    private readonly List<Component?> _components = [];
    private readonly List<SceneObject> _graves = [];
    private bool _hasGaps;

    public void Add(Component component) => _components.Add(component);

    // A gap, not a removal: somebody may be walking along the list.
    public void Remove(Component component)
    {
        int place = _components.LastIndexOf(component);
        if (place < 0) return;
        _components[place] = null;
        _hasGaps = true;
    }

    public void Update()
    {
        if (_hasGaps)
        {
            _components.RemoveAll(static component => component is null);
            _hasGaps = false;
        }
        Each(static component => component.Update());
    }

    public void FixedUpdate() => Each(static component => component.FixedUpdate());

    public void BuryLater(SceneObject gone) => _graves.Add(gone);

    public void Bury()
    {
        for (int i = 0; i < _graves.Count; i++) _graves[i].DestroyNow();
        _graves.Clear();
    }

    private void Each(Action<Component> moment)
    {
        int count = _components.Count; // who joins now starts in the next frame
        for (int i = 0; i < count; i++)
        {
            if (_components[i] is not { } component) continue;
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
