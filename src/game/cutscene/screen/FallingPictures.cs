using System.Numerics;

namespace cutscene;

/// <summary>Animation of falling objects: first one, then many, and at the end a last one.</summary>
internal sealed class FallingPictures : Element
{
    private const int Count = 70;
    private const float PictureWidth = 190, FallSeconds = 1.1f;

    // When the first and the last of the many begin to fall, as a fraction of the whole time.
    private const float FirstStart = 0.17f, LastStart = 0.72f;

    private readonly FallingPicture[] _pictures;

    public FallingPictures(Picture picture, Picture last, RandomSource random)
    {
        Width = Height = Length.Fill;
        Vector2 size = picture.Bounds.Size * (PictureWidth / picture.Bounds.Width);
        _pictures = [.. Enumerable.Range(0, Count).Select(i =>
        {
            var image = new Image(i == Count - 1 ? last : picture) { Width = size.X, Height = size.Y, IsVisible = false };
            return new FallingPicture(image, GetStart(i, random), Column: random.Range(0f, 1), Turns: random.Range(-0.5f, 0.5f));
        })];
        Children = [.. _pictures.Select(static falling => falling.Image)];
    }

    /// <summary>Shows the animation at this time, in seconds, out of <paramref name="totalSeconds"/>.</summary>
    public void Show(float seconds, float totalSeconds)
    {
        foreach ((Image image, float start, float column, float turns) in _pictures)
        {
            // The last one lands at the very end.
            float progress = (seconds - MathF.Min(start * totalSeconds, totalSeconds - FallSeconds)) / FallSeconds;
            image.IsVisible = progress is > 0 and < 1;
            if (!image.IsVisible) continue;

            float height = image.Size.Y * 1.5f;
            image.Shift = new Vector2(column * (Size.X - image.Size.X), progress * progress * (Size.Y + 2 * height) - height);
            image.Angle = (column + progress * turns) * 360; // each column begins with another angle
        }
    }

    private static float GetStart(int index, RandomSource random)
    {
        if (index == 0) return 0;
        if (index == Count - 1) return 1;
        return FirstStart + (LastStart - FirstStart) * (index + random.Range(0f, 1)) / Count;
    }

    /// <param name="Image">The picture.</param>
    /// <param name="Start">When it begins to fall, as a fraction of the whole time.</param>
    /// <param name="Column">Horizontal position, from 0 at the left to 1 at the right.</param>
    /// <param name="Turns">Number of turns while it falls. Negative ones are to the left.</param>
    private readonly record struct FallingPicture(Image Image, float Start, float Column, float Turns);
}
