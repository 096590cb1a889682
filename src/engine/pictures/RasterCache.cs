using SkiaSharp;

namespace engine;

/// <summary>The rasterised sizes of one drawing, shared by all pictures that are cut from it.</summary>
internal sealed class Prints(PictureStore store, Drawing drawing)
{
    // A new size is only made when it was requested for this many frames, since a tween requests another one in each frame.
    private const int FramesToStay = 6;

    // Every graphics card supports textures of 8192 pixels.
    private const float LongestSide = 8192 - 4;

    private readonly List<Print> _prints = [];
    private readonly List<Wish> _wishes = [];
    private bool _isKept;

    public bool IsStandIn => drawing.IsStandIn;

    public bool HasPixels => !store.HasViewer || _prints.Exists(static print => print.IsReady);

    public Prints Section(Rect part) => new(store, drawing.Section(part));

    public (Region Region, Rect Covers)? At(float scale, Rect part)
    {
        if (!(scale > 0)) return null; // also true for NaN
        if (!store.HasViewer) return (Region.White, part);

        scale = Limit(scale);
        Print? print = Nearest(scale);
        if (print is null || !print.IsMadeFor(scale)) Wait(scale, isBlurred: print is null || print.IsBlurredAt(scale));
        return print?.Cut(part, store.Frame);
    }

    public void DrawOn(SKCanvas canvas) => drawing.DrawOn(canvas);

    /// <summary>Completes when the drawing can be drawn at this scale.</summary>
    public Task Prepare(float scale)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(scale);
        scale = Limit(scale);
        Print print = _prints.Find(print => print.IsMadeFor(scale)) ?? Order(scale);
        return print.Placed;
    }

    /// <summary>Keeps the newest print in memory, even if it isn't drawn for long.</summary>
    public void Keep() => _isKept = true;

    public bool Keeps(Print print) => _isKept && _prints is [.., var newest] && newest == print;

    public void Free()
    {
        foreach (Print print in _prints) store.Free(print);
        _prints.Clear();
    }

    private float Limit(float scale)
    {
        float most = LongestSide / MathF.Max(drawing.Bounds.Width, drawing.Bounds.Height);
        if (drawing.IsPhoto) most = MathF.Min(most, 1); // more would not make a photo sharper
        return MathF.Min(scale, most);
    }

    private Print? Nearest(float scale)
    {
        Print? nearest = null;
        foreach (Print print in _prints)
        {
            if (print.IsReady && (nearest is null || print.MisfitAt(scale) <= nearest.MisfitAt(scale))) nearest = print;
        }
        return nearest;
    }

    private void Wait(float scale, bool isBlurred)
    {
        store.LastWish = store.Frame;
        bool isWorthIt = HasStayed(scale) || isBlurred;
        if (isWorthIt && !_prints.Exists(static print => print.IsUnderWay)) Order(scale);
    }

    private bool HasStayed(float scale)
    {
        for (int i = _wishes.Count - 1; i >= 0; i--)
        {
            Wish wish = _wishes[i];
            if (wish.LastFrame < store.Frame - 1) _wishes.RemoveAt(i);
            else if (wish.Scale == scale)
            {
                _wishes[i] = wish with { LastFrame = store.Frame };
                return store.Frame - wish.FirstFrame >= FramesToStay;
            }
        }
        _wishes.Add(new Wish(scale, store.Frame, store.Frame));
        return false;
    }

    private Print Order(float scale)
    {
        _prints.RemoveAll(static print => print.IsGone);
        var print = new Print(this, drawing, scale);
        _prints.Add(print);
        store.Order(print);
        return print;
    }

    private readonly record struct Wish(float Scale, long FirstFrame, long LastFrame);
}
