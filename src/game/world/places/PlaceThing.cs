using System.Numerics;
using actor;
using core;
using economy;
using item;
using localization;
using minigame;
using player;
using rules;
using time;

namespace environment;

/// <summary>Something that stands, lies or hangs in a place.</summary>
public sealed class PlaceThing
{
    // She gets a little less near to blocked cells.
    private const float Nearest = 6;

    public required Picture picture { get; init; }

    /// <summary>Its foot. Whatever has its foot lower on the screen is in front of it.</summary>
    public required Vector2 at { get; init; }

    /// <summary>The same in the world.</summary>
    internal Vector2 Foot => at / Thing.DrawingUnits;

    /// <summary>How far above its foot it is seen: a clock on the wall, a chair on the roof.</summary>
    public float lift { get; init; }
    public bool isMirrored { get; init; }
    public Layer layer { get; init; } = Layer.Standing;

    /// <summary>It is only there between these hours, which may lie on both sides of midnight. Nothing stops her where it is.</summary>
    public Time? from { get; init; }
    public Time? until { get; init; }

    /// <summary>He puts it down when he has come, and takes it along when he goes, also before her eyes.</summary>
    public ActorData? broughtBy { get; init; }

    /// <summary>It is only there in this weather.</summary>
    public Weather weather { get; init; }

    /// <summary>What is shouted when that changes in sight of her: somebody takes it in at once.</summary>
    public Wording shout { get; init; }

    /// <summary>It is only there while all of this holds. That is looked up when she comes, and after each scene of her story.</summary>
    public Rule[] when { get; init; } = [];

    /// <summary>So many cells wide and deep nobody walks, from its foot upwards.</summary>
    public Vector2 blocks { get; init; }

    /// <summary>What a signpost says: on the board that points to the left, and on the one that points to the right.</summary>
    public Wording[] words { get; init; } = [];

    /// <summary>What she reads when she taps it, one line each time, and hears: see <see cref="actor.TalkingThing"/>.</summary>
    public Wording[] says { get; init; } = [];
    public Sound? sound { get; init; }

    /// <summary>What she can do with it, if anything, and where she stands meanwhile.</summary>
    public PropertyInteraction use { get; init; }
    public Vector2 front { get; init; }

    /// <summary>It is of no use until her story has written this down.</summary>
    public FactValue? unlockedBy { get; init; }

    /// <summary>What she reads when she taps it before that.</summary>
    public Wording whileLocked { get; init; }

    /// <summary>It is the counter of this shop.</summary>
    public Shop? shop { get; init; }

    /// <summary>She can train this at it.</summary>
    public ActivityType? training { get; init; }

    /// <inheritdoc cref="PropertyData.tier"/>
    public int tier { get; init; } = 1;

    /// <summary>Over it she chooses by hand what goes into one of these, and makes it.</summary>
    public RecipeCollection? recipes { get; init; }

    /// <summary>There is work for her at it.</summary>
    public WorkCorner? work { get; init; }

    /// <summary>The first of the cells that it blocks, from the lower left.</summary>
    internal (int X, int Y) Corner => WalkMap.CellAt(at - new Vector2(blocks.X - 1, -1) * WalkMap.Cell / 2);

    /// <summary>How far its foot is drawn before whoever steps up to it. He would be seen in the middle of the flowers.</summary>
    internal float Overhang => IsSolid ? MathF.Max(0, Corner.Y * WalkMap.Cell - Nearest - at.Y) : 0;

    internal bool HasAnswer => says.Length > 0 || sound is not null;
    internal bool IsOfUse =>
        use != PropertyInteraction.None || shop is not null || training is not null || recipes is not null;

    internal bool IsVisitor => from is not null || until is not null || broughtBy is not null || weather != Weather.Any || when.Length > 0;

    /// <summary>Whether the stories have brought it. A picture of a single place has none, and shows all.</summary>
    internal bool IsWelcome => SystemLocator.Get<IScenePlayer>() is null || when.AllHold();

    internal bool IsThereAt(Time now) => SystemLocator.RainState.Is(weather)
        && (from is not { } first || until is not { } last || last.MinutesUntil(now) >= last.MinutesUntil(first))
        && (broughtBy is null || SystemLocator.Get<ActorSystem>()?.HasSettled(broughtBy) != false);

    internal bool IsSolid => blocks != Vector2.Zero;

    /// <summary>Ground on which nobody treads: somebody has sown there.</summary>
    internal bool IsBed => IsSolid && layer == Layer.Ground;

    /// <summary>Whether it stands or is seen in this column.</summary>
    internal bool Spans(float x) => MathF.Abs(x - at.X) <= MathF.Max(blocks.X * WalkMap.Cell, picture.Bounds.Width) / 2;

    /// <summary>Whether it is the counter of a shop, and this point behind it: the floor there, its keeper or the wall.</summary>
    internal bool IsBefore(Vector2 point) => shop is not null && point.Y >= at.Y && Spans(point.X);

    /// <summary>Where it can be tapped, from its foot. Drawings reckon downwards, the world upwards.</summary>
    internal Shape.Box Outline => OutlineOf(picture, isMirrored);

    internal static Shape.Box OutlineOf(Picture picture, bool isMirrored = false)
    {
        Rect box = picture.Bounds;
        Vector2 middle = box.Middle * new Vector2(isMirrored ? -1 : 1, -1) / Thing.DrawingUnits;
        return new Shape.Box(box.Width / Thing.DrawingUnits, box.Height / Thing.DrawingUnits, middle);
    }

    /// <summary>Whether one sees this thing there and not the ground, as far as it is solid.</summary>
    internal bool Covers(Vector2 point) =>
        MathF.Abs(point.X - at.X) <= blocks.X * WalkMap.Cell / 2 && point.Y >= at.Y && point.Y <= at.Y - picture.Bounds.Y;
}
