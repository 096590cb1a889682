using System.Numerics;

namespace engine;

/// <summary>
/// A rectangle on a canvas that may hold others. By itself it shows nothing, and its children lie where their anchors
/// put them. All sizes are units of a 1920 x 1080 screen, y down.
/// </summary>
public class Element : ITouchable
{
    private readonly List<Element> _children = [];
    private List<Element>? _byOrder;
    private Canvas? _canvas;
    private Vector2 _measuredIn;
    private Vector2 _wanted;
    private bool _isMeasured;
    private bool _isArranged;

    /// <summary>What a test or a tutorial finds it by.</summary>
    public string Name { get; set; } = "";

    public Element? Parent { get; private set; }
    public Canvas? Canvas => Parent is null ? _canvas : Parent.Canvas;

    /// <summary>In the order of their layout. Setting it replaces them all.</summary>
    public IReadOnlyList<Element> Children
    {
        get => _children;
        set
        {
            Clear();
            foreach (Element child in value) Add(child);
        }
    }

    public Length Width { get; set => Change(ref field, value); }
    public Length Height { get; set => Change(ref field, value); }

    /// <summary>The same point of it and its parent meet. Unless it is set, the parent's <see cref="Align"/> holds.</summary>
    public Anchor Anchor { get; set => Change(ref field, value); }

    /// <summary>How far it lies from its anchor, to the right.</summary>
    public float X { get; set => Change(ref field, value); }

    /// <summary>How far it lies from its anchor, downwards.</summary>
    public float Y { get; set => Change(ref field, value); }

    /// <summary>Kept free between its edge and its children.</summary>
    public Edges Padding { get; set => Change(ref field, value); }

    /// <summary>Kept free around it.</summary>
    public Edges Margin { get; set => Change(ref field, value); }

    /// <summary>The anchor of children that have none of their own.</summary>
    public Anchor Align { get; set => Change(ref field, value); }

    /// <summary>An invisible element takes no room.</summary>
    public bool IsVisible { get; set => Change(ref field, value); } = true;

    /// <summary>When it is off, so is all that is in it.</summary>
    public bool IsEnabled
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            TellEnabled();
        }
    } = true;

    /// <summary>If not, the pointer goes through it and all that is in it.</summary>
    public bool IsTouchable { get; set; } = true;

    // Motion: what follows moves what is seen, and never the layout.

    public float Opacity { get; set; } = 1;
    public Color Tint { get; set; } = Color.White;
    public Vector2 Shift { get; set; }
    public Vector2 Scale { get; set; } = Vector2.One;

    /// <summary>Degrees, clockwise.</summary>
    public float Angle { get; set; }

    /// <summary>The point that stays where it is when it grows or turns.</summary>
    public Anchor Pivot { get; set; } = Anchor.Middle;

    /// <summary>Higher ones are drawn over their siblings, equal ones as they come.</summary>
    public int Order
    {
        get;
        set
        {
            field = value;
            Parent?.SortChildren();
        }
    }

    /// <summary>Where the last layout put it in its parent.</summary>
    public Rect Place { get; private set; }
    public Vector2 Size => Place.Size;

    /// <summary>Enabled, with all that it is in.</summary>
    public bool IsEnabledOnCanvas => IsEnabled && (Parent is null || Parent.IsEnabledOnCanvas);

    /// <summary>Visible and enabled, with all that it is in.</summary>
    public bool IsUsable => IsVisible && IsEnabled && (Parent is null ? _canvas is { IsRunning: true } : Parent.IsUsable);

    /// <summary>Turns its own units into pixels of the window.</summary>
    public Matrix3x2 ToWindow => Own * (Parent?.ToWindow ?? _canvas?.ToWindow ?? Matrix3x2.Identity);

    public T Add<T>(T child) where T : Element
    {
        Insert(_children.Count, child);
        return child;
    }

    public void Insert(int index, Element child)
    {
        if (child.Parent is not null) throw new InvalidOperationException($"{child} already stands in {child.Parent}.");
        _children.Insert(index, child);
        child.Parent = this;
        TellChildrenChanged();
        if (!IsEnabledOnCanvas) child.TellEnabled();
    }

    public void Remove(Element child)
    {
        if (!_children.Remove(child)) throw new InvalidOperationException($"{child} does not stand in {this}.");
        child.Parent = null;
        TellChildrenChanged();
    }

    public void Clear()
    {
        while (_children.Count > 0) Remove(_children[^1]);
    }

    /// <summary>The first of this name inside it, or null.</summary>
    public Element? Find(string name)
    {
        if (Name == name) return this;
        foreach (Element child in _children)
        {
            if (child.Find(name) is { } found) return found;
        }
        return null;
    }

    public Vector2 FromWindow(Vector2 pixels) =>
        Matrix3x2.Invert(ToWindow, out Matrix3x2 back) ? Vector2.Transform(pixels, back) : Vector2.Zero;

    /// <summary>Its rectangle as another element sees it, wherever the two stand: for an arrow that points at it.</summary>
    public Rect SeenFrom(Element other)
    {
        Vector2 corner = other.FromWindow(Vector2.Transform(Vector2.Zero, ToWindow));
        return new Rect(corner, other.FromWindow(Vector2.Transform(Size, ToWindow)) - corner);
    }

    public virtual bool OnTouch(in Touch touch) => false;

    public override string ToString() => Name.Length > 0 ? $"{GetType().Name} '{Name}'" : GetType().Name;

    /// <summary>The size of what is in it, when there is this much room.</summary>
    protected virtual Vector2 MeasureContent(Vector2 room)
    {
        Vector2 size = default;
        foreach (Element child in _children) size = Vector2.Max(size, child.Claim(room));
        return size;
    }

    protected virtual void ArrangeContent(Rect room)
    {
        foreach (Element child in _children) child.FitInto(room);
    }

    /// <summary>Draws what lies under its children. Comes every frame.</summary>
    protected virtual void Paint(in Brush brush) { }

    protected virtual void PaintChildren(in Brush brush)
    {
        List<Element> children = _byOrder ?? _children;
        for (int i = 0; i < children.Count; i++) children[i].Draw(brush);
    }

    /// <summary>Whether the pointer stops here. What shows nothing lets it through.</summary>
    protected virtual bool Covers(Vector2 point) => false;

    /// <summary>Whether what is in it can be seen and touched at this point.</summary>
    protected virtual bool Opens(Vector2 point) => true;

    /// <summary>It, or something around it, has been switched on or off.</summary>
    protected virtual void OnEnabledChanged() { }

    protected virtual void OnChildrenChanged() { }

    /// <summary>Its size may have changed: it is measured and placed anew before this frame is drawn.</summary>
    protected void LayOutAgain()
    {
        for (Element? element = this; element is { _isMeasured: true } or { _isArranged: true }; element = element.Parent)
        {
            element._isMeasured = element._isArranged = false;
        }
    }

    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        LayOutAgain();
        Parent?.LayOutAgain(); // an invisible one was not part of the last layout, and would not tell
    }

    internal bool OpensAt(Vector2 pixels) => Opens(FromWindow(pixels));

    internal void StandOn(Canvas canvas) => _canvas = canvas;

    /// <summary>The room that it takes in its parent.</summary>
    internal Vector2 Claim(Vector2 room) => IsVisible ? Measure(room - Around) + Around : Vector2.Zero;

    internal void FitInto(Rect room)
    {
        if (!IsVisible) return;
        Vector2 left = room.Size - Around, wanted = Measure(left);
        var size = new Vector2(Width.IsFill ? left.X : wanted.X, Height.IsFill ? left.Y : wanted.Y);
        Vector2 corner = room.Corner + Margin.Corner + (room.Size - Margin.Size - size) * Hook;
        Arrange(new Rect(corner + new Vector2(X, Y), size));
    }

    internal void Arrange(Rect place)
    {
        bool isSame = _isArranged && place.Size == Size;
        Place = place;
        if (isSame) return;

        _isArranged = true;
        ArrangeContent(new Rect(Padding.Corner, Size - Padding.Size));
    }

    internal void Draw(in Brush around)
    {
        if (!IsVisible || Opacity <= 0) return;
        Brush brush = around.Inside(Own, Tint.Fade(Opacity));
        try
        {
            Paint(brush);
            PaintChildren(brush);
        }
        catch (Exception error)
        {
            Canvas!.Stage.Log.Exception(error, this);
        }
    }

    /// <summary>The topmost element at this point of its parent, or the topmost one that it only just misses.</summary>
    internal Element? FindAt(Vector2 point, bool orNear)
    {
        if (!IsVisible || !IsTouchable || Opacity <= 0 || !Matrix3x2.Invert(Own, out Matrix3x2 back)) return null;

        point = Vector2.Transform(point, back);
        List<Element> children = _byOrder ?? _children;
        for (int i = Opens(point) ? children.Count - 1 : -1; i >= 0; i--)
        {
            if (children[i].FindAt(point, orNear) is { } found) return found;
        }
        return Covers(point) || (orNear && IsNear(point)) ? this : null;
    }

    /// <summary>Whether a touch here is meant for it although it is smaller.</summary>
    internal virtual bool IsNear(Vector2 point) => false;

    private Vector2 Hook => (Anchor.IsSet ? Anchor : Parent?.Align ?? default).Point;

    /// <summary>How far it is moved inwards from the edge that it hangs on.</summary>
    private Vector2 Inset => Vector2.Max(Vector2.Zero, new Vector2(X, Y) * (Vector2.One - 2 * Hook));

    /// <summary>The room that it needs besides its own.</summary>
    private Vector2 Around => Inset + Margin.Size;

    private Matrix3x2 Own
    {
        get
        {
            Vector2 corner = Place.Corner + Shift;
            if (Scale == Vector2.One && Angle == 0) return Matrix3x2.CreateTranslation(corner);

            Vector2 pivot = Pivot.Point * Size;
            return Matrix3x2.CreateTranslation(-pivot)
                * Matrix3x2.CreateScale(Scale)
                * Matrix3x2.CreateRotation(Angle * (MathF.PI / 180))
                * Matrix3x2.CreateTranslation(corner + pivot);
        }
    }

    private Vector2 Measure(Vector2 room)
    {
        if (_isMeasured && IsEnough(room.X, _wanted.X, _measuredIn.X) && IsEnough(room.Y, _wanted.Y, _measuredIn.Y)) return _wanted;

        _measuredIn = room;
        _isMeasured = true;
        var inside = new Vector2(Width.Or(room.X), Height.Or(room.Y));
        Vector2 content = MeasureContent(inside - Padding.Size) + Padding.Size;
        return _wanted = new Vector2(Width.Or(content.X), Height.Or(content.Y));
    }

    /// <summary>
    /// What was measured in a larger room stays as it is in any that it fits. A hair is allowed for: reckoned back
    /// through paddings, a box may come out narrower by that than the text it was made for.
    /// </summary>
    private static bool IsEnough(float room, float wanted, float before) => room == before || (room < before && room > wanted - 0.01f);

    private void TellChildrenChanged()
    {
        SortChildren();
        LayOutAgain();
        OnChildrenChanged();
    }

    private void TellEnabled()
    {
        OnEnabledChanged();
        foreach (Element child in _children) child.TellEnabled();
    }

    private void SortChildren()
    {
        _byOrder = _children.Exists(static child => child.Order != 0) ? [.. _children.OrderBy(static child => child.Order)] : null;
    }
}
