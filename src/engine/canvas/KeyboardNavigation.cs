using System.Numerics;

namespace engine;

/// <summary>
/// Keyboard navigation. Keys only reach widgets that the pointer could reach, too, so that a pop-up or a tutorial that covers a
/// screen also blocks its keys.
/// </summary>
internal sealed class KeyboardNavigation(Canvases canvases)
{
    private readonly List<Widget> _widgets = [];

    /// <summary>Returns the widget to which Tab or an arrow key moves the focus, or null.</summary>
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

        from ??= Named(Key.Enter); // the default button
        _widgets.Clear();
        for (int i = canvases.All.Count - 1; i >= 0; i--)
        {
            if (canvases.All[i].TakesFocus) Collect(canvases.All[i].Root, static widget => widget.TakesFocus);
        }
        if (from is null || !_widgets.Contains(from)) return _widgets.FirstOrDefault();
        return key == Key.Tab ? Neighbour(from, isBack ? -1 : 1) : Nearest(from, way);
    }

    /// <summary>Returns the topmost widget with this shortcut, or null.</summary>
    public Widget? Named(Key key) => Top(widget => widget.Shortcut == key);

    /// <summary>Returns the scroll bar of the topmost list that can be scrolled, or null.</summary>
    public Widget? ScrollBar() => Top(static widget => widget is ScrollBar);

    public bool CanReach(Widget widget)
    {
        // A widget that is scrolled out of sight can be reached if its list can.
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

            // A widget straight ahead is preferred, even if it is farther away.
            float aside = (path - way * ahead).Length();
            float distance = ahead + 3 * aside;
            // The close button is less likely to be meant, as Escape works from everywhere.
            if (widget.Shortcut == Key.Escape) distance *= 1.5f;
            if (distance >= least) continue;
            least = distance;
            nearest = widget;
        }
        return nearest;
    }

    /// <summary>Adds all matching widgets that can be reached, in the order of their layout.</summary>
    private void Collect(Element element, Predicate<Widget> isMeant)
    {
        if (!element.IsVisible || !element.IsEnabled) return;
        if (element is Widget widget && isMeant(widget) && CanReach(widget)) _widgets.Add(widget);
        foreach (Element child in element.Children) Collect(child, isMeant);
    }

    private static Vector2 Middle(Element element) => Vector2.Transform(element.Size / 2, element.ToWindow);
}
