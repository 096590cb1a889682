using SkiaSharp;

namespace engine;

/// <summary>The rasterized sizes of one drawing, shared by all pictures that are cut from it.</summary>
internal sealed class RasterCache(PictureStore store, Drawing drawing)
{
    // While the existing pixels are sharp enough, a new size is only made when it was requested for this many frames, since a tween
    // requests another one in each frame.
    private const int StableFrames = 6;

    // Every graphics card supports textures of 8192 pixels. Partial pixels and the margin on both sides take up to 4 of them.
    private const float MaxSide = 8192 - 4;

    private readonly List<RasterizedPicture> _rasters = [];
    private readonly List<SizeRequest> _requests = [];
    private bool _isPinned;

    public bool IsPlaceholder => drawing.IsPlaceholder;

    /// <inheritdoc cref="Picture.HasPixels"/>
    public bool HasPixels => !store.IsRendering || _rasters.Exists(static raster => raster.IsReady);

    /// <summary>Creates a cache for a part of the drawing, which is rasterized on its own.</summary>
    public RasterCache Section(Rect part) => new(store, drawing.Section(part));

    /// <summary>
    /// The pixels of a part of the drawing, or null until the first ones have been made. If those available don't fit the scale, others are
    /// requested.
    /// </summary>
    public PicturePixels? PixelsAt(float scale, Rect part)
    {
        if (!(scale > 0)) return null; // also true for NaN
        if (!store.IsRendering) return new PicturePixels(Region.White, part);

        scale = LimitScale(scale);
        RasterizedPicture? raster = FindNearest(scale);
        if (raster is null || !raster.FitsScale(scale)) RequestSize(scale, isUrgent: raster is null || raster.IsBlurredAt(scale));
        return raster?.PixelsOf(part, store.CurrentFrame);
    }

    public void DrawOn(SKCanvas canvas) => drawing.DrawOn(canvas);

    /// <summary>Completes when the drawing can be drawn at this scale.</summary>
    public Task Prepare(float scale)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(scale);
        scale = LimitScale(scale);
        RasterizedPicture raster = _rasters.Find(raster => raster.FitsScale(scale)) ?? AddRaster(scale);
        return raster.Placed;
    }

    /// <summary>Keeps the newest pixels in memory, even if they aren't drawn for long.</summary>
    public void Pin() => _isPinned = true;

    public bool IsPinned(RasterizedPicture raster) => _isPinned && _rasters is [.., var newest] && newest == raster;

    /// <summary>Frees the pixels of all sizes.</summary>
    public void Free()
    {
        foreach (RasterizedPicture raster in _rasters) store.Free(raster);
        _rasters.Clear();
    }

    private float LimitScale(float scale)
    {
        float maxScale = MaxSide / MathF.Max(drawing.Bounds.Width, drawing.Bounds.Height);
        if (drawing.IsPhoto) maxScale = MathF.Min(maxScale, 1); // more would not make a photo sharper
        return MathF.Min(scale, maxScale);
    }

    private RasterizedPicture? FindNearest(float scale)
    {
        RasterizedPicture? nearest = null;
        foreach (RasterizedPicture raster in _rasters)
        {
            if (raster.IsReady && (nearest is null || raster.MismatchAt(scale) <= nearest.MismatchAt(scale))) nearest = raster;
        }
        return nearest;
    }

    /// <summary>
    /// Requests pixels for a scale that the existing ones don't fit. Unless it is urgent, they are made only when the scale has stopped
    /// changing.
    /// </summary>
    private void RequestSize(float scale, bool isUrgent)
    {
        store.LastRequestFrame = store.CurrentFrame;
        bool isStable = RegisterRequest(scale);
        if ((isStable || isUrgent) && !_rasters.Exists(static raster => raster.IsPending)) AddRaster(scale);
    }

    /// <summary>Registers a request for this size. Returns whether it has come in each of the last <see cref="StableFrames"/>.</summary>
    private bool RegisterRequest(float scale)
    {
        for (int i = _requests.Count - 1; i >= 0; i--)
        {
            SizeRequest request = _requests[i];
            if (request.LastRequestFrame < store.CurrentFrame - 1) _requests.RemoveAt(i);
            else if (request.Scale == scale)
            {
                _requests[i] = request with { LastRequestFrame = store.CurrentFrame };
                return store.CurrentFrame - request.FirstRequestFrame >= StableFrames;
            }
        }
        _requests.Add(new SizeRequest(scale, store.CurrentFrame, store.CurrentFrame));
        return false;
    }

    private RasterizedPicture AddRaster(float scale)
    {
        _rasters.RemoveAll(static raster => raster.IsFreed);
        var raster = new RasterizedPicture(this, drawing, scale);
        _rasters.Add(raster);
        store.StartRasterizing(raster);
        return raster;
    }

    private readonly record struct SizeRequest(float Scale, long FirstRequestFrame, long LastRequestFrame);
}
