using System.Numerics;

namespace engine;

/// <summary>Base class for elements that the player uses with the pointer or the keyboard.</summary>
public abstract class Widget : Element
{
    // Width and height of the area in which a press still counts for a smaller widget, if it hits no other one.
    private const float MinTouchSize = 88;

    /// <summary>
    /// Key that activates the widget from anywhere while the pointer could reach it: Escape for a back button, Enter for the main
    /// button of a pop-up.
    /// </summary>
    public Key? Shortcut { get; set; }

    /// <summary>Whether the widget has the keyboard focus.</summary>
    public bool IsFocused => Stage is { } stage && stage.Input.Focused == this;

    protected Stage? Stage => Canvas?.Stage;
    protected double Now => Stage?.Now ?? 0;

    /// <summary>Whether Tab and the arrow keys can move the focus to the widget.</summary>
    public virtual bool TakesFocus { get; init; } = true;

    /// <summary>Extends the hit area downwards, for a widget that moves up when the pointer is on it.</summary>
    public float HitAreaBelow { get; init; }

    /// <summary>Handles a key while the widget has the focus. Returns whether the key was used.</summary>
    protected internal virtual bool OnKey(Key key) => false;

    /// <summary>Handles typed text while the widget has the focus. Returns whether the text was used.</summary>
    protected internal virtual bool OnTextInput(string text) => false;

    /// <summary>Called when the shortcut is pressed.</summary>
    protected internal virtual void OnShortcut() { }

    protected internal virtual void OnFocusChanged() { }

    /// <summary>Scrolls all lists around the widget so that it is visible.</summary>
    internal void ScrollIntoView()
    {
        for (Element? ancestor = Parent; ancestor is not null; ancestor = ancestor.Parent)
        {
            if (ancestor is ScrollArea area) area.ScrollIntoView(this);
        }
    }

    protected override bool HitTest(Vector2 point) => new Rect(default, Size + new Vector2(0, HitAreaBelow)).Contains(point);

    internal override bool IsNear(Vector2 point)
    {
        if (Size == Vector2.Zero) return false; // not laid out yet
        Vector2 missing = Vector2.Max(Vector2.Zero, new Vector2(MinTouchSize) - Size);
        return new Rect(-missing / 2, Size + missing).Contains(point);
    }
}
