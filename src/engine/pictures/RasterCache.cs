using SkiaSharp;

namespace engine;

/// <summary>The rasterized sizes of one drawing, shared by all pictures that are cut from it.</summary>
internal sealed class RasterCache(PictureStore store, Drawing drawing)
{
    // A new size is only made when it was requested for this many frames, since a tween requests another one in each frame.
    private const int FramesToStay = 6;

    // Every graphics card supports textures of 8192 pixels.
    private const float LongestSide = 8192 - 4;

    private readonly List<RasterizedPicture> _rasters = [];
    private readonly List<Wish> _wishes = [];
    private bool _isKept;

    public bool IsStandIn => drawing.IsStandIn;

    public bool HasPixels => !store.IsRendering || _rasters.Exists(static raster => raster.IsReady);

    public RasterCache Section(Rect part) => new(store, drawing.Section(part));

    public (Region Region, Rect Covers)? At(float scale, Rect part)
    {
        if (!(scale > 0)) return null; // also true for NaN
        if (!store.IsRendering) return (Region.White, part);

        scale = Limit(scale);
        RasterizedPicture? raster = Nearest(scale);
        if (raster is null || !raster.IsMadeFor(scale)) Wait(scale, isBlurred: raster is null || raster.IsBlurredAt(scale));
        return raster?.Cut(part, store.Frame);
    }

    public void DrawOn(SKCanvas canvas) => drawing.DrawOn(canvas);

    /// <summary>Completes when the drawing can be drawn at this scale.</summary>
    public Task Prepare(float scale)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(scale);
        scale = Limit(scale);
        RasterizedPicture raster = _rasters.Find(raster => raster.IsMadeFor(scale)) ?? Order(scale);
        return raster.Placed;
    }

    /// <summary>Keeps the newest pixels in memory, even if they aren't drawn for long.</summary>
    public void Pin() => _isKept = true;

    public bool IsPinned(RasterizedPicture raster) => _isKept && _rasters is [.., var newest] && newest == raster;

    public void Free()
    {
        foreach (RasterizedPicture raster in _rasters) store.Free(raster);
        _rasters.Clear();
    }

    private float Limit(float scale)
    {
        float most = LongestSide / MathF.Max(drawing.Bounds.Width, drawing.Bounds.Height);
        if (drawing.IsPhoto) most = MathF.Min(most, 1); // more would not make a photo sharper
        return MathF.Min(scale, most);
    }

    private RasterizedPicture? Nearest(float scale)
    {
        RasterizedPicture? nearest = null;
        foreach (RasterizedPicture raster in _rasters)
        {
            if (raster.IsReady && (nearest is null || raster.MisfitAt(scale) <= nearest.MisfitAt(scale))) nearest = raster;
        }
        return nearest;
    }

    private void Wait(float scale, bool isBlurred)
    {
        store.LastWish = store.Frame;
        bool isWorthIt = HasStayed(scale) || isBlurred;
        if (isWorthIt && !_rasters.Exists(static raster => raster.IsUnderWay)) Order(scale);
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

    private RasterizedPicture Order(float scale)
    {
        _rasters.RemoveAll(static raster => raster.IsGone);
        var raster = new RasterizedPicture(this, drawing, scale);
        _rasters.Add(raster);
        store.Order(raster);
        return raster;
    }

    private readonly record struct Wish(float Scale, long FirstFrame, long LastFrame);
}
