using System.Numerics;

namespace engine;

/// <summary>
/// All canvases that are seen, lowest first. They are laid out and drawn after everything else in a frame has moved.
/// A screen is a <see cref="Canvas"/> full of <see cref="Element"/>s; read these two next.
/// </summary>
public sealed class Canvases
{
    private readonly Stage _stage;
    private readonly List<Canvas> _canvases = [];
    private Piece? _carried;
    private Vector2 _carriedSize;

    internal Canvases(Stage stage)
    {
        _stage = stage;
        Keys = new KeyPaths(this);
    }

    /// <summary>
    /// How far beside the pointer the thing hangs that it carries, in units of a screen: what lies under it may matter more.
    /// </summary>
    public Vector2 CarriedShift { get; set; }

    /// <summary>Drawn round the button that the keys work, while they do.</summary>
    public Piece? FocusRing { get; set; }

    /// <summary>How large a unit of a screen is in the window.</summary>
    public float PixelsPerUnit => Canvas.ScaleFor(_stage.Frame.Size);

    /// <summary>How large a screen is that fills the window, in its own units.</summary>
    public Vector2 Size => _stage.Frame.Size / PixelsPerUnit;

    /// <summary>Whether a screen is shown that the keys work. The game below it has to wait.</summary>
    public bool TakeFocus => _canvases.Exists(static canvas => canvas.TakesFocus);

    /// <summary>The topmost element of this name, or null.</summary>
    public Element? Find(string name)
    {
        for (int i = _canvases.Count - 1; i >= 0; i--)
        {
            if (_canvases[i].Root.Find(name) is { } found) return found;
        }
        return null;
    }

    /// <summary>Where on a screen one sees this point of the world.</summary>
    public Vector2 PointOver(Vector2 world) => _stage.World.View.ToPixels(world) / PixelsPerUnit;

    /// <summary>Whether the player can work it now: it is there, switched on, and nothing lies over it.</summary>
    public bool CanReach(Widget widget) => widget.IsUsable && Keys.CanReach(widget);

    /// <summary>Whether something lies over the middle of this screen: a question, a pop-up, the dark.</summary>
    public bool IsCovered(Canvas screen) => FindAt(_stage.Frame.Size / 2, orNear: false) is { } top && top.Canvas != screen;

    internal IReadOnlyList<Canvas> All => _canvases;
    internal KeyPaths Keys { get; }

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
        if (_carried is null) return;

        Matrix3x2 toWindow = Matrix3x2.CreateScale(PixelsPerUnit) * Matrix3x2.CreateTranslation(_stage.Input.Pointer);
        var place = new Rect(CarriedShift - _carriedSize / 2, _carriedSize);
        new Brush(frame.Screen, toWindow, PixelsPerUnit, _stage.Now).Draw(_carried, place);
    }

    /// <summary>Lets a picture follow the pointer, above everything; null lets it vanish.</summary>
    internal void Carry(Piece? thing, Vector2 size = default) => (_carried, _carriedSize, CarriedShift) = (thing, size, default);

    /// <summary>What the pointer touches here: just beside a small button is still the button, unless another lies there.</summary>
    internal Element? FindAt(Vector2 pixels)
    {
        if (!_stage.Frame.Shows(pixels)) return null;

        Element? exact = FindAt(pixels, orNear: false);
        for (Element? element = exact; element is not null; element = element.Parent)
        {
            if (element is Widget) return exact;
        }
        return FindAt(pixels, orNear: true) is Widget near ? near : exact;
    }

    private Element? FindAt(Vector2 pixels, bool orNear)
    {
        for (int i = _canvases.Count - 1; i >= 0; i--)
        {
            if (_canvases[i].FindAt(pixels, orNear) is { } found) return found;
        }
        return null;
    }
}
