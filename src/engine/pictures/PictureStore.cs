using System.Collections.Concurrent;

namespace engine;

/// <summary>
/// All pictures, by name. Start reading this folder here. A <see cref="Picture"/> is cut from a <see cref="Drawing"/>, which the
/// <see cref="PictureLoader"/> opens. A <see cref="RasterCache"/> holds its rasterized sizes, made on all cores and packed by the
/// <see cref="Atlas"/>.
/// </summary>
public sealed class PictureStore
{
    // Limits what is sent to the graphics card in one frame, so that a large place loads without a hitch. Pages with a large
    // picture are sent ahead, a few rows in each frame.
    private const int MaxUploadBytesPerFrame = 8 << 20;
    private const int LargePictureBytes = 4 << 20;

    // About the pictures of one place. Drawing them leaves free memory that is not returned to the system by itself: 80 MB after
    // all panels, mini-games and a cutscene.
    private const long BytesBetweenCleanups = 32 << 20;

    // For the synchronous mode: about as much as a slow computer rasterizes during one frame.
    private const int SynchronousBytesPerFrame = 1 << 20;

    private readonly PictureLoader _loader;
    private readonly bool _isSynchronous;
    private readonly Log _log;
    private readonly ConcurrentDictionary<string, Picture> _pictures = [];
    private readonly ConcurrentQueue<(RasterizedPicture Raster, Pixels Pixels)> _finished = new();
    private readonly Queue<RasterizedPicture> _synchronousQueue = [];
    private readonly Atlas _atlas = new();
    private int _pendingCount;

    // Bytes that may still be rasterized in this frame, in the synchronous mode.
    private int _synchronousBytes;
    private long _bytesSinceCleanup;

    public PictureStore(Platform platform)
    {
        _loader = new PictureLoader(platform);
        _isSynchronous = platform.IsSynchronous;
        _log = platform.Log;
        platform.MemoryLow += () => _atlas.Shrink(0, ShownFrame);
    }

    /// <summary>
    /// Whether pictures are shown in a window. Until then, nothing is rasterized, and a white pixel replaces each picture.
    /// </summary>
    public bool IsRendering { get; set; }

    /// <summary>Whether pictures are being rasterized, or one in the last frame still needs pixels of another size.</summary>
    public bool IsBusy => _pendingCount > 0 || LastRequestFrame == CurrentFrame;

    /// <summary>Large pages to send to the graphics card before they are drawn.</summary>
    internal Queue<TexturePage> PagesToUpload { get; } = [];

    internal long CurrentFrame { get; private set; }

    /// <summary>The last frame in which a picture needed pixels of another size.</summary>
    internal long LastRequestFrame { get; set; } = -1;

    /// <summary>The frame that is on the screen. Its pictures keep their pixels.</summary>
    internal long ShownFrame { get; set; }

    /// <summary>
    /// A picture file of the content folder, by its path without the extension, such as <c>ui/panel</c>. SVG, PNG or JPEG. Can be
    /// called from background threads while content loads.
    /// </summary>
    public Picture Get(string name) =>
        _pictures.TryGetValue(name, out Picture? picture) ? picture : Add(name, _loader.Open(name));

    /// <summary>
    /// A drawing composed by the game: an SVG document whose view box equals the bounds. <paramref name="svg"/> is called once,
    /// in the background.
    /// </summary>
    public Picture FromSvg(string name, Rect bounds, Func<string> svg) =>
        _pictures.TryGetValue(name, out Picture? picture) ? picture : Add(name, _loader.FromSvg(name, bounds, svg));

    /// <summary>
    /// A floor or wall from square tiles, without visible seams. The first index is the column, the second the row, from the
    /// upper left.
    /// </summary>
    public Picture FromTiles(string name, Rect bounds, Tile[,] tiles) =>
        _pictures.TryGetValue(name, out Picture? picture)
            ? picture
            : Add(name, new Drawing(bounds, canvas => Mosaic.Draw(tiles, bounds, canvas), fitsPixels: true));

    /// <summary>
    /// A PNG or JPEG file from outside the content folder, or null if it is damaged. The caller must free it when it is no longer
    /// shown.
    /// </summary>
    public async Task<Picture?> FromPhoto(string name, byte[] file)
    {
        var photo = new Photo(file);
        if (!await BackgroundWork.Run(photo.IsComplete)) return null;

        Drawing drawing = _loader.FromPhoto(name, photo);
        return new Picture(name, drawing.Bounds, new RasterCache(this, drawing));
    }

    /// <summary>
    /// Frees the pixels of a picture that is no longer shown. Those of a large one are freed at once; a small one shares its texture
    /// with others, which is freed when all of them are unused and memory is short.
    /// </summary>
    public static void Free(Picture picture) => picture.Free();

    /// <summary>Completes when all pictures can be drawn at this size, as for a place that loads behind a fade.</summary>
    public Task Prepare(IEnumerable<Picture> pictures, float pixelsPerUnit)
    {
        // Largest first, or the last core would work on a wide ground while all others are done.
        IEnumerable<Picture> inOrder = pictures.OrderByDescending(picture => picture.Bounds.Width * picture.Bounds.Height);
        return IsRendering ? Task.WhenAll(inOrder.Select(picture => picture.Prepare(pixelsPerUnit))) : Task.CompletedTask;
    }

    internal void BeginFrame()
    {
        CurrentFrame++;
        if (_synchronousQueue.Count > 0) RasterizeSynchronously();
        PlaceFinished();
        if (_pendingCount > 0 || _bytesSinceCleanup < BytesBetweenCleanups) return;

        _bytesSinceCleanup = 0;
        Task.Run(SystemMemory.ReturnFreeMemoryToSystem).LogFailure(_log);
    }

    internal void Free(RasterizedPicture raster) => _atlas.Free(raster);

    internal void StartRasterizing(RasterizedPicture raster)
    {
        _pendingCount++;
        if (_isSynchronous) _synchronousQueue.Enqueue(raster);
        else Task.Run(() => _finished.Enqueue((raster, raster.Rasterize()))).LogFailure(_log);
    }

    /// <summary>Puts rasterized pictures on texture pages, up to the limit for one frame.</summary>
    private void PlaceFinished()
    {
        int placedBytes = 0;
        while (placedBytes < MaxUploadBytesPerFrame && _finished.TryDequeue(out (RasterizedPicture Raster, Pixels Pixels) next))
        {
            int bytes = next.Pixels.Bytes.Length;
            _atlas.Place(next.Raster, next.Pixels, ShownFrame);
            if (bytes > LargePictureBytes) PagesToUpload.Enqueue(next.Raster.Page!);
            _pendingCount--;
            placedBytes += bytes;
            _bytesSinceCleanup += bytes;
        }
    }

    /// <summary>
    /// Rasterizes a fixed amount per frame, for <see cref="Platform.IsSynchronous"/>. So a picture always takes the same number of
    /// frames, however fast the computer is.
    /// </summary>
    private void RasterizeSynchronously()
    {
        _synchronousBytes += SynchronousBytesPerFrame;
        while (_synchronousQueue.TryPeek(out RasterizedPicture? next) && next.Bytes <= _synchronousBytes)
        {
            _synchronousBytes -= next.Bytes;
            _finished.Enqueue((_synchronousQueue.Dequeue(), next.Rasterize()));
        }
        if (_synchronousQueue.Count == 0) _synchronousBytes = 0;
    }

    private Picture Add(string name, Drawing drawing) =>
        _pictures.GetOrAdd(name, new Picture(name, drawing.Bounds, new RasterCache(this, drawing)));
}
