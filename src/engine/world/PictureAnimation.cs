using System.Numerics;

namespace engine;

/// <summary>
/// Describes how a picture moves by itself, such as a palm in the wind, steam or the hand of a clock. The movement is calculated
/// for each frame from the time, the object's position and what happens around it, so there is no state to update, and neighbours
/// rarely move in step. Lengths are in drawing units from the object's foot, with y up.
/// </summary>
public class PictureAnimation
{
    // Wavelengths of the swaying and of the gusts, in world units. The wind blows from the left.
    private const float SwingLength = 24, GustLength = 50;

    // A gust follows another one every 13 seconds.
    private const double GustRadiansPerSecond = 0.5;

    // Number of picture changes between calm and fully startled.
    private const int StartledPictureChanges = 6;

    /// <summary>
    /// One picture for each of <see cref="count"/>, or the pictures of an animation for <see cref="frames"/>. Without any, the
    /// sprite's own picture is used.
    /// </summary>
    public Picture[] pictures { get; init; } = [];

    /// <summary>Steps of an animation that changes its pictures.</summary>
    public AnimationFrame[] frames { get; init; } = [];

    /// <summary>Shifts the picture by this much.</summary>
    public Vector2 at { get; init; }

    /// <summary>Duration of one cycle.</summary>
    public float seconds { get; init; } = 4;

    /// <summary>Phase offset from the other parts of its object, as a fraction of a cycle.</summary>
    public float after { get; init; }

    /// <summary>The part of the cycle in which the picture is visible, within 0 to 1. It moves only then.</summary>
    public FloatRange show { get; init; } = new(0, 1);

    /// <summary>The pivot: the point that stays in place.</summary>
    public Vector2 about { get; init; }

    /// <summary>Rotation to each side, in degrees.</summary>
    public float sway { get; init; }

    /// <summary>
    /// How far the picture bends to the right at a height of 100 above <see cref="about"/>. Negative for hanging objects.
    /// </summary>
    public float lean { get; init; }

    /// <summary>How much width and height change to each side, in percent, as for breath, flames and awnings.</summary>
    public Vector2 swell { get; init; }

    /// <summary>Half the size of the figure eight in which an animal swims or flies.</summary>
    public Vector2 drift { get; init; }

    /// <summary>Whether an animal is mirrored to face where it drifts. All animals are drawn facing left.</summary>
    public bool looksAhead { get; init; }

    /// <summary>Opacity at the start and in the middle of each cycle.</summary>
    public FloatRange fade { get; init; } = new(1, 1);

    /// <summary>
    /// Whether the wind moves the picture: gusts cross the place from left to right, and neighbours move one after the other.
    /// </summary>
    public bool isWindy { get; init; }

    /// <summary>How far the picture travels in each cycle, before it starts again.</summary>
    public Vector2 path { get; init; }

    /// <summary>Whether the picture accelerates along its <see cref="path"/>.</summary>
    public bool falls { get; init; }

    /// <summary>Scale at the start and at the end of each cycle.</summary>
    public FloatRange grow { get; init; } = new(1, 1);

    /// <summary>Full rotations in each cycle, clockwise.</summary>
    public float turns { get; init; }

    /// <summary>Number of copies, spread evenly over the cycle.</summary>
    public int count { get; init; } = 1;

    /// <summary>Largest random offset of each copy, different in each cycle.</summary>
    public Vector2 spread { get; init; }

    /// <summary>The hand of a clock that it shows. It turns with the time of the game.</summary>
    public ClockHand hand { get; init; }

    /// <summary>Minutes by which the clock is slow.</summary>
    public float late { get; init; }

    /// <summary>Distance at which the player character startles the animal.</summary>
    public float reach { get; init; }

    /// <summary>Pictures of the startled animal.</summary>
    public Picture[] startled { get; init; } = [];

    /// <summary>How far the animal moves away from the player character when startled.</summary>
    public float aside { get; init; }

    /// <summary>
    /// Resolution relative to the window. What turns or glides never lies on whole pixels, and would be blurred at 1.
    /// </summary>
    internal float RelativeResolution => IsRotating || IsMovingOrScaling ? 1.5f : 1;

    private bool IsRotating => sway != 0 || lean != 0 || turns != 0 || hand != ClockHand.None;
    private bool IsMovingOrScaling => drift != default || path != default || swell != default || grow != new FloatRange(1, 1);
    private float TotalFrameSeconds => field > 0 ? field : field = frames.Sum(static frame => frame.Seconds);

    /// <summary>How to draw the copy with this index now, or null while it is hidden.</summary>
    internal AnimatedPicture? Evaluate(in AnimationContext context, int copy, Picture? defaultPicture)
    {
        float phase = PhaseAt(context.Foot);
        double cycles = context.Now / seconds + phase + after + (double)copy / count;
        float cycleProgress = Fraction(cycles);
        if (cycleProgress < show.From || cycleProgress > show.To) return null;
        if ((pictures.Length == 0 ? defaultPicture : PictureAt(context, phase, copy)) is not { } picture) return null;

        float progress = (cycleProgress - show.From) / (show.To - show.From);
        float angle = progress * MathF.Tau;
        Vector2 offset = at + path * (falls ? progress * progress : progress) + drift * new Vector2(MathF.Sin(angle), MathF.Sin(2 * angle));
        if (spread != default) offset += RandomOffset(Math.Floor(cycles), copy, phase);

        bool looksRight = looksAhead && MathF.Cos(angle) * drift.X > 0;
        if (aside > 0 && context.Fright.Amount > 0)
        {
            offset += EscapeOffset(context.Fright);
            looksRight = context.Fright.LooksRight;
        }
        Matrix3x2 pose = PoseAt(offset, SwingAt(angle, context), progress, looksRight, context);
        return new AnimatedPicture(picture, pose, OpacityAt(progress, angle));
    }

    /// <summary>Requests all pictures of an animation ahead. One that arrived late would make it blink.</summary>
    internal void RequestPictures(float pixelsPerUnit)
    {
        if (frames.Length == 0 && startled.Length == 0) return;

        foreach (Picture picture in pictures) picture.PixelsAt(pixelsPerUnit);
        foreach (Picture picture in startled) picture.PixelsAt(pixelsPerUnit);
    }

    /// <summary>
    /// Phase of an object at this position, as a fraction of a cycle. The wind reaches objects one after the other; without wind, two
    /// uneven factors give neighbours phases that look random.
    /// </summary>
    private float PhaseAt(Vector3 foot) => Fraction(isWindy ? -foot.X / SwingLength : foot.X * 0.731f + foot.Y * 0.473f);

    private Picture? PictureAt(in AnimationContext context, float phase, int copy)
    {
        float fright = context.Fright.Amount;
        bool looksStartled = aside == 0 || fright < 1; // an animal looks calm after its escape
        if (startled.Length > 0 && fright > 0 && looksStartled) return startled[(int)(fright * StartledPictureChanges) % startled.Length];
        if (frames.Length == 0) return pictures[copy % pictures.Length];

        float remaining = (float)((context.Now + phase * TotalFrameSeconds) % TotalFrameSeconds);
        foreach (AnimationFrame frame in frames)
        {
            remaining -= frame.Seconds;
            if (remaining < 0) return frame.PictureIndex < 0 ? null : pictures[frame.PictureIndex];
        }
        return null;
    }

    /// <summary>How far a startled animal has moved aside. It starts and ends slowly, and hops on its way.</summary>
    private Vector2 EscapeOffset(Fright fright)
    {
        const int hopCount = 4;
        const float hopHeight = 2;
        float distance = aside * fright.Amount * fright.Amount * (3 - 2 * fright.Amount);
        float height = hopHeight * MathF.Abs(MathF.Sin(fright.Amount * hopCount * MathF.PI));
        return new Vector2(fright.Side * distance, height);
    }

    /// <summary>Swing between -1 and 1. In the wind, it is shifted to the right, and wider in a gust or a storm.</summary>
    private float SwingAt(float angle, in AnimationContext context)
    {
        float swing = MathF.Sin(angle);
        if (!isWindy) return swing;

        // Gusts make the wind up to 35 % stronger and weaker, and a storm makes it 80 % stronger.
        float gustAngle = (float)(context.Now * GustRadiansPerSecond % Math.Tau) - context.Foot.X / GustLength * MathF.Tau;
        float wind = (1 + 0.35f * MathF.Sin(gustAngle)) * (1 + 0.8f * context.WindStrength);
        return (0.75f * swing + 0.35f) * wind;
    }

    private Matrix3x2 PoseAt(Vector2 offset, float swing, float progress, bool looksRight, in AnimationContext context)
    {
        // In these properties y runs up, in drawings down.
        var flipY = new Vector2(1, -1);
        Vector2 size = grow.At(progress) * (Vector2.One + swell / 100 * swing);
        float bend = isWindy && context.IsMirrored ? -swing : swing; // the wind itself is never mirrored
        float angle = sway * bend + 360 * turns * progress + HandAngleAt(context.Minutes - late);
        return Matrix3x2.CreateTranslation(-about * flipY)
            * new Matrix3x2(looksRight ? -size.X : size.X, 0, -lean / 100 * bend, size.Y, 0, 0)
            * Matrix3x2.CreateRotation(angle * (MathF.PI / 180))
            * Matrix3x2.CreateTranslation((about + offset) * flipY);
    }

    /// <summary>Degrees by which the hand of a clock has turned since midnight.</summary>
    private float HandAngleAt(float minutes) => hand switch
    {
        ClockHand.None => 0,
        ClockHand.Hours => minutes * 360 / (12 * 60),
        ClockHand.Minutes => minutes * 360 / 60,
        _ => throw new InvalidOperationException($"Unknown clock hand: {hand}."),
    };

    /// <summary>
    /// Opacity by <see cref="fade"/>. Besides, what travels fades in and out over a tenth of its path, and what grows, such as steam,
    /// fades in over a sixth of it, and out over a third.
    /// </summary>
    private float OpacityAt(float progress, float angle)
    {
        float opacity = fade.At(0.5f - 0.5f * MathF.Cos(angle));
        if (grow.From != grow.To) return opacity * MathF.Min(1, MathF.Min(progress * 6, (1 - progress) * 3));
        return path == default ? opacity : opacity * MathF.Min(1, MathF.Min(progress, 1 - progress) * 10);
    }

    /// <summary>
    /// Pseudo-random offset within <see cref="spread"/>, different for each cycle, copy and object. The factors have no meaning: they
    /// only scatter the results.
    /// </summary>
    private Vector2 RandomOffset(double cycle, int copy, float phase)
    {
        float seed = (float)(cycle % 97) + copy * 0.618f + phase * 7.3f;
        return spread * new Vector2(2 * Fraction(seed * 0.7549f) - 1, 2 * Fraction(seed * 0.5698f + 0.3f) - 1);
    }

    private static float Fraction(double value) => (float)(value - Math.Floor(value));
}

/// <summary>A step of an animation: index of the picture, or -1 for none, and its duration. Content has it as [picture, seconds].</summary>
public readonly record struct AnimationFrame(int PictureIndex, float Seconds);

/// <summary>Two numbers between which a value lies or changes. Content has them as [from, to].</summary>
public readonly record struct FloatRange(float From, float To)
{
    public float At(float progress) => float.Lerp(From, To, progress);
}

/// <summary>The hand of a clock that a picture shows.</summary>
public enum ClockHand { None, Hours, Minutes }

/// <summary>A picture at a moment of its animation. The pose transforms the drawing.</summary>
internal readonly record struct AnimatedPicture(Picture Picture, Matrix3x2 Pose, float Opacity);

/// <summary>Everything that a <see cref="PictureAnimation"/> depends on.</summary>
/// <param name="Now">Game time in seconds.</param>
/// <param name="Foot">Position of the object in the world.</param>
/// <param name="IsMirrored">Whether the object is mirrored.</param>
/// <param name="WindStrength">Strength of the wind, from 0 for a breeze to 1 for a storm.</param>
/// <param name="Minutes">Time on the clocks, in minutes since midnight.</param>
/// <param name="Fright">How startled the object is, if it is an animal.</param>
internal readonly record struct AnimationContext(double Now, Vector3 Foot, bool IsMirrored, float WindStrength, float Minutes,
    Fright Fright);
