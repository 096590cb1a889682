using SkiaSharp;

namespace engine;

/// <summary>Opens picture files. If one can't be read, logs that once and shows a placeholder, a small frangipani.</summary>
internal sealed class PictureLoader(Platform platform)
{
    private static readonly string[] s_endings = [".svg", ".png", ".jpg", ".jpeg"];
    private static readonly Rect s_flowerBounds = new(0, 0, 64, 64);

    public Drawing Open(string name)
    {
        try
        {
            string file = Find(name);
            return file.EndsWith(".svg", StringComparison.Ordinal)
                ? Compose(name, SvgReader.ReadBounds(file), () => File.ReadAllText(file))
                : Show(name, new Photo(file));
        }
        catch (Exception error)
        {
            Report(name, error);
            return new Drawing(s_flowerBounds, canvas => DrawFlower(s_flowerBounds, canvas), isStandIn: true);
        }
    }

    public Drawing Compose(string name, Rect bounds, Func<string> svg) =>
        Guarded(name, bounds, canvas => SvgReader.Draw(svg(), bounds, canvas));

    public Drawing Show(string name, Photo photo) => Guarded(name, photo.ReadBounds(), photo.Draw, isPhoto: true);

    private string Find(string name)
    {
        string path = Path.Combine(platform.ContentFolder, name);
        return s_endings.Select(ending => path + ending).FirstOrDefault(File.Exists)
            ?? throw new FileNotFoundException("there is no such SVG, PNG or JPEG file.");
    }

    // Some files turn out to be broken only when they are drawn, since only then the whole file is read.
    private Drawing Guarded(string name, Rect bounds, Action<SKCanvas> draw, bool isPhoto = false) => new(bounds, canvas =>
    {
        try
        {
            draw(canvas);
        }
        catch (Exception error)
        {
            Report(name, error);
            DrawFlower(bounds, canvas);
        }
    })
    { IsPhoto = isPhoto };

    private void Report(string name, Exception error) => platform.Log.Error($"The picture '{name}' cannot be shown: {error.Message}");

    private void DrawFlower(Rect bounds, SKCanvas canvas)
    {
        float side = MathF.Min(s_flowerBounds.Width, MathF.Min(bounds.Width, bounds.Height));
        var place = new Rect(bounds.Middle.X - side / 2, bounds.Middle.Y - side / 2, side, side);
        try
        {
            SvgReader.Draw(File.ReadAllText(Path.Combine(platform.ContentFolder, "ui/missing.svg")), place, canvas);
        }
        catch (Exception)
        {
            // The content folder itself is missing, which has been logged. Draws a plain pink square instead.
            using var rose = new SKPaint { Color = new SKColor(0xEE, 0x9A, 0x93) };
            canvas.DrawRect(place.X, place.Y, side, side, rose);
        }
    }
}
