using System.Numerics;

namespace engine;

/// <summary>
/// Describes how a picture moves by itself, such as a palm in the wind, steam or the hand of a clock. The movement depends only
/// on time and position, so there is no state to update, and neighbors never move in step. Lengths are in drawing units from the
/// object's foot, with y up.
/// </summary>
public class PictureAnimation
{
    // Wavelengths of the swaying and of the gusts, in world units. The wind blows from the left.
    private const float SwingLength = 24, GustLength = 50;

    // Number of picture changes between calm and fully startled.
    private const int StartledPictureChanges = 6;

    /// <summary>
    /// One picture for each of <see cref="count"/>, or the pictures of an animation for <see cref="frames"/>. Without any, the
    /// sprite's own picture is used.
    /// </summary>
    public Picture[] pictures { get; init; } = [];

    /// <summary>Steps of an animation: index of the picture, or -1 for none, and its duration in seconds.</summary>
    public Vector2[] frames { get; init; } = [];

    public Vector2 at { get; init; }

    /// <summary>Duration of one cycle.</summary>
    public float seconds { get; init; } = 4;

    /// <summary>Phase offset from the other parts of its object, as a fraction of a cycle.</summary>
    public float after { get; init; }

    /// <summary>The part of the cycle in which it is visible: start and end, from 0 to 1.</summary>
    public Vector2 show { get; init; } = new(0, 1);

    /// <summary>The pivot: the point that stays in place.</summary>
    public Vector2 about { get; init; }

    /// <summary>Rotation to each side, in degrees.</summary>
    public float sway { get; init; }

    /// <summary>How far it bends to the right at a height of 100 above <see cref="about"/>. Negative for hanging objects.</summary>
    public float lean { get; init; }

    /// <summary>How much its width and height change to each side, in percent, as for breath, flames and awnings.</summary>
    public Vector2 swell { get; init; }

    /// <summary>Half the size of the figure eight in which it swims or flies.</summary>
    public Vector2 drift { get; init; }

    /// <summary>Whether it is mirrored to face where it drifts. All animals are drawn facing left.</summary>
    public bool looksAhead { get; init; }

    /// <summary>Opacity at the start and in the middle of each cycle.</summary>
    public Vector2 fade { get; init; } = Vector2.One;

    /// <summary>
    /// Whether the wind moves it: gusts cross the place from left to right, and neighbors move one after the other.
    /// </summary>
    public bool isWindy { get; init; }

    /// <summary>How far it travels in each cycle, before it starts again.</summary>
    public Vector2 path { get; init; }

    /// <summary>Whether it accelerates along its <see cref="path"/>.</summary>
    public bool falls { get; init; }

    /// <summary>Scale at the start and at the end of each cycle.</summary>
    public Vector2 grow { get; init; } = Vector2.One;

    /// <summary>Full rotations in each cycle, clockwise.</summary>
    public float turns { get; init; }

    /// <summary>Number of copies, spread evenly over the cycle.</summary>
    public int count { get; init; } = 1;

    /// <summary>Largest random offset of each copy, different in each cycle.</summary>
    public Vector2 spread { get; init; }

    public ClockHand hand { get; init; }

    /// <summary>Minutes by which the clock is slow.</summary>
    public float late { get; init; }

    /// <summary>Distance at which the player character startles it.</summary>
    public float reach { get; init; }

    /// <summary>Pictures that it shows while startled.</summary>
    public Picture[] startled { get; init; } = [];

    /// <summary>How far it moves away from the player character when startled.</summary>
    public float aside { get; init; }

    /// <summary>
    /// Resolution relative to the window. What turns or glides never lies on whole pixels, and would be blurred at 1.
    /// </summary>
    internal float RelativeResolution => IsRotating || IsMoving ? 1.5f : 1;

    private bool IsRotating => sway != 0 || lean != 0 || turns != 0 || hand != ClockHand.None;
    private bool IsMoving => drift != default || path != default || swell != default || grow != Vector2.One;
    private float TotalFrameSeconds => field > 0 ? field : field = frames.Sum(static frame => frame.Y);

    /// <summary>Picture, pose and opacity of the copy with this index, or null while it is hidden.</summary>
    internal (Picture Picture, Matrix3x2 Pose, float Opacity)? Evaluate(in AnimationContext context, int copy, Picture? defaultPicture)
    {
        float phase = PhaseAt(context.Foot);
        double cycles = context.Now / seconds + phase + after + (double)copy / count;
        float cycleProgress = Fraction(cycles);
        if (cycleProgress < show.X || cycleProgress > show.Y) return null;
        if ((pictures.Length == 0 ? defaultPicture : PictureAt(context, phase, copy)) is not { } picture) return null;

        float progress = (cycleProgress - show.X) / (show.Y - show.X), angle = progress * MathF.Tau;
        Vector2 offset = at + path * (falls ? progress * progress : progress) + drift * new Vector2(MathF.Sin(angle), MathF.Sin(2 * angle));
        if (spread != default)
        {
            float seed = (float)(Math.Floor(cycles) % 97) + copy * 0.618f + phase * 7.3f; // differs by cycle, copy and object
            offset += spread * RandomOffset(seed);
        }
        bool looksRight = looksAhead && MathF.Cos(angle) * drift.X > 0;
        if (aside > 0 && context.Fright.Amount > 0)
        {
            offset += EscapeOffset(context.Fright);
            looksRight = context.Fright.LooksRight;
        }
        return (picture, TransformAt(offset, SwingAt(angle, context), progress, looksRight, context), OpacityAt(progress, angle));
    }

    /// <summary>Requests all pictures of an animation ahead. One that arrived late would make it blink.</summary>
    internal void RequestPictures(float pixelsPerUnit)
    {
        if (frames.Length == 0 && startled.Length == 0) return;

        foreach (Picture picture in pictures) picture.PixelsAt(pixelsPerUnit);
        foreach (Picture picture in startled) picture.PixelsAt(pixelsPerUnit);
    }

    /// <summary>Phase of an object at this position, as a fraction of a cycle.</summary>
    private float PhaseAt(Vector3 foot) => Fraction(isWindy ? -foot.X / SwingLength : foot.X * 0.731f + foot.Y * 0.473f);

    private Picture? PictureAt(in AnimationContext context, float phase, int copy)
    {
        float fright = context.Fright.Amount;
        bool looksStartled = aside == 0 || fright < 1; // after its escape, it looks calm again
        if (startled.Length > 0 && fright > 0 && looksStartled) return startled[(int)(fright * StartledPictureChanges) % startled.Length];
        if (frames.Length == 0) return pictures[copy % pictures.Length];

        float remaining = (float)((context.Now + phase * TotalFrameSeconds) % TotalFrameSeconds);
        foreach (Vector2 frame in frames)
        {
            remaining -= frame.Y;
            if (remaining < 0) return frame.X < 0 ? null : pictures[(int)frame.X];
        }
        return null;
    }

    private Vector2 EscapeOffset(Fright fright)
    {
        float distance = fright.Amount * fright.Amount * (3 - 2 * fright.Amount), hop = MathF.Abs(MathF.Sin(fright.Amount * 4 * MathF.PI));
        return new Vector2(fright.Side * aside * distance, 2 * hop);
    }

    /// <summary>Swing between -1 and 1. In the wind it is shifted to the right, more in a gust, most in a storm.</summary>
    private float SwingAt(float angle, in AnimationContext context)
    {
        float swing = MathF.Sin(angle);
        if (!isWindy) return swing;

        float gust = 1 + 0.35f * MathF.Sin((float)(context.Now * 0.5 % Math.Tau) - context.Foot.X / GustLength * MathF.Tau);
        return (0.75f * swing + 0.35f) * gust * (1 + 0.8f * context.WindStrength);
    }

    private Matrix3x2 TransformAt(Vector2 offset, float swing, float progress, bool looksRight, in AnimationContext context)
    {
        var down = new Vector2(1, -1); // y runs down in drawings
        Vector2 size = float.Lerp(grow.X, grow.Y, progress) * (Vector2.One + swell / 100 * swing);
        float bend = isWindy && context.IsMirrored ? -swing : swing; // the wind itself is never mirrored
        float angle = sway * bend + 360 * turns * progress + hand switch
        {
            ClockHand.None => 0,
            ClockHand.Hours => (context.Minutes - late) / 2,
            ClockHand.Minutes => (context.Minutes - late) * 6,
            _ => throw new InvalidOperationException($"Unknown clock hand: {hand}."),
        };
        return Matrix3x2.CreateTranslation(-about * down)
            * new Matrix3x2(looksRight ? -size.X : size.X, 0, -lean / 100 * bend, size.Y, 0, 0)
            * Matrix3x2.CreateRotation(angle * (MathF.PI / 180))
            * Matrix3x2.CreateTranslation((about + offset) * down);
    }

    /// <summary>
    /// What travels fades in and out at the ends of its path. What grows on the way, such as steam, takes longer to fade.
    /// </summary>
    private float OpacityAt(float progress, float angle)
    {
        float opacity = float.Lerp(fade.X, fade.Y, 0.5f - 0.5f * MathF.Cos(angle));
        if (grow.X != grow.Y) return opacity * MathF.Min(1, MathF.Min(progress * 6, (1 - progress) * 3));
        return path == default ? opacity : opacity * MathF.Min(1, MathF.Min(progress, 1 - progress) * 10);
    }

    /// <summary>Pseudo-random offset for a seed, between -1 and 1 on each axis.</summary>
    private static Vector2 RandomOffset(float seed) => new(2 * Fraction(seed * 0.7549f) - 1, 2 * Fraction(seed * 0.5698f + 0.3f) - 1);

    private static float Fraction(double value) => (float)(value - Math.Floor(value));
}

/// <summary>The hand of a clock that a picture shows.</summary>
public enum ClockHand { None, Hours, Minutes }

/// <summary>Everything that a <see cref="PictureAnimation"/> depends on.</summary>
/// <param name="Now">Game time in seconds.</param>
/// <param name="Foot">Position of the object in the world.</param>
/// <param name="IsMirrored">Whether the object is mirrored.</param>
/// <param name="WindStrength">Strength of the storm, from 0 to 1.</param>
/// <param name="Minutes">Time on the clocks, in minutes since midnight.</param>
/// <param name="Fright">How startled the object is, if it is an animal.</param>
internal readonly record struct AnimationContext(double Now, Vector3 Foot, bool IsMirrored, float WindStrength, float Minutes,
    Fright Fright);
