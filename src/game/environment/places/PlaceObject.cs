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

/// <summary>An object in a place. Lengths are in drawing units.</summary>
public sealed class PlaceObject
{
    // Distance that people keep from blocked cells.
    private const float PathMargin = 6;

    public required Picture picture { get; init; }

    /// <summary>Position of the object's foot. Objects whose foot is lower on the screen are drawn in front.</summary>
    public required Vector2 at { get; init; }

    /// <summary>The position in world units.</summary>
    internal Vector2 Foot => at / WorldDrawable.DrawingUnits;

    /// <summary>Height of the picture above the foot, for example of a clock on a wall.</summary>
    public float lift { get; init; }
    public bool isMirrored { get; init; }
    public Layer layer { get; init; } = Layer.Standing;

    /// <summary>
    /// The object is only there between these times, which may include midnight. Such an object can't block cells.
    /// </summary>
    public Time? from { get; init; }
    public Time? until { get; init; }

    /// <summary>
    /// Villager who brings the object when he arrives, and takes it along when he leaves, even in view of the player.
    /// </summary>
    public ActorData? broughtBy { get; init; }

    /// <summary>The object is only there in this weather.</summary>
    public Weather weather { get; init; }

    /// <summary>
    /// Text shown when the object is taken in because of the weather. Without it, the object stays until it is out of view.
    /// </summary>
    public BilingualText shout { get; init; }

    /// <summary>
    /// Rules that must hold for this object or person to be there. They are evaluated when the player enters the place, and after
    /// each cutscene.
    /// </summary>
    public Rule[] when { get; init; } = [];

    /// <summary>Width and depth of the blocked area in cells, from the foot upwards.</summary>
    public Vector2 blocks { get; init; }

    /// <summary>
    /// Texts of a signpost: first for the board that points to the left, then for the one that points to the right.
    /// </summary>
    public BilingualText[] words { get; init; } = [];

    /// <summary>
    /// Lines for taps on the object, one for each tap: see <see cref="actor.TalkableObject"/>. After the last, the first follows.
    /// </summary>
    public BilingualText[] says { get; init; } = [];

    /// <summary>Played at each tap on the object, also if it has no lines. Lines without a sound are heard as a click.</summary>
    public Sound? sound { get; init; }

    /// <summary>
    /// What the player can do with the object, unless it has a <see cref="shop"/>, a <see cref="training"/> or
    /// <see cref="recipes"/>.
    /// </summary>
    public PropertyInteraction use { get; init; }

    /// <summary>Where the player character stands to use the object.</summary>
    public Vector2 front { get; init; }

    /// <summary>Fact that must be set before the object can be used, or null.</summary>
    public FactValue? unlockedBy { get; init; }

    /// <summary>Text for a tap on the object while <see cref="unlockedBy"/> isn't set.</summary>
    public BilingualText whileLocked { get; init; }

    /// <summary>The shop of which this is the counter, or null.</summary>
    public Shop? shop { get; init; }

    /// <summary>The activity that the player can train here, or null.</summary>
    public ActivityType? training { get; init; }

    /// <inheritdoc cref="PropertyData.tier"/>
    public int tier { get; init; } = 1;

    /// <summary>Recipes that the player can make here, choosing the ingredients by hand. Null if there are none.</summary>
    public RecipeCollection? recipes { get; init; }

    /// <summary>The work that the player can do here, or null.</summary>
    public WorkSpot? work { get; init; }

    /// <summary>The lower left of the blocked cells.</summary>
    internal (int X, int Y) Corner => WalkMap.CellAt(at - new Vector2(blocks.X - 1, -1) * WalkMap.CellSize / 2);

    /// <summary>
    /// Distance by which the foot is moved up for the drawing order. Without it, people right in front of the blocked cells would
    /// be drawn behind a part of the object.
    /// </summary>
    internal float DrawOrderOffset => IsSolid ? MathF.Max(0, Corner.Y * WalkMap.CellSize - PathMargin - at.Y) : 0;

    internal bool IsTalkable => says.Length > 0 || sound is not null;
    internal bool IsUsable =>
        use != PropertyInteraction.None || shop is not null || training is not null || recipes is not null;

    internal bool IsConditional =>
        from is not null || until is not null || broughtBy is not null || weather != Weather.Any || when.Length > 0;

    /// <summary>Whether the rules of the object hold. Always true if only a picture of the place is drawn.</summary>
    internal bool AreRulesMet => SystemLocator.Get<ICutscenePlayer>() is null || when.AllHold();

    /// <summary>Whether hour, weather and the villager who brings the object allow it to be there.</summary>
    internal bool IsPresentAt(Time now) =>
        IsWithinHours(now)
        && SystemLocator.RainState.Is(weather)
        && (broughtBy is null || SystemLocator.Get<ActorSystem>()?.HasSettled(broughtBy) != false);

    internal bool IsSolid => blocks != Vector2.Zero;

    /// <summary>Whether the object is a bed of plants, on which people can't walk.</summary>
    internal bool IsPlantBed => IsSolid && layer == Layer.Ground;

    /// <summary>Whether the object or its picture covers this x position.</summary>
    internal bool Spans(float x) => MathF.Abs(x - at.X) <= MathF.Max(blocks.X * WalkMap.CellSize, picture.Bounds.Width) / 2;

    /// <summary>
    /// Whether the object is the counter of a shop, and the point is behind it: on the floor, the shopkeeper or the wall.
    /// </summary>
    internal bool IsCounterInFrontOf(Vector2 point) => shop is not null && point.Y >= at.Y && Spans(point.X);

    /// <summary>Touch area relative to the foot, in world units. In pictures y points down, in the world it points up.</summary>
    internal Shape.Box TouchArea => GetTouchArea(picture, isMirrored);

    internal static Shape.Box GetTouchArea(Picture picture, bool isMirrored = false)
    {
        Rect box = picture.Bounds;
        Vector2 center = box.Center * new Vector2(isMirrored ? -1 : 1, -1) / WorldDrawable.DrawingUnits;
        return new Shape.Box(box.Width / WorldDrawable.DrawingUnits, box.Height / WorldDrawable.DrawingUnits, center);
    }

    /// <summary>Whether the picture of the object covers this point, within the width of its blocked area.</summary>
    internal bool Covers(Vector2 point) =>
        MathF.Abs(point.X - at.X) <= blocks.X * WalkMap.CellSize / 2 && point.Y >= at.Y && point.Y <= at.Y - picture.Bounds.Y;

    private bool IsWithinHours(Time now)
    {
        if (from is not { } start || until is not { } end) return true;

        return end.MinutesUntil(now) >= end.MinutesUntil(start); // counted from the end, since midnight may lie between the two
    }
}
