using System.Collections.Concurrent;

namespace engine;

/// <summary>
/// All pictures, by name. The front door of this folder. A <see cref="Picture"/> is cut from a <see cref="Drawing"/>,
/// which the <see cref="PictureFolder"/> opens; the sizes in which it is seen are its <see cref="Prints"/>, made on
/// all cores and packed by the <see cref="Atlas"/>.
/// </summary>
public sealed class PictureStore
{
    // Handing pixels to the graphics card takes its time: a large place comes over several frames, without a hitch.
    private const int MostBytesInOneFrame = 8 << 20;
    private const int LargeBytes = 4 << 20;

    // About a place. Drawing so much leaves as much behind: 80 MB after all panels, games and a scene.
    private const long BytesToTidy = 32 << 20;

    // What a slow computer draws while it plays a frame.
    private const int PatientBytesOfAFrame = 1 << 20;

    private readonly PictureFolder _folder;
    private readonly bool _isPatient;
    private readonly Log _log;
    private readonly ConcurrentDictionary<string, Picture> _pictures = [];
    private readonly ConcurrentQueue<(Print Print, Pixels Pixels)> _made = new();
    private readonly Queue<Print> _patient = [];
    private readonly Atlas _atlas = new();
    private int _underWay;
    private int _patientBytes;
    private long _bytesSinceTidy;

    public PictureStore(Machine machine)
    {
        _folder = new PictureFolder(machine);
        _isPatient = machine.IsPatient;
        _log = machine.Log;
        machine.MemoryLow += () => _atlas.Shrink(0, LastSeen);
    }

    /// <summary>
    /// Whether anybody looks. The window says so; until then no pixels are made, and a white one stands for all of them.
    /// </summary>
    public bool HasViewer { get; set; }

    /// <summary>Whether something that was drawn last still waits for its own, sharp pixels.</summary>
    public bool IsBusy => _underWay > 0 || LastWish == Frame;

    /// <summary>Large pages that the graphics card had better get to know before they are drawn.</summary>
    internal Queue<Page> Coming { get; } = [];

    internal long Frame { get; private set; }
    internal long LastWish { get; set; } = -1;

    /// <summary>In which frame was drawn what is seen now. Its pictures keep their pixels.</summary>
    internal long LastSeen { get; set; }

    /// <summary>
    /// A picture file of the content folder, without its ending: <c>ui/panel</c>. SVG, PNG or JPEG. Content that names
    /// pictures may ask for them in the background.
    /// </summary>
    public Picture Get(string name) =>
        _pictures.TryGetValue(name, out Picture? picture) ? picture : Add(name, _folder.Open(name));

    /// <summary>
    /// A drawing that the game puts together itself: one SVG document whose view box is the bounds.
    /// The text is asked for once, in the background.
    /// </summary>
    public Picture FromSvg(string name, Rect bounds, Func<string> svg) =>
        _pictures.TryGetValue(name, out Picture? picture) ? picture : Add(name, _folder.Compose(name, bounds, svg));

    /// <summary>Floors and walls from square tiles, by column and row from the upper left, without a hairline between them.</summary>
    public Picture FromTiles(string name, Rect bounds, Tile[,] tiles) =>
        _pictures.TryGetValue(name, out Picture? picture)
            ? picture
            : Add(name, new Drawing(bounds, canvas => Mosaic.Draw(tiles, bounds, canvas), fitsPixels: true));

    /// <summary>
    /// A whole PNG or JPEG file that came from elsewhere, or null when it is none. Whoever has
    /// asked for it frees it when it is no longer shown.
    /// </summary>
    public async Task<Picture?> FromPhoto(string name, byte[] file)
    {
        var photo = new Photo(file);
        if (!await Background.Run(photo.IsWhole)) return null;

        Drawing drawing = _folder.Show(name, photo);
        return new Picture(name, drawing.Bounds, new Prints(this, drawing));
    }

    /// <summary>Lets go of its pixels at once, and not only when others need their room.</summary>
    public static void Free(Picture picture) => picture.Free();

    /// <summary>Ends when all of them can be drawn in this size: a place loads behind a fade.</summary>
    public Task Prepare(IEnumerable<Picture> pictures, float pixelsPerUnit)
    {
        // The largest first, or the last core works on a wide ground while all others are done.
        IEnumerable<Picture> inOrder = pictures.OrderByDescending(picture => picture.Bounds.Width * picture.Bounds.Height);
        return HasViewer ? Task.WhenAll(inOrder.Select(picture => picture.Prepare(pixelsPerUnit))) : Task.CompletedTask;
    }

    internal void TakeIn()
    {
        Frame++;
        if (_patient.Count > 0) PrintPatiently();
        for (int bytes = 0; bytes < MostBytesInOneFrame && _made.TryDequeue(out var next); bytes += next.Pixels.Bytes.Length)
        {
            _atlas.Place(next.Print, next.Pixels, LastSeen);
            if (next.Pixels.Bytes.Length > LargeBytes) Coming.Enqueue(next.Print.Page!);
            _underWay--;
            _bytesSinceTidy += next.Pixels.Bytes.Length;
        }
        if (_underWay > 0 || _bytesSinceTidy < BytesToTidy) return;

        _bytesSinceTidy = 0;
        Task.Run(SystemMemory.Tidy).LogFailure(_log);
    }

    internal void Free(Print print) => _atlas.Free(print);

    internal void Order(Print print)
    {
        _underWay++;
        if (_isPatient) _patient.Enqueue(print);
        else Task.Run(() => _made.Enqueue((print, print.Make()))).LogFailure(_log);
    }

    /// <summary>Nobody waits for the next frame: so each picture comes as many frames after its order as on a slow computer.</summary>
    private void PrintPatiently()
    {
        _patientBytes += PatientBytesOfAFrame;
        while (_patient.TryPeek(out Print? next) && next.Bytes <= _patientBytes)
        {
            _patientBytes -= next.Bytes;
            _made.Enqueue((_patient.Dequeue(), next.Make()));
        }
        if (_patient.Count == 0) _patientBytes = 0;
    }

    private Picture Add(string name, Drawing drawing) =>
        _pictures.GetOrAdd(name, new Picture(name, drawing.Bounds, new Prints(this, drawing)));
}
