namespace engine;

/// <summary>A part of a <see cref="TexturePage"/>, in pixels.</summary>
public readonly record struct Region(TexturePage Page, Rect Pixels)
{
    public static Region White => new(TexturePage.White, new Rect(0, 0, 1, 1));
}
