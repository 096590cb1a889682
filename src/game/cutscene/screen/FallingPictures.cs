using System.Numerics;

namespace cutscene;

/// <summary>Animation of falling objects: first one, then many, and at the end a last one.</summary>
internal sealed class FallingPictures : Element
{
    private const int Count = 70;
    private const float PictureWidth = 190, FallSeconds = 1.1f;

    // When the first and the last of the many begin to fall, as a fraction of the whole time.
    private const float FirstStart = 0.17f, LastStart = 0.72f;

    private readonly (Image Picture, float Start, float Column, float Turns)[] _pictures;

    public FallingPictures(Picture picture, Picture last, RandomSource random)
    {
        Width = Height = Length.Fill;
        Vector2 size = picture.Bounds.Size * (PictureWidth / picture.Bounds.Width);
        _pictures = [.. Enumerable.Range(0, Count).Select(i =>
        {
            var image = new Image(i == Count - 1 ? last : picture) { Width = size.X, Height = size.Y, IsVisible = false };
            float start = i == 0 ? 0 : i == Count - 1 ? 1 : FirstStart + (LastStart - FirstStart) * (i + random.Range(0f, 1)) / Count;
            return (image, start, random.Range(0f, 1), random.Range(-0.5f, 0.5f));
        })];
        Children = [.. _pictures.Select(static image => image.Picture)];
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
            image.Angle = (column + progress * turns) * 360;
        }
    }
}
