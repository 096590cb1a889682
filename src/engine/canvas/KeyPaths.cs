using System.Numerics;

namespace engine;

/// <summary>
/// Finds the widgets that keys can work: those that the pointer could reach as well. So a pop-up or a tutorial that
/// covers a screen keeps the keys from it, too.
/// </summary>
internal sealed class KeyPaths(Canvases canvases)
{
    private readonly List<Widget> _widgets = [];

    /// <summary>Where Tab or an arrow leads from here, or null.</summary>
    public Widget? Next(Widget? from, Key key, bool isBack)
    {
        Vector2 way = key switch
        {
            Key.Left => -Vector2.UnitX,
            Key.Right => Vector2.UnitX,
            Key.Up => -Vector2.UnitY,
            Key.Down => Vector2.UnitY,
            _ => Vector2.Zero,
        };
        if (way == Vector2.Zero && key != Key.Tab) return null;

        from ??= Named(Key.Enter); // the one that looks chosen already
        _widgets.Clear();
        for (int i = canvases.All.Count - 1; i >= 0; i--)
        {
            if (canvases.All[i].TakesFocus) Collect(canvases.All[i].Root, static widget => widget.TakesFocus);
        }
        if (from is null || !_widgets.Contains(from)) return _widgets.FirstOrDefault();
        return key == Key.Tab ? Neighbour(from, isBack ? -1 : 1) : Nearest(from, way);
    }

    /// <summary>The topmost widget that names this key, or null.</summary>
    public Widget? Named(Key key) => Top(widget => widget.Shortcut == key);

    /// <summary>Of the topmost list that has more to show, or null.</summary>
    public Widget? ScrollBar() => Top(static widget => widget is ScrollBar);

    public bool CanReach(Widget widget)
    {
        // What a list has scrolled out of sight can be reached if the list can.
        Element seen = widget;
        for (Element? around = widget.Parent; around is not null; around = around.Parent)
        {
            if (!around.OpensAt(Middle(seen))) seen = around;
        }
        Element? top = canvases.FindAt(Middle(seen));
        while (top is not null && top != seen) top = top.Parent;
        return top is not null;
    }

    private Widget? Top(Predicate<Widget> isMeant)
    {
        _widgets.Clear();
        for (int i = canvases.All.Count - 1; i >= 0 && _widgets.Count == 0; i--) Collect(canvases.All[i].Root, isMeant);
        return _widgets.LastOrDefault();
    }

    private Widget Neighbour(Widget from, int step) => _widgets[(_widgets.IndexOf(from) + step + _widgets.Count) % _widgets.Count];

    private Widget Nearest(Widget from, Vector2 way)
    {
        Vector2 start = Middle(from);
        Widget nearest = from;
        float least = float.MaxValue;
        foreach (Widget widget in _widgets)
        {
            Vector2 path = Middle(widget) - start;
            float ahead = Vector2.Dot(path, way);
            if (ahead <= 1) continue;

            float aside = (path - way * ahead).Length(); // what lies straight ahead is meant, even if it is farther away
            float distance = ahead + 3 * aside;
            if (widget.Shortcut == Key.Escape) distance *= 1.5f; // she can leave from everywhere: rather what she can do here is meant
            if (distance >= least) continue;
            least = distance;
            nearest = widget;
        }
        return nearest;
    }

    /// <summary>Adds those that are meant and can be reached, in the order in which they are laid out.</summary>
    private void Collect(Element element, Predicate<Widget> isMeant)
    {
        if (!element.IsVisible || !element.IsEnabled) return;
        if (element is Widget widget && isMeant(widget) && CanReach(widget)) _widgets.Add(widget);
        foreach (Element child in element.Children) Collect(child, isMeant);
    }

    private static Vector2 Middle(Element element) => Vector2.Transform(element.Size / 2, element.ToWindow);
}
