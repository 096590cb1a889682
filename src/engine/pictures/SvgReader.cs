using System.Globalization;
using System.Xml;
using SkiaSharp;
using Svg.Skia;

namespace engine;

/// <summary>Reads SVG files: the bounds from the first tag, the whole document only when it is drawn.</summary>
internal static class SvgReader
{
    private static readonly XmlReaderSettings s_settings = new() { DtdProcessing = DtdProcessing.Ignore };

    /// <summary>The view box, or width and height if the file has none.</summary>
    public static Rect ReadBounds(string file)
    {
        using FileStream stream = File.OpenRead(file);
        using var reader = XmlReader.Create(stream, s_settings);
        reader.MoveToContent();
        string box = reader.GetAttribute("viewBox") ?? $"0 0 {reader.GetAttribute("width")} {reader.GetAttribute("height")}";

        float[] numbers = [.. box.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries).Select(NumberOrNaN)];
        return numbers is [float x, float y, > 0 and float width, > 0 and float height] && float.IsFinite(x + y + width + height)
            ? new Rect(x, y, width, height)
            : throw new FormatException($"its first tag must have viewBox=\"x y width height\" in numbers, not '{box.Trim()}'.");
    }

    /// <summary>Draws the document so that its view box fills <paramref name="target"/>.</summary>
    public static void Draw(string text, Rect target, SKCanvas canvas)
    {
        using var svg = new SKSvg();
        SKPicture picture = svg.FromSvg(text) ?? throw new FormatException("it contains no drawing.");

        canvas.Translate(target.X, target.Y);
        canvas.Scale(target.Width / picture.CullRect.Width, target.Height / picture.CullRect.Height);
        canvas.DrawPicture(picture);
    }

    private static float NumberOrNaN(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number : float.NaN;
}
