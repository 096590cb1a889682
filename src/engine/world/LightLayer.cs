using System.Numerics;

namespace engine;

/// <summary>All lights together: what the sky gives everywhere, and what lamps add to it.</summary>
internal sealed class LightLayer
{
    // Lamps only give back what the night has taken. The sun makes the world brighter than it is, and needs room for that.
    private static readonly Color s_half = new(0.5f, 0.5f, 0.5f);

    private readonly List<Light> _lights = [];

    /// <summary>A round spot that fades towards its rim.</summary>
    public Region Spot { get; } = MakeSpot(side: 128);

    public void Add(Light light) => _lights.Add(light);
    public void Remove(Light light) => _lights.Remove(light);

    public void Draw(Frame frame, in View view)
    {
        frame.GlobalLight = Sky();
        if (frame.GlobalLight == Color.White) return; // no lamp can be seen then

        Draw<RoundLight>(frame.Lights, view);
        frame.Lights.Blend = Blend.Multiply;
        frame.Lights.Fill(new Rect(default, frame.Size), Matrix3x2.Identity, s_half);
        Draw<SunGlow>(frame.Lights, view);
    }

    private Color Sky()
    {
        Vector3 sum = default;
        bool hasSky = false;
        foreach (Light light in _lights)
        {
            if (light is not GlobalLight) continue;
            hasSky = true;
            (float red, float green, float blue, _) = light.Color;
            sum += new Vector3(red, green, blue) * light.Intensity;
        }
        sum = Vector3.Clamp(sum, Vector3.Zero, Vector3.One);
        return hasSky ? new Color(sum.X, sum.Y, sum.Z) : Color.White;
    }

    private void Draw<T>(DrawList list, in View view) where T : Light
    {
        foreach (Light light in _lights)
        {
            if (light is T && light.Color.A > 0) light.Draw(list, view);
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
