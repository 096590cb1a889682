using System.Numerics;

namespace engine;

/// <summary>
/// How a picture moves by itself: a palm in the wind, steam, the hand of a clock. The time and its place decide where it
/// is, so there is nothing to update or to remember, and neighbours never move in step. Lengths are in drawing units from
/// the foot of its thing, up is positive.
/// </summary>
public class Motion
{
    // World units. The wind blows from the left: one swing and one gust are so long.
    private const float SwingLength = 24, GustLength = 50;

    // From calm to startled it changes its picture so often.
    private const int StepsOfFright = 6;

    /// <summary>
    /// One for each of <see cref="count"/>, or one after the other in the order of <see cref="frames"/>. Without any it is
    /// the thing's own.
    /// </summary>
    public Picture[] pictures { get; init; } = [];

    /// <summary>The number of a picture, and for how many seconds it is seen. At -1 there is nothing.</summary>
    public Vector2[] frames { get; init; } = [];

    public Vector2 at { get; init; }

    /// <summary>How long a round lasts.</summary>
    public float seconds { get; init; } = 4;

    /// <summary>How much of a round this part comes later than the others of its thing.</summary>
    public float after { get; init; }

    /// <summary>From where to where in the round it is there at all.</summary>
    public Vector2 show { get; init; } = new(0, 1);

    /// <summary>The point that stays where it is.</summary>
    public Vector2 about { get; init; }

    /// <summary>Degrees to each side.</summary>
    public float sway { get; init; }

    /// <summary>How far it leans to the right at 100 above <see cref="about"/>. Below zero for what hangs.</summary>
    public float lean { get; init; }

    /// <summary>How many percent wider and higher it gets, and back: breath, flames, awnings.</summary>
    public Vector2 swell { get; init; }

    /// <summary>It swims or flies an eight that reaches so far to each side.</summary>
    public Vector2 drift { get; init; }

    /// <summary>It turns round with its drift. All animals are drawn looking to the left.</summary>
    public bool looksAhead { get; init; }

    /// <summary>How clear it is, from and to, and back.</summary>
    public Vector2 fade { get; init; } = Vector2.One;

    /// <summary>Gusts go through the place from left to right, and neighbours move one after the other.</summary>
    public bool isWindy { get; init; }

    /// <summary>So far it goes in each round, then begins again.</summary>
    public Vector2 path { get; init; }

    /// <summary>It gets faster on its way.</summary>
    public bool falls { get; init; }

    /// <summary>From which size to which it grows on its way.</summary>
    public Vector2 grow { get; init; } = Vector2.One;

    /// <summary>How often it turns round in each round, clockwise.</summary>
    public float turns { get; init; }

    /// <summary>So many of them, spread over the round.</summary>
    public int count { get; init; } = 1;

    /// <summary>Each begins up to so far aside, elsewhere every time.</summary>
    public Vector2 spread { get; init; }

    public ClockHand hand { get; init; }

    /// <summary>How many minutes the clock is slow.</summary>
    public float late { get; init; }

    /// <summary>When she is so near, it is startled.</summary>
    public float reach { get; init; }

    /// <summary>What is seen of it then.</summary>
    public Picture[] startled { get; init; } = [];

    /// <summary>So far it steps away from her.</summary>
    public float aside { get; init; }

    /// <summary>How many pixels it needs for one on the window: what turns or glides never lies on whole ones.</summary>
    internal float Density => Turns || Glides ? 1.5f : 1;

    private bool Turns => sway != 0 || lean != 0 || turns != 0 || hand != ClockHand.None;
    private bool Glides => drift != default || path != default || swell != default || grow != Vector2.One;
    private float FramesLast => field > 0 ? field : field = frames.Sum(static frame => frame.Y);

    /// <summary>Where it is now, the <paramref name="which"/>th of them. Null when it is not there.</summary>
    internal (Picture Picture, Matrix3x2 Pose, float Opacity)? At(in Moment moment, int which, Picture? own)
    {
        float start = StartAt(moment.Foot);
        double rounds = moment.Now / seconds + start + after + (double)which / count;
        float share = Share(rounds);
        if (share < show.X || share > show.Y) return null;
        if ((pictures.Length == 0 ? own : PictureAt(moment, start, which)) is not { } picture) return null;

        float way = (share - show.X) / (show.Y - show.X), angle = way * MathF.Tau;
        Vector2 place = at + path * (falls ? way * way : way) + drift * new Vector2(MathF.Sin(angle), MathF.Sin(2 * angle));
        if (spread != default) place += spread * Lot((float)(Math.Floor(rounds) % 97) + which * 0.618f + start * 7.3f);
        bool looksRight = looksAhead && MathF.Cos(angle) * drift.X > 0;
        if (aside > 0 && moment.Fright.Amount > 0) (place, looksRight) = (place + Flight(moment.Fright), moment.Fright.LooksRight);
        return (picture, Pose(place, Wave(angle, moment), way, looksRight, moment), Opacity(way, angle));
    }

    /// <summary>Has all its pictures made in this size before they are wanted: one that came late would make it blink.</summary>
    internal void Prepare(float pixelsPerUnit)
    {
        if (frames.Length == 0 && startled.Length == 0) return;

        foreach (Picture picture in pictures) picture.At(pixelsPerUnit);
        foreach (Picture picture in startled) picture.At(pixelsPerUnit);
    }

    /// <summary>How much of a round whatever stands there is ahead of others.</summary>
    private float StartAt(Vector3 foot) => Share(isWindy ? -foot.X / SwingLength : foot.X * 0.731f + foot.Y * 0.473f);

    private Picture? PictureAt(in Moment moment, float start, int which)
    {
        float fright = moment.Fright.Amount;
        bool isOnTheRun = aside == 0 || fright < 1; // when it has got away, it pecks again
        if (startled.Length > 0 && fright > 0 && isOnTheRun) return startled[(int)(fright * StepsOfFright) % startled.Length];
        if (frames.Length == 0) return pictures[which % pictures.Length];

        float left = (float)((moment.Now + start * FramesLast) % FramesLast);
        foreach (Vector2 frame in frames)
        {
            left -= frame.Y;
            if (left < 0) return frame.X < 0 ? null : pictures[(int)frame.X];
        }
        return null;
    }

    private Vector2 Flight(Fright fright)
    {
        float gone = fright.Amount * fright.Amount * (3 - 2 * fright.Amount), hop = MathF.Abs(MathF.Sin(fright.Amount * 4 * MathF.PI));
        return new Vector2(fright.Side * aside * gone, 2 * hop);
    }

    /// <summary>From -1 to 1 and back. In the wind it hangs over to the right, more in a gust, most in a storm.</summary>
    private float Wave(float angle, in Moment moment)
    {
        float wave = MathF.Sin(angle);
        if (!isWindy) return wave;

        float gust = 1 + 0.35f * MathF.Sin((float)(moment.Now * 0.5 % Math.Tau) - moment.Foot.X / GustLength * MathF.Tau);
        return (0.75f * wave + 0.35f) * gust * (1 + 0.8f * moment.Storm);
    }

    private Matrix3x2 Pose(Vector2 place, float wave, float way, bool looksRight, in Moment moment)
    {
        var down = new Vector2(1, -1); // in a drawing y runs down
        Vector2 size = float.Lerp(grow.X, grow.Y, way) * (Vector2.One + swell / 100 * wave);
        float bend = isWindy && moment.IsMirrored ? -wave : wave; // the wind is not mirrored with the palm
        float turned = sway * bend + 360 * turns * way + hand switch
        {
            ClockHand.None => 0,
            ClockHand.Hours => (moment.Minutes - late) / 2,
            ClockHand.Minutes => (moment.Minutes - late) * 6,
            _ => throw new InvalidOperationException($"A clock has no hand for {hand}."),
        };
        return Matrix3x2.CreateTranslation(-about * down)
            * new Matrix3x2(looksRight ? -size.X : size.X, 0, -lean / 100 * bend, size.Y, 0, 0)
            * Matrix3x2.CreateRotation(turned * (MathF.PI / 180))
            * Matrix3x2.CreateTranslation((about + place) * down);
    }

    /// <summary>What goes its way comes and goes in a tenth of it. What grows meanwhile, such as steam, thins out for longer.</summary>
    private float Opacity(float way, float angle)
    {
        float opacity = float.Lerp(fade.X, fade.Y, 0.5f - 0.5f * MathF.Cos(angle));
        if (grow.X != grow.Y) return opacity * MathF.Min(1, MathF.Min(way * 6, (1 - way) * 3));
        return path == default ? opacity : opacity * MathF.Min(1, MathF.Min(way, 1 - way) * 10);
    }

    /// <summary>A point in a square, another one for each seed.</summary>
    private static Vector2 Lot(float seed) => new(2 * Share(seed * 0.7549f) - 1, 2 * Share(seed * 0.5698f + 0.3f) - 1);

    private static float Share(double value) => (float)(value - Math.Floor(value));
}

/// <summary>Which hand of a clock a picture is.</summary>
public enum ClockHand { None, Hours, Minutes }

/// <summary>How startled an animal is by somebody who has come near.</summary>
/// <param name="Amount">0 is calm; at 1 it has gone as far away as it will.</param>
/// <param name="Side">Where it flees to, in its drawing: 1 is to the right, -1 to the left.</param>
/// <param name="IsFading">Nobody is there any more, and it comes back.</param>
public readonly record struct Fright(float Amount, float Side, bool IsFading)
{
    internal bool LooksRight => Side > 0 != IsFading;
}

/// <summary>What a motion goes by.</summary>
/// <param name="Now">Seconds of the stage.</param>
/// <param name="Foot">Where its thing stands in the world.</param>
/// <param name="IsMirrored">Whether its thing is.</param>
/// <param name="Storm">From 0 to 1.</param>
/// <param name="Minutes">Since midnight.</param>
/// <param name="Fright">Of the animal, if it is one.</param>
internal readonly record struct Moment(double Now, Vector3 Foot, bool IsMirrored, float Storm, float Minutes, Fright Fright);
