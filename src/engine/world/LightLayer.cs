using System.Numerics;

namespace engine;

/// <summary>Collects all lights and draws the light map of each frame.</summary>
internal sealed class LightLayer
{
    // `Blend.Relight` multiplies the world by twice the light map. So half brightness leaves the world as it is, and low sun can
    // make it brighter.
    private static readonly Color s_halfBrightness = new(0.5f, 0.5f, 0.5f);

    private readonly List<Light> _lights = [];

    /// <summary>A round gradient that fades towards its edge.</summary>
    public Region RoundGradient { get; } = CreateRoundGradient(side: 128);

    public void Add(Light light) => _lights.Add(light);
    public void Remove(Light light) => _lights.Remove(light);

    public void Draw(Frame frame, in View view)
    {
        frame.GlobalLight = SumGlobalLights();
        if (frame.GlobalLight == Color.White) return; // full daylight outshines all others

        DrawLights<RoundLight>(frame.Lights, view);
        frame.Lights.Blend = Blend.Multiply;
        frame.Lights.Fill(new Rect(default, frame.Size), Matrix3x2.Identity, s_halfBrightness);
        DrawLights<SunGlow>(frame.Lights, view);
    }

    private Color SumGlobalLights()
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

    private void DrawLights<T>(DrawList list, in View view) where T : Light
    {
        foreach (Light light in _lights)
        {
            if (light is T && light.Color.A > 0) light.Draw(list, view);
        }
    }

    private static Region CreateRoundGradient(int side)
    {
        var pixels = new Pixels(side, side);
        for (int i = 0; i < side * side; i++)
        {
            int x = i % side, y = i / side;
            Vector2 fromCenter = new Vector2(x + 0.5f, y + 0.5f) / (side / 2) - Vector2.One; // of length 1 at the edge
            float brightness = MathF.Max(0, 1 - fromCenter.LengthSquared());
            pixels.Bytes.Slice(i * 4, 4).Fill((byte)(255 * brightness * brightness));
        }
        var page = new TexturePage(side, side);
        page.Write(new PagePatch(0, 0, pixels));
        return new Region(page, new Rect(0, 0, side, side));
    }
}
