using System.Numerics;

namespace engine;

/// <summary>
/// Sunlight in a place. It casts shadows onto the ground, and darkens people who stand in one.
/// Places without a sun, such as rooms, have no shadows.
/// </summary>
public sealed class Sun : Component
{
    // Shadows darken clothes and faces less than the ground.
    private const float ShareOnPeople = 0.55f;

    // World units. Whether a person is in a shadow is decided at chest height; near the edge, the tint changes gradually.
    private const float ChestHeight = 2;
    private const float Rim = 0.5f;

    /// <summary>Where the shadow of a point at height 1 falls, relative to the foot below that point.</summary>
    public Vector2 Fall { get; set; } = new(0, -0.5f);

    /// <summary>Colour of shadows. Its alpha is their strength.</summary>
    public Color Shade { get; set; }

    protected override void OnEnable() => Stage.World.Sun = this;

    protected override void OnDisable()
    {
        if (Stage.World.Sun == this) Stage.World.Sun = null; // another one may be active by now
    }

    /// <summary>
    /// Adds the shadow of an object that has just been drawn: its quads, sheared onto the ground. The foot is in window pixels.
    /// </summary>
    internal void Cast(DrawList drawn, int firstQuad, Vector2 foot, DrawList shadows) =>
        shadows.AddMoved(drawn, firstQuad, new Matrix3x2(1, 0, -Fall.X, Fall.Y, Fall.X * foot.Y, (1 - Fall.Y) * foot.Y));

    /// <summary>Tint for a person who may stand in the shadow of one of these objects.</summary>
    internal Color TintOf(WorldDrawable person, List<WorldDrawable> drawables)
    {
        float shade = 0;
        foreach (WorldDrawable drawable in drawables)
        {
            if (drawable is Sprite { HasShadow: true } sprite) shade = MathF.Max(shade, ShadeOf(sprite, person));
        }
        return Color.Mix(Color.White, Shade with { A = 1 }, shade * Shade.A * ShareOnPeople);
    }

    private float ShadeOf(Sprite thing, WorldDrawable person)
    {
        Vector3 away = person.Foot - thing.Foot;
        if (away.Y > 0) return 0; // the person stands behind the object

        // Point at which the light for this person passes the object.
        float fall = away.Y / Fall.Y;
        var passed = new Vector2(away.X - Fall.X * fall, ChestHeight + fall);
        Rect front = thing.Front;
        float inside = MathF.Min(MathF.Min(passed.X - front.X, front.Right - passed.X), front.Bottom - passed.Y);
        return Math.Clamp(inside / Rim, 0, 1);
    }
}
