using System.Numerics;
using core;
using time;

namespace minigame;

/// <summary>
/// Rain on the screen of a mini-game, as heavy as in the village: falling drops, or their splashes. Fills its whole area.
/// </summary>
/// <param name="picture">Picture of a drop or splash.</param>
/// <param name="count">Number of drops or splashes in the heaviest rain.</param>
/// <param name="seconds">Lifetime of each.</param>
internal sealed class Rainfall(UIPicture picture, int count, float seconds) : Element
{
    // Scale of the pictures, as the camera shows them in the village.
    private const float PictureScale = 2.7f;

    // Scale of a splash at the upper edge of a surface.
    private const float FarScale = 0.35f;

    // Speed at which a drop or splash fades in at the start of its lifetime, and out at the end.
    private const float FadeInRate = 8, FadeOutRate = 3;

    private readonly Rect _pictureBounds = new(picture.Picture.Bounds.Corner * PictureScale, picture.Size * PictureScale);
    private readonly Spot[] _spots = Scatter(count);

    /// <summary>How far each drop moves during its lifetime.</summary>
    public Vector2 Movement { get; init; }

    /// <summary>Whether the pictures lie on a surface seen in perspective: smaller and closer together towards the upper edge.</summary>
    public bool IsOnSurface { get; init; }

    public static Rainfall Drops(PictureStore pictures) =>
        new(pictures.Get("weather/drop"), count: 800, seconds: 0.4f)
        {
            Width = Length.Fill,
            Height = Length.Fill,
            IsTouchable = false,
            Movement = new Vector2(-108, 540),
        };

    public static Rainfall Splashes(PictureStore pictures) =>
        new(pictures.Get("weather/splash"), count: 450, seconds: 0.35f) { IsTouchable = false, IsOnSurface = true };

    protected override void Paint(in DrawContext context)
    {
        // The area in which drops begin to fall is larger than the screen, so that they also reach its edges.
        Vector2 area = Size + Vector2.Abs(Movement);
        Vector2 corner = -Vector2.Max(Movement, Vector2.Zero);
        int visibleCount = (int)(_spots.Length * SystemLocator.RainState.Strength);
        for (int i = 0; i < visibleCount; i++)
        {
            double lifetimes = context.Now / seconds + _spots[i].StartAge;
            int lifetimeIndex = (int)lifetimes;
            float age = (float)(lifetimes - lifetimeIndex);
            Spot spot = _spots[(i + lifetimeIndex) % _spots.Length]; // a new position for each lifetime
            float depth = IsOnSurface ? spot.Y * spot.Y : spot.Y;
            Vector2 position = corner + area * new Vector2(spot.X, depth) + Movement * age;
            float scale = IsOnSurface ? age * float.Lerp(FarScale, 1, depth) : 1;
            float opacity = MathF.Min(1, MathF.Min(age * FadeInRate, (1 - age) * FadeOutRate));
            context.Moved(position).Scaled(scale, Vector2.Zero).Faded(opacity).Draw(picture, _pictureBounds);
        }
    }

    private static Spot[] Scatter(int count)
    {
        var random = new RandomSource(seed: 1); // not the stage's, or rain would change which fish bite
        return [.. Enumerable.Range(0, count).Select(_ => new Spot(random.Range(0f, 1), random.Range(0f, 1), random.Range(0f, 1)))];
    }

    /// <param name="X">Horizontal position, as a fraction of the area.</param>
    /// <param name="Y">Vertical position, as a fraction of the area.</param>
    /// <param name="StartAge">Fraction of the lifetime that has passed at the start, so that not all drops fall at once.</param>
    private readonly record struct Spot(float X, float Y, float StartAge);
}
