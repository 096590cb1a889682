using System.Numerics;

namespace engine;

/// <summary>
/// Keyboard navigation. Keys only reach widgets that the pointer could reach, too, so a pop-up or a tutorial that covers a
/// screen also blocks its keys.
/// </summary>
internal sealed class KeyboardNavigation(Canvases canvases)
{
    // A widget straight ahead is preferred to one at the side, even if it is farther away.
    private const float SidewaysFactor = 3;

    // The close button is less likely to be meant than others, as Escape works from everywhere.
    private const float CloseButtonFactor = 1.5f;

    private readonly List<Widget> _widgets = [];

    /// <summary>Returns the widget to which Tab or an arrow key moves the focus, or null.</summary>
    public Widget? FindNext(Widget? from, Key key, bool isBack)
    {
        Vector2 direction = key switch
        {
            Key.Left => -Vector2.UnitX,
            Key.Right => Vector2.UnitX,
            Key.Up => -Vector2.UnitY,
            Key.Down => Vector2.UnitY,
            _ => Vector2.Zero,
        };
        if (direction == Vector2.Zero && key != Key.Tab) return null;

        from ??= FindByShortcut(Key.Enter); // the default button
        _widgets.Clear();
        for (int i = canvases.All.Count - 1; i >= 0; i--)
        {
            if (canvases.All[i].TakesFocus) Collect(canvases.All[i].Root, static widget => widget.TakesFocus);
        }
        if (from is null || !_widgets.Contains(from)) return _widgets.FirstOrDefault();
        return key == Key.Tab ? NextInLayout(from, isBack ? -1 : 1) : FindNearest(from, direction);
    }

    /// <summary>Returns the topmost widget with this shortcut, or null.</summary>
    public Widget? FindByShortcut(Key key) => FindTopmost(widget => widget.Shortcut == key);

    /// <summary>Returns the scroll bar of the topmost list that can be scrolled, or null.</summary>
    // The pointer goes through a scroll bar that has nothing to scroll, so `FindTopmost` doesn't find it.
    public Widget? FindScrollBar() => FindTopmost(static widget => widget is ScrollBar);

    public bool CanReach(Widget widget)
    {
        // A widget that is scrolled out of sight can be reached if its list can.
        Element visibleElement = widget;
        for (Element? ancestor = widget.Parent; ancestor is not null; ancestor = ancestor.Parent)
        {
            if (!ancestor.ShowsChildrenAtPixel(CenterOf(visibleElement))) visibleElement = ancestor;
        }
        Element? top = canvases.FindAt(CenterOf(visibleElement));
        while (top is not null && top != visibleElement) top = top.Parent;
        return top is not null;
    }

    private Widget? FindTopmost(Predicate<Widget> matches)
    {
        _widgets.Clear();
        for (int i = canvases.All.Count - 1; i >= 0 && _widgets.Count == 0; i--) Collect(canvases.All[i].Root, matches);
        return _widgets.LastOrDefault();
    }

    private Widget NextInLayout(Widget from, int step) => _widgets[(_widgets.IndexOf(from) + step + _widgets.Count) % _widgets.Count];

    /// <summary>Returns the nearest widget in this direction, or the current one if there is none.</summary>
    private Widget FindNearest(Widget from, Vector2 direction)
    {
        Vector2 start = CenterOf(from);
        Widget nearest = from;
        float minDistance = float.MaxValue;
        foreach (Widget widget in _widgets)
        {
            Vector2 offset = CenterOf(widget) - start;
            float forwardDistance = Vector2.Dot(offset, direction);
            // Only widgets in this direction count. The margin is for rounding errors.
            if (forwardDistance <= 1) continue;

            float sidewaysDistance = (offset - direction * forwardDistance).Length();
            float distance = forwardDistance + SidewaysFactor * sidewaysDistance;
            if (widget.Shortcut == Key.Escape) distance *= CloseButtonFactor;
            if (distance >= minDistance) continue;
            minDistance = distance;
            nearest = widget;
        }
        return nearest;
    }

    /// <summary>Adds all matching widgets that can be reached, in the order of their layout.</summary>
    private void Collect(Element element, Predicate<Widget> matches)
    {
        if (!element.IsVisible || !element.IsEnabled) return;
        if (element is Widget widget && matches(widget) && CanReach(widget)) _widgets.Add(widget);
        foreach (Element child in element.Children) Collect(child, matches);
    }

    private static Vector2 CenterOf(Element element) => Vector2.Transform(element.Size / 2, element.ToWindow);
}
