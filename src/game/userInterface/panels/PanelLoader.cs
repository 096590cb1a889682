using core;

namespace userInterface;

/// <summary>
/// The stack of open panels. Only the top one is visible; closing it shows the one below. A panel is created when it is opened,
/// destroyed when it is closed, and identified by its exact class.
/// </summary>
public sealed class PanelLoader(UITheme theme, Scene scene, IReadOnlyDictionary<Type, Func<UITheme, ContentView>> factories)
{
    private readonly List<ContentView> _views = [];

    /// <summary>Raised when a panel has been opened, but not when one becomes visible again.</summary>
    public event Action? Opened;

    /// <summary>Class of the visible panel, or null.</summary>
    public Type? TopType => Top?.GetType();

    /// <summary>The visible panel, or null.</summary>
    public ContentView? Top => _views.Count > 0 ? _views[^1] : null;

    /// <summary>Opens a panel of this class, then calls the given action to fill it.</summary>
    public void Push<T>(Action<T>? setUp = null) where T : ContentView
    {
        if (Push(typeof(T)) is T view) setUp?.Invoke(view);
    }

    /// <summary>Opens a panel of this class.</summary>
    /// <returns>The panel, or null if it isn't registered.</returns>
    public ContentView? Push(Type type)
    {
        if (!factories.TryGetValue(type, out Func<UITheme, ContentView>? createView))
        {
            GameLog.Log($"Push unregister content view {type.Name}. return null");
            return null;
        }

        ContentView view = createView(theme);
        view.AddTo(scene);
        Top?.Hide();
        _views.Add(view);
        view.Show();
        Opened.RaiseSafely(scene.Stage.Log);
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

    /// <summary>Closes panels until one of this class is on top. Without one, closes all. Not used by the game.</summary>
    public void PopTo(Type type)
    {
        // Closes no more panels than there are now: one that becomes visible meanwhile may open another.
        for (int remaining = _views.Count; remaining > 0 && TopType != type; remaining--) Pop();
    }

    /// <summary>Closes all panels that are open now.</summary>
    public void PopAll()
    {
        for (int remaining = _views.Count; remaining > 0; remaining--) Pop();
    }
}
