using System.Numerics;

namespace cutscene;

/// <summary>Animation of falling objects: first one, then many, and at the end a last one.</summary>
internal sealed class TumblingThings : Element
{
    private const int Count = 70;
    private const float Wide = 190, FallSeconds = 1.1f;

    // When the first and the last of the many begin to fall, as a fraction of the whole time.
    private const float Begin = 0.17f, End = 0.72f;

    private readonly (Image Picture, float Start, float Column, float Turns)[] _things;

    public TumblingThings(Picture picture, Picture last, RandomSource random)
    {
        Width = Height = Length.Fill;
        Vector2 size = picture.Bounds.Size * (Wide / picture.Bounds.Width);
        _things = [.. Enumerable.Range(0, Count).Select(i =>
        {
            var thing = new Image(i == Count - 1 ? last : picture) { Width = size.X, Height = size.Y, IsVisible = false };
            float start = i == 0 ? 0 : i == Count - 1 ? 1 : Begin + (End - Begin) * (i + random.Range(0f, 1)) / Count;
            return (thing, start, random.Range(0f, 1), random.Range(-0.5f, 0.5f));
        })];
        Children = [.. _things.Select(static thing => thing.Picture)];
    }

    /// <summary>Shows the animation at this time, in seconds, out of <paramref name="all"/>.</summary>
    public void Show(float seconds, float all)
    {
        foreach ((Image thing, float start, float column, float turns) in _things)
        {
            float share = (seconds - MathF.Min(start * all, all - FallSeconds)) / FallSeconds; // the last one lands at the very end
            thing.IsVisible = share is > 0 and < 1;
            if (!thing.IsVisible) continue;

            float height = thing.Size.Y * 1.5f;
            thing.Shift = new Vector2(column * (Size.X - thing.Size.X), share * share * (Size.Y + 2 * height) - height);
            thing.Angle = (column + share * turns) * 360;
        }
    }
}
