using System.Numerics;
using core;
using time;

namespace environment;

/// <summary>
/// Moves the shadows of a place during the day. They are long and point left in the morning, are short at noon, and are long and
/// point right in the evening.
/// </summary>
public sealed class ShadowProcedural : Component
{
    // Position of the shadow's tip for an object of height 1, relative to its foot. Over the day it moves along a quadratic Bézier
    // curve with this control point.
    private static readonly Vector2 s_atSunrise = new(-1, -0.4f), s_controlPoint = Vector2.Zero, s_atSunset = new(1, -0.4f);
    private static readonly Color s_color = Color.Hex("#5A3350");
    private const float Strength = 0.26f;

    // From 6:00 to 18:45, when the last shadows disappear.
    private const float DayMinutes = 12.75f * 60;

    // With this value, shadows reach their full strength half an hour after sunrise, and begin to fade half an hour before sunset.
    private const float FadeSteepness = 24;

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
        float dayProgress = (Time.Now.TotalMinutes() - Time._6AM.TotalMinutes()) / DayMinutes; // 0 at sunrise, 1 at sunset
        // Shadows fade out at both ends of the day, since they would jump from right to left there.
        float fade = Math.Clamp(FadeSteepness * dayProgress * (1 - dayProgress), 0, 1);
        float strength = Strength * fade * SystemLocator.RainState.OpacityIn(Weather.Clear);
        _sun.ShadowColor = s_color.Fade(strength);
        if (strength == 0) return;

        Vector2 fromSunrise = Vector2.Lerp(s_atSunrise, s_controlPoint, dayProgress);
        Vector2 toSunset = Vector2.Lerp(s_controlPoint, s_atSunset, dayProgress);
        _sun.ShadowOffset = Vector2.Lerp(fromSunrise, toSunset, dayProgress);
    }
}
