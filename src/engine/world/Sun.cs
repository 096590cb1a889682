using System.Numerics;

namespace engine;

/// <summary>
/// Sunlight in a place. It casts shadows onto the ground, and darkens people who stand in one. Places without a sun, such as
/// rooms, have no shadows.
/// </summary>
public sealed class Sun : Component
{
    // Shadows darken clothes and faces less than the ground.
    private const float PeopleShadowStrength = 0.55f;

    // Whether a person is in a shadow is decided at this height, in world units. Near the edge, the tint changes gradually.
    private const float ChestHeight = 2;
    private const float ShadowEdgeWidth = 0.5f;

    /// <summary>Where the shadow of a point at height 1 falls, relative to the foot below that point.</summary>
    public Vector2 ShadowOffset { get; set; } = new(0, -0.5f);

    /// <summary>Colour of shadows. Its alpha is their strength.</summary>
    public Color ShadowColor { get; set; }

    protected override void OnEnable() => Stage.World.Sun = this;

    protected override void OnDisable()
    {
        if (Stage.World.Sun == this) Stage.World.Sun = null; // another one may be active by now
    }

    /// <summary>
    /// Adds the shadow of an object that has just been drawn: its quads, sheared onto the ground. The foot is in window pixels.
    /// </summary>
    internal void AddShadow(DrawList drawList, int firstQuad, Vector2 foot, DrawList shadows)
    {
        // A point of the object at height h above the foot is moved to the foot plus `ShadowOffset` times h. In the window, y runs down.
        var shear = new Matrix3x2(1, 0, -ShadowOffset.X, ShadowOffset.Y, ShadowOffset.X * foot.Y, (1 - ShadowOffset.Y) * foot.Y);
        shadows.AddTransformed(drawList, firstQuad, shear);
    }

    /// <summary>Tint for a person who may stand in the shadow of one of these objects.</summary>
    internal Color TintOf(WorldDrawable person, List<WorldDrawable> drawables)
    {
        float strength = 0;
        foreach (WorldDrawable drawable in drawables)
        {
            if (drawable is Sprite { HasShadow: true } sprite) strength = MathF.Max(strength, ShadowStrengthAt(sprite, person));
        }
        return Color.Lerp(Color.White, ShadowColor with { A = 1 }, strength * ShadowColor.A * PeopleShadowStrength);
    }

    private float ShadowStrengthAt(Sprite sprite, WorldDrawable person)
    {
        Vector3 offset = person.Foot - sprite.Foot;
        if (offset.Y > 0) return 0; // the person stands behind the object

        // Point at which the light for this person passes the object.
        float extraHeight = offset.Y / ShadowOffset.Y;
        var lightPoint = new Vector2(offset.X - ShadowOffset.X * extraHeight, ChestHeight + extraHeight);
        Rect bounds = sprite.UprightBounds;
        float edgeDistance = MathF.Min(MathF.Min(lightPoint.X - bounds.X, bounds.Right - lightPoint.X), bounds.Bottom - lightPoint.Y);
        return Math.Clamp(edgeDistance / ShadowEdgeWidth, 0, 1);
    }
}
