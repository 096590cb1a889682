using System.Numerics;

namespace engine;

/// <summary>All lights together: what the sky gives everywhere, what shadows take away, what lamps give back.</summary>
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
        Draw(frame.Lights, view, shadows: true);
        bool isBright = frame.GlobalLight == Color.White && frame.Lights.Batches.IsEmpty;
        if (!isBright) Draw(frame.Lights, view, shadows: false); // after the shadows: a lamp lights up the shade, too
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

    private void Draw(DrawList list, in View view, bool shadows)
    {
        foreach (Light light in _lights)
        {
            if (light.Color.A > 0 && light is FreeformLight { IsShadow: true } == shadows) light.Draw(list, view);
        }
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
