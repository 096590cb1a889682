using System.Numerics;

namespace engine;

/// <summary>
/// The sun over a place. It lays the outline of all that stands there on the ground, and whoever stands in such a shadow is
/// darker. Where there is none, as under a roof, nothing has a shadow.
/// </summary>
public sealed class Sun : Component
{
    // Clothes and faces keep more of the light than the ground.
    private const float ShareOnPeople = 0.55f;

    // Somebody is in the shade when his chest is. At its rim he gets darker little by little.
    private const float ChestHeight = 2;
    private const float Rim = 0.5f;

    /// <summary>Where the tip of a thing of height 1 has its shadow, from its foot.</summary>
    public Vector2 Fall { get; set; } = new(0, -0.5f);

    /// <summary>The colour of shadows. Its alpha says how dark they are.</summary>
    public Color Shade { get; set; }

    protected override void OnEnable() => Stage.World.Sun = this;

    protected override void OnDisable()
    {
        if (Stage.World.Sun == this) Stage.World.Sun = null; // or there is another one by now
    }

    /// <summary>Lays down what a thing with this foot, in pixels of the window, has just drawn.</summary>
    internal void Cast(DrawList drawn, int firstQuad, Vector2 foot, DrawList shadows) =>
        shadows.AddMoved(drawn, firstQuad, new Matrix3x2(1, 0, -Fall.X, Fall.Y, Fall.X * foot.Y, (1 - Fall.Y) * foot.Y));

    /// <summary>What the shade of all these things makes of somebody's colours.</summary>
    internal Color TintOf(Thing person, List<Thing> things)
    {
        float shade = 0;
        foreach (Thing thing in things)
        {
            if (thing is Sprite { HasShadow: true } sprite) shade = MathF.Max(shade, ShadeOf(sprite, person));
        }
        return Color.Mix(Color.White, Shade with { A = 1 }, shade * Shade.A * ShareOnPeople);
    }

    private float ShadeOf(Sprite thing, Thing person)
    {
        Vector3 away = person.Foot - thing.Foot;
        if (away.Y > 0) return 0; // it stands before her, and the sun behind it

        // Where the light passes the thing on its way to her.
        float fall = away.Y / Fall.Y;
        var passed = new Vector2(away.X - Fall.X * fall, ChestHeight + fall);
        Rect front = thing.Front;
        float inside = MathF.Min(MathF.Min(passed.X - front.X, front.Right - passed.X), front.Bottom - passed.Y);
        return Math.Clamp(inside / Rim, 0, 1);
    }
}
