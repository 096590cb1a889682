using System.Numerics;

namespace engine;

/// <summary>All lights together: what the sky gives everywhere, what lamps add to it, and the shadows on the ground.</summary>
internal sealed class LightLayer
{
    private readonly List<Light> _lights = [];

    /// <summary>A round spot that fades towards its rim.</summary>
    public Region Spot { get; } = MakeSpot(side: 128);

    public void Add(Light light) => _lights.Add(light);
    public void Remove(Light light) => _lights.Remove(light);

    public void Draw(Frame frame, in View view)
    {
        frame.GlobalLight = Sky();
        bool isBright = frame.GlobalLight == Color.White; // no lamp can be seen then
        foreach (Light light in _lights)
        {
            if (light.Color.A <= 0) continue;
            if (light is FreeformLight { IsShadow: true }) light.Draw(frame.Shadows, view);
            else if (!isBright) light.Draw(frame.Lights, view);
        }
    }

    /// <summary>The deepest shade there: shadows do not add up.</summary>
    public float ShadeAt(Vector2 point, Light? except)
    {
        float shade = 0;
        foreach (Light light in _lights)
        {
            if (light == except || light is not FreeformLight { IsShadow: true } shadow) continue;
            float depth = shadow.Color.A * shadow.Intensity;
            if (depth > shade && shadow.Covers(point)) shade = depth;
        }
        return shade;
    }

    private Color Sky()
    {
        Color sum = Color.Black;
        bool hasSky = false;
        foreach (Light light in _lights)
        {
            if (light is not GlobalLight) continue;
            hasSky = true;
            (float red, float green, float blue, _) = light.Color;
            sum = new Color(
                MathF.Min(1, sum.R + red * light.Intensity),
                MathF.Min(1, sum.G + green * light.Intensity),
                MathF.Min(1, sum.B + blue * light.Intensity));
        }
        return hasSky ? sum : Color.White;
    }

    private static Region MakeSpot(int side)
    {
        var pixels = new Pixels(side, side);
        for (int i = 0; i < side * side; i++)
        {
            Vector2 away = new Vector2(i % side + 0.5f, i / side + 0.5f) / (side / 2) - Vector2.One;
            float rest = MathF.Max(0, 1 - away.LengthSquared());
            pixels.Bytes.Slice(i * 4, 4).Fill((byte)(255 * rest * rest));
        }
        var page = new Page(side, side);
        page.Write(new PagePatch(0, 0, pixels));
        return new Region(page, new Rect(0, 0, side, side));
    }
}
