using System.Numerics;

namespace engine;

/// <summary>An element that the player works, with the pointer or with the keys.</summary>
public abstract class Widget : Element
{
    // A finger needs this much, however small the picture is.
    private const float LeastTouchSize = 88;

    /// <summary>
    /// Works it from anywhere while the pointer could reach it: Escape for the button that leads back, Enter for the
    /// main one of a pop-up.
    /// </summary>
    public Key? Shortcut { get; set; }

    /// <summary>The keys work this one now.</summary>
    public bool IsFocused => Stage is { } stage && stage.Input.Focused == this;

    protected Stage? Stage => Canvas?.Stage;
    protected double Now => Stage?.Now ?? 0;

    /// <summary>Whether Tab and the arrows come to it.</summary>
    public virtual bool TakesFocus { get; init; } = true;

    /// <summary>How far below it the pointer still means it: it may have come up from where the pointer has found it.</summary>
    public float ReachBelow { get; init; }

    /// <summary>A key, while it has the focus. True when it had a use for it.</summary>
    protected internal virtual bool OnKey(Key key) => false;

    /// <summary>Typed letters, while it has the focus. True when it had a use for them.</summary>
    protected internal virtual bool OnType(string letters) => false;

    /// <summary>Its shortcut was pressed.</summary>
    protected internal virtual void OnShortcut() { }

    protected internal virtual void OnFocusChanged() { }

    /// <summary>Lets the lists that it is in show it.</summary>
    internal void Reveal()
    {
        for (Element? around = Parent; around is not null; around = around.Parent) (around as ScrollArea)?.Reveal(this);
    }

    protected override bool Covers(Vector2 point) => new Rect(default, Size + new Vector2(0, ReachBelow)).Contains(point);

    internal override bool IsNear(Vector2 point)
    {
        if (Size == Vector2.Zero) return false; // not laid out yet
        Vector2 missing = Vector2.Max(Vector2.Zero, new Vector2(LeastTouchSize) - Size);
        return new Rect(-missing / 2, Size + missing).Contains(point);
    }
}
