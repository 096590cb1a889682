using System.Numerics;

namespace engine;

/// <summary>
/// All visible canvases, from bottom to top. They are laid out and drawn at the end of a frame, after all objects have moved. To
/// understand screens, read <see cref="Canvas"/> and <see cref="Element"/> next.
/// </summary>
public sealed class Canvases
{
    private readonly Stage _stage;
    private readonly List<Canvas> _canvases = [];
    private UIPicture? _draggedPicture;
    private Vector2 _draggedSize;

    internal Canvases(Stage stage)
    {
        _stage = stage;
        Navigation = new KeyboardNavigation(this);
    }

    /// <summary>Offset of a dragged picture from the pointer, in canvas units, to keep the area under the pointer visible.</summary>
    public Vector2 DragOffset { get; set; }

    /// <summary>Drawn around the focused button while the player uses the keyboard.</summary>
    public UIPicture? FocusRing { get; set; }

    /// <summary>Window pixels for each canvas unit.</summary>
    public float PixelsPerUnit => Canvas.ScaleFor(_stage.Frame.Size);

    /// <summary>Size of the window in canvas units.</summary>
    public Vector2 Size => _stage.Frame.Size / PixelsPerUnit;

    /// <summary>Whether a screen is shown that takes the keyboard focus. The game below it has to wait.</summary>
    public bool HasOpenScreen => _canvases.Exists(static canvas => canvas.TakesFocus);

    /// <summary>Returns the first element with this name on the topmost canvas that has one, or null. It may be hidden.</summary>
    public Element? Find(string name)
    {
        for (int i = _canvases.Count - 1; i >= 0; i--)
        {
            if (_canvases[i].Root.Find(name) is { } found) return found;
        }
        return null;
    }

    /// <summary>Converts a position in the game world to canvas units.</summary>
    public Vector2 WorldToCanvas(Vector2 point) => _stage.World.View.ToPixels(point) / PixelsPerUnit;

    /// <summary>Whether the player can use a widget now: it is visible and enabled, and nothing covers it. For tests.</summary>
    public bool CanReach(Widget widget) => widget.IsUsable && Navigation.CanReach(widget);

    /// <summary>Whether the topmost element in the middle of the window is on another canvas, such as a pop-up or a fade.</summary>
    public bool IsCovered(Canvas screen) => FindAt(_stage.Frame.Size / 2, includeNear: false) is { } top && top.Canvas != screen;

    internal IReadOnlyList<Canvas> All => _canvases;
    internal KeyboardNavigation Navigation { get; }

    internal void Show(Canvas canvas)
    {
        canvas.OpenedAt = _stage.Now;
        _canvases.Insert(_canvases.FindLastIndex(canvas.IsAbove) + 1, canvas);
    }

    internal void Hide(Canvas canvas) => _canvases.Remove(canvas);

    internal void LayOut()
    {
        for (int i = 0; i < _canvases.Count; i++)
        {
            try
            {
                _canvases[i].LayOut(_stage.Frame.Size);
            }
            catch (Exception error)
            {
                _stage.Log.Exception(error, _canvases[i]);
            }
        }
    }

    internal void Draw(Frame frame)
    {
        for (int i = 0; i < _canvases.Count; i++) _canvases[i].Draw(frame);
        if (_draggedPicture is null) return;

        Matrix3x2 toWindow = Matrix3x2.CreateScale(PixelsPerUnit) * Matrix3x2.CreateTranslation(_stage.Input.Pointer);
        var area = new Rect(DragOffset - _draggedSize / 2, _draggedSize);
        new DrawContext(frame.Screen, toWindow, PixelsPerUnit, _stage.Now).Draw(_draggedPicture, area);
    }

    /// <summary>Draws a picture at the pointer, on top of everything. Null removes it.</summary>
    internal void SetDraggedPicture(UIPicture? picture, Vector2 size = default)
    {
        _draggedPicture = picture;
        _draggedSize = size;
        DragOffset = default;
    }

    /// <summary>
    /// Hit test for the pointer. A point just beside a small button still counts as the button, unless another widget is there.
    /// </summary>
    internal Element? FindAt(Vector2 pixels)
    {
        if (!_stage.Frame.Contains(pixels)) return null;

        Element? exact = FindAt(pixels, includeNear: false);
        for (Element? element = exact; element is not null; element = element.Parent)
        {
            if (element is Widget) return exact;
        }
        return FindAt(pixels, includeNear: true) is Widget near ? near : exact;
    }

    private Element? FindAt(Vector2 pixels, bool includeNear)
    {
        for (int i = _canvases.Count - 1; i >= 0; i--)
        {
            if (_canvases[i].FindAt(pixels, includeNear) is { } found) return found;
        }
        return null;
    }
}
