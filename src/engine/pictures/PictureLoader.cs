using SkiaSharp;

namespace engine;

/// <summary>Opens picture files. If one can't be read, logs that once and shows a placeholder, a small frangipani.</summary>
internal sealed class PictureLoader(Platform platform)
{
    private static readonly string[] s_extensions = [".svg", ".png", ".jpg", ".jpeg"];
    private static readonly Rect s_placeholderBounds = new(0, 0, 64, 64);

    public Drawing Open(string name)
    {
        try
        {
            string file = Find(name);
            return file.EndsWith(".svg", StringComparison.Ordinal)
                ? FromSvg(name, SvgReader.ReadBounds(file), () => File.ReadAllText(file))
                : FromPhoto(name, new Photo(file));
        }
        catch (Exception error)
        {
            Report(name, error);
            return new Drawing(s_placeholderBounds, canvas => DrawPlaceholder(s_placeholderBounds, canvas), isPlaceholder: true);
        }
    }

    public Drawing FromSvg(string name, Rect bounds, Func<string> svg) =>
        CreateDrawing(name, bounds, canvas => SvgReader.Draw(svg(), bounds, canvas));

    public Drawing FromPhoto(string name, Photo photo) => CreateDrawing(name, photo.ReadBounds(), photo.Draw, isPhoto: true);

    private string Find(string name)
    {
        string path = Path.Combine(platform.ContentFolder, name);
        return s_extensions.Select(extension => path + extension).FirstOrDefault(File.Exists)
            ?? throw new FileNotFoundException("there is no such SVG, PNG or JPEG file.");
    }

    private Drawing CreateDrawing(string name, Rect bounds, Action<SKCanvas> draw, bool isPhoto = false)
    {
        return new Drawing(bounds, DrawOrReplace) { IsPhoto = isPhoto };

        // Some files turn out to be broken only when they are drawn, since only then the whole file is read.
        void DrawOrReplace(SKCanvas canvas)
        {
            try
            {
                draw(canvas);
            }
            catch (Exception error)
            {
                Report(name, error);
                DrawPlaceholder(bounds, canvas);
            }
        }
    }

    private void Report(string name, Exception error) => platform.Log.Error($"The picture '{name}' cannot be shown: {error.Message}");

    private void DrawPlaceholder(Rect bounds, SKCanvas canvas)
    {
        float size = MathF.Min(s_placeholderBounds.Width, MathF.Min(bounds.Width, bounds.Height));
        var area = new Rect(bounds.Center.X - size / 2, bounds.Center.Y - size / 2, size, size);
        try
        {
            SvgReader.Draw(File.ReadAllText(Path.Combine(platform.ContentFolder, "ui/missing.svg")), area, canvas);
        }
        catch (Exception)
        {
            // The placeholder is missing, too, as when there is no content folder. Draws a plain pink square instead.
            using var pink = new SKPaint { Color = new SKColor(0xEE, 0x9A, 0x93) };
            canvas.DrawRect(area.X, area.Y, size, size, pink);
        }
    }
}
