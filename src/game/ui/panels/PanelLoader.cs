using core;

namespace userInterface;

/// <summary>
/// The stack of open panels. Only the one on top is seen; closing it shows the one below again. A panel is made when it
/// is opened and ends when it is closed. Panels are told apart by their exact class.
/// </summary>
public sealed class PanelLoader(Kit kit, Scene scene, IReadOnlyDictionary<Type, Func<Kit, ContentView>> templates)
{
    private readonly List<ContentView> _views = [];

    /// <summary>Another panel is on top now.</summary>
    public event Action? Opened;

    /// <summary>Which panel is seen, or null.</summary>
    public Type? TopType => Top?.GetType();

    /// <summary>The panel that is seen, or null.</summary>
    public ContentView? Top => _views.Count > 0 ? _views[^1] : null;

    /// <summary>Opens a panel of this kind and, when it is seen, hands it over to be filled.</summary>
    public void Push<T>(Action<T>? setUp = null) where T : ContentView
    {
        if (Push(typeof(T)) is T view) setUp?.Invoke(view);
    }

    /// <inheritdoc cref="Push{T}"/>
    /// <returns>The panel, or null when nobody has said how to make one.</returns>
    public ContentView? Push(Type type)
    {
        if (!templates.TryGetValue(type, out Func<Kit, ContentView>? make))
        {
            GameLog.Log($"Push unregister content view {type.Name}. return null");
            return null;
        }

        ContentView view = make(kit);
        view.Enter(scene);
        Top?.Hide();
        _views.Add(view);
        view.Show();
        Opened.Tell(scene.Stage.Log);
        return view;
    }

    /// <summary>Closes the top panel.</summary>
    public void Pop()
    {
        if (Top is not { } top) return;

        top.Hide();
        _views.Remove(top);
        top.Object.Destroy();
        Top?.Show();
    }

    /// <summary>Closes all that lies on the nearest panel of this kind; without one, all there are.</summary>
    public void PopTo(Type type)
    {
        for (int left = _views.Count; left > 0 && TopType != type; left--) Pop();
    }

    public void PopAll()
    {
        for (int left = _views.Count; left > 0; left--) Pop();
    }
}
