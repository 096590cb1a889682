using System.Numerics;
using core;
using gameEvent;
using time;

namespace environment;

/// <summary>
/// The shadow of a thing on the ground. In the morning it is long and points to the left, at noon it is short, in the
/// evening it is long again and points to the right.
/// </summary>
public sealed class ShadowProcedural(Vector2[] outline) : Component
{
    // Where the tip of a thing of height 1 has its shadow.
    private static readonly Vector2 AtSunrise = new(-1, -0.4f), OnTheWay = new(-1, 0.6f), AtSunset = new(1, -0.4f);
    private const float Strength = 0.26f;

    // Some shadows are left when the light is gone from the sky.
    private const float DayMinutes = 12.75f * 60;

    private FreeformLight _light = null!;

    /// <summary>What is white in the sun.</summary>
    public static Color Shade { get; } = Color.Hex("#5A3350");

    protected override void OnCreate() => _light = Object.Add(new FreeformLight { Points = outline, IsShadow = true, Falloff = 0.12f });

    protected override void OnEnable()
    {
        GameEvents.TimeChanged += Refresh;
        Refresh();
    }

    protected override void OnDisable() => GameEvents.TimeChanged -= Refresh;

    private void Refresh()
    {
        float day = (Time.Now.TotalMinutes() - Time._6AM.TotalMinutes()) / DayMinutes; // from sunrise, 0, to sunset, 1
        // It fades at both ends, or she would see it jump from the right to the left.
        float strength = Strength * Math.Clamp(24 * day * (1 - day), 0, 1) * SystemLocator.RainState.ShareOf(Weather.Clear);
        _light.Color = Shade with { A = strength };
        if (strength > 0) _light.Slant = Fall(day);
    }

    // What stands up lies down towards the tip.
    private static Matrix3x2 Fall(float day)
    {
        Vector2 tip = Vector2.Lerp(Vector2.Lerp(AtSunrise, OnTheWay, day), AtSunset, day);
        return new Matrix3x2(1, 0, tip.X, tip.Y, 0, 0);
    }
}
