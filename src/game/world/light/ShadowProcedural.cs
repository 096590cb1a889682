using System.Numerics;
using core;
using time;

namespace environment;

/// <summary>
/// Lets the sun wander over a place. In the morning shadows are long and point to the left, at noon they are short, in the
/// evening they are long again and point to the right.
/// </summary>
public sealed class ShadowProcedural : Component
{
    // Where the tip of a thing of height 1 has its shadow.
    private static readonly Vector2 s_atSunrise = new(-1, -0.4f), s_onTheWay = new(-1, 0.4f), s_atSunset = new(1, -0.4f);
    private static readonly Color s_shade = Color.Hex("#5A3350");
    private const float Strength = 0.26f;

    // Some of them are left when the light has gone from the sky.
    private const float DayMinutes = 12.75f * 60;

    private Sun _sun = null!;

    protected override void OnCreate() => _sun = Object.Add(new Sun());

    protected override void OnEnable()
    {
        GameEvents.TimeChanged += Refresh;
        Refresh();
    }

    protected override void OnDisable() => GameEvents.TimeChanged -= Refresh;

    private void Refresh()
    {
        float day = (Time.Now.TotalMinutes() - Time._6AM.TotalMinutes()) / DayMinutes; // from sunrise, 0, to sunset, 1
        // They fade at both ends, or she would see them jump from the right to the left.
        float strength = Strength * Math.Clamp(24 * day * (1 - day), 0, 1) * SystemLocator.RainState.ShareOf(Weather.Clear);
        _sun.Shade = s_shade.Fade(strength);
        if (strength > 0) _sun.Fall = Vector2.Lerp(Vector2.Lerp(s_atSunrise, s_onTheWay, day), s_atSunset, day);
    }
}
