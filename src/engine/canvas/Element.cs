using System.Numerics;

namespace engine;

/// <summary>
/// Base class for everything on a canvas: a rectangle that can contain others. By itself it is invisible, and places its children
/// by their anchors. All sizes are in units of a 1920 x 1080 screen, with y pointing down.
/// </summary>
public class Element : ITouchable
{
    private readonly List<Element> _children = [];

    // The children in drawing order. Null if that is the order of their layout, as for most elements.
    private List<Element>? _sortedChildren;
    private Canvas? _canvas;
    private Vector2 _lastAvailableSize;
    private Vector2 _measuredSize;
    private bool _isMeasured;
    private bool _isArranged;

    /// <summary>Name by which the game and its tests find the element.</summary>
    public string Name { get; set; } = "";

    public Element? Parent { get; private set; }
    public Canvas? Canvas => Parent is null ? _canvas : Parent.Canvas;

    /// <summary>The children in the order of their layout. Setting this replaces them all.</summary>
    public IReadOnlyList<Element> Children
    {
        get => _children;
        set
        {
            Clear();
            foreach (Element child in value) Add(child);
        }
    }

    public Length Width { get; set => SetField(ref field, value); }
    public Length Height { get; set => SetField(ref field, value); }

    /// <summary>
    /// Point at which the element is aligned with the same point of its parent. If not set, the parent's <see cref="Align"/> is
    /// used.
    /// </summary>
    public Anchor Anchor { get; set => SetField(ref field, value); }

    /// <summary>Distance from the anchor to the right.</summary>
    public float X { get; set => SetField(ref field, value); }

    /// <summary>Distance from the anchor downwards.</summary>
    public float Y { get; set => SetField(ref field, value); }

    /// <summary>Free space between the edge and the children.</summary>
    public Edges Padding { get; set => SetField(ref field, value); }

    /// <summary>Free space around the element.</summary>
    public Edges Margin { get; set => SetField(ref field, value); }

    /// <summary>
    /// Anchor of the children that have none of their own; by default, the upper left. A row, column or grid also aligns its children
    /// together by it.
    /// </summary>
    public Anchor Align { get; set => SetField(ref field, value); }

    /// <summary>Whether the element is shown. A hidden one takes no space.</summary>
    public bool IsVisible { get; set => SetField(ref field, value); } = true;

    /// <summary>Whether the element can be used. If not, neither can its children.</summary>
    public bool IsEnabled
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            NotifyEnabled();
        }
    } = true;

    /// <summary>Whether the pointer can hit the element or its children. If not, it goes through them.</summary>
    public bool IsTouchable { get; set; } = true;

    // The following properties are for animations. They change what is seen and hit by the pointer, but not the layout.

    /// <summary>From 0 to 1. At 0, the pointer goes through the element and its children.</summary>
    public float Opacity { get; set; } = 1;
    public Color Tint { get; set; } = Color.White;
    public Vector2 Shift { get; set; }
    public Vector2 Scale { get; set; } = Vector2.One;

    /// <summary>Degrees, clockwise.</summary>
    public float Angle { get; set; }

    /// <summary>Point that stays in place when the element is scaled or turned.</summary>
    public Anchor Pivot { get; set; } = Anchor.Center;

    /// <summary>Elements with a higher order are drawn on top of their siblings; equal ones in the order of their layout.</summary>
    public int Order
    {
        get;
        set
        {
            field = value;
            Parent?.SortChildren();
        }
    }

    /// <summary>Position and size in the parent, set by the last layout.</summary>
    public Rect Bounds { get; private set; }
    public Vector2 Size => Bounds.Size;

    /// <summary>Whether the element and all its parents are enabled.</summary>
    public bool IsEnabledOnCanvas => IsEnabled && (Parent is null || Parent.IsEnabledOnCanvas);

    /// <summary>Whether the element and all its parents are visible and enabled.</summary>
    public bool IsUsable => IsVisible && IsEnabled && (Parent is null ? _canvas is { IsRunning: true } : Parent.IsUsable);

    /// <summary>Transform from the element's own units to window pixels.</summary>
    public Matrix3x2 ToWindow => LocalTransform * (Parent?.ToWindow ?? _canvas?.ToWindow ?? Matrix3x2.Identity);

    public T Add<T>(T child) where T : Element
    {
        Insert(_children.Count, child);
        return child;
    }

    public void Insert(int index, Element child)
    {
        if (child.Parent is not null) throw new InvalidOperationException($"{child} is already a child of {child.Parent}.");
        _children.Insert(index, child);
        child.Parent = this;
        NotifyChildrenChanged();
        if (!IsEnabledOnCanvas) child.NotifyEnabled();
    }

    public void Remove(Element child)
    {
        if (!_children.Remove(child)) throw new InvalidOperationException($"{child} is not a child of {this}.");
        child.Parent = null;
        NotifyChildrenChanged();
    }

    public void Clear()
    {
        while (_children.Count > 0) Remove(_children[^1]);
    }

    /// <summary>Returns the first element with this name, which can be this one or any inside it, or null.</summary>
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
        Matrix3x2.Invert(ToWindow, out Matrix3x2 inverse) ? Vector2.Transform(pixels, inverse) : Vector2.Zero;

    /// <summary>
    /// Returns the element's rectangle in the units of any other element, for example for an arrow that points at it.
    /// </summary>
    public Rect BoundsIn(Element other)
    {
        Vector2 corner = other.FromWindow(Vector2.Transform(Vector2.Zero, ToWindow));
        return new Rect(corner, other.FromWindow(Vector2.Transform(Size, ToWindow)) - corner);
    }

    public virtual bool OnTouch(in Touch touch) => false;

    public override string ToString() => Name.Length > 0 ? $"{GetType().Name} '{Name}'" : GetType().Name;

    /// <summary>Returns the size that the content needs if this much space is available.</summary>
    protected virtual Vector2 MeasureContent(Vector2 availableSize)
    {
        Vector2 size = default;
        foreach (Element child in _children) size = Vector2.Max(size, child.MeasureWithMargin(availableSize));
        return size;
    }

    protected virtual void ArrangeContent(Rect area)
    {
        foreach (Element child in _children) child.ArrangeWithin(area);
    }

    /// <summary>Draws the element below its children. Called every frame.</summary>
    protected virtual void Paint(in DrawContext context) { }

    protected virtual void PaintChildren(in DrawContext context)
    {
        List<Element> children = _sortedChildren ?? _children;
        for (int i = 0; i < children.Count; i++) children[i].Draw(context);
    }

    /// <summary>Whether the pointer hits the element itself at this point. If not, it may still hit a child.</summary>
    protected virtual bool HitTest(Vector2 point) => false;

    /// <summary>Whether the children can be seen and touched at this point.</summary>
    protected virtual bool ShowsChildrenAt(Vector2 point) => true;

    /// <summary>Called when the element or one of its parents has been enabled or disabled, or it was added to a disabled one.</summary>
    protected virtual void OnEnabledChanged() { }

    protected virtual void OnChildrenChanged() { }

    /// <summary>Requests that the next layout measures and arranges the element again, as its size may have changed.</summary>
    protected void InvalidateLayout()
    {
        for (Element? element = this; element is { _isMeasured: true } or { _isArranged: true }; element = element.Parent)
        {
            element._isMeasured = element._isArranged = false;
        }
    }

    protected void SetField<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        InvalidateLayout();
        // A hidden element was not part of the last layout, so its own call doesn't reach the parent.
        Parent?.InvalidateLayout();
    }

    internal bool ShowsChildrenAtPixel(Vector2 pixels) => ShowsChildrenAt(FromWindow(pixels));

    internal void AttachTo(Canvas canvas) => _canvas = canvas;

    /// <summary>Returns the space that the element takes in its parent.</summary>
    internal Vector2 MeasureWithMargin(Vector2 availableSize) =>
        IsVisible ? Measure(availableSize - OuterSpace) + OuterSpace : Vector2.Zero;

    internal void ArrangeWithin(Rect area)
    {
        if (!IsVisible) return;
        Vector2 availableSize = area.Size - OuterSpace, measuredSize = Measure(availableSize);
        var size = new Vector2(Width.IsFill ? availableSize.X : measuredSize.X, Height.IsFill ? availableSize.Y : measuredSize.Y);
        Vector2 corner = area.Corner + Margin.TopLeft + (area.Size - Margin.Size - size) * AnchorPoint;
        Arrange(new Rect(corner + new Vector2(X, Y), size));
    }

    internal void Arrange(Rect bounds)
    {
        bool hasSameSize = _isArranged && bounds.Size == Size;
        Bounds = bounds;
        if (hasSameSize) return;

        _isArranged = true;
        ArrangeContent(new Rect(Padding.TopLeft, Size - Padding.Size));
    }

    internal void Draw(in DrawContext parentContext)
    {
        if (!IsVisible || Opacity <= 0) return;
        DrawContext context = parentContext.ForChild(LocalTransform, Tint.Fade(Opacity));
        try
        {
            Paint(context);
            PaintChildren(context);
        }
        catch (Exception error)
        {
            Canvas!.Stage.Log.Exception(error, this);
        }
    }

    /// <summary>
    /// Hit test: returns the topmost element at this point of the parent. With <paramref name="includeNear"/>, a near miss counts,
    /// too.
    /// </summary>
    internal Element? FindAt(Vector2 point, bool includeNear)
    {
        if (!IsVisible || !IsTouchable || Opacity <= 0 || !Matrix3x2.Invert(LocalTransform, out Matrix3x2 inverse)) return null;

        point = Vector2.Transform(point, inverse);
        if (ShowsChildrenAt(point) && FindChildAt(point, includeNear) is { } child) return child;
        return HitTest(point) || (includeNear && IsNear(point)) ? this : null;
    }

    /// <summary>Whether a point just outside of a small element still counts as a hit.</summary>
    internal virtual bool IsNear(Vector2 point) => false;

    private Element? FindChildAt(Vector2 point, bool includeNear)
    {
        List<Element> children = _sortedChildren ?? _children;
        for (int i = children.Count - 1; i >= 0; i--)
        {
            if (children[i].FindAt(point, includeNear) is { } found) return found;
        }
        return null;
    }

    private Vector2 AnchorPoint => (Anchor.IsSet ? Anchor : Parent?.Align ?? default).Point;

    /// <summary>How far the element is moved inwards from the edge at which it is anchored.</summary>
    private Vector2 Inset => Vector2.Max(Vector2.Zero, new Vector2(X, Y) * (Vector2.One - 2 * AnchorPoint));

    /// <summary>Space that the element takes in addition to its own size.</summary>
    private Vector2 OuterSpace => Inset + Margin.Size;

    private Matrix3x2 LocalTransform
    {
        get
        {
            Vector2 corner = Bounds.Corner + Shift;
            if (Scale == Vector2.One && Angle == 0) return Matrix3x2.CreateTranslation(corner);

            Vector2 pivot = Pivot.Point * Size;
            return Matrix3x2.CreateTranslation(-pivot)
                * Matrix3x2.CreateScale(Scale)
                * Matrix3x2.CreateRotation(Angle * (MathF.PI / 180))
                * Matrix3x2.CreateTranslation(corner + pivot);
        }
    }

    private Vector2 Measure(Vector2 availableSize)
    {
        bool isValid = _isMeasured
            && IsMeasurementValid(availableSize.X, _measuredSize.X, _lastAvailableSize.X)
            && IsMeasurementValid(availableSize.Y, _measuredSize.Y, _lastAvailableSize.Y);
        if (isValid) return _measuredSize;

        _lastAvailableSize = availableSize;
        _isMeasured = true;
        var innerSize = new Vector2(Width.UnitsOr(availableSize.X), Height.UnitsOr(availableSize.Y));
        Vector2 content = MeasureContent(innerSize - Padding.Size) + Padding.Size;
        _measuredSize = new Vector2(Width.UnitsOr(content.X), Height.UnitsOr(content.Y));
        return _measuredSize;
    }

    /// <summary>
    /// Whether an earlier measurement is still valid: in the same space, or in a smaller one in which the result still fits. The
    /// tolerance is for rounding errors, which could make a box slightly narrower than the text for which it was measured.
    /// </summary>
    private static bool IsMeasurementValid(float available, float measured, float previouslyAvailable) =>
        available == previouslyAvailable || (available < previouslyAvailable && available > measured - 0.01f);

    private void NotifyChildrenChanged()
    {
        SortChildren();
        InvalidateLayout();
        OnChildrenChanged();
    }

    private void NotifyEnabled()
    {
        OnEnabledChanged();
        foreach (Element child in _children) child.NotifyEnabled();
    }

    private void SortChildren()
    {
        bool isSorted = _children.TrueForAll(static child => child.Order == 0);
        _sortedChildren = isSorted ? null : [.. _children.OrderBy(static child => child.Order)];
    }
}
