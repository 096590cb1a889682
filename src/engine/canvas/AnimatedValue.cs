namespace engine;

/// <summary>
/// A number that moves to a new value, and slows down on the way. The current value is calculated from the time, so no updates are
/// needed.
/// </summary>
internal struct AnimatedValue(float value)
{
    private float _startValue = value;
    private double _startTime;
    private float _seconds;

    public float Target { get; private set; } = value;

    public readonly bool IsMoving(double now) => now < _startTime + _seconds;

    public void AnimateTo(float target, float seconds, double now)
    {
        _startValue = At(now);
        Target = target;
        _startTime = now;
        _seconds = seconds;
    }

    public readonly float At(double now)
    {
        float remaining = _seconds > 0 ? 1 - Math.Clamp((float)(now - _startTime) / _seconds, 0, 1) : 0;
        return Target + (_startValue - Target) * remaining * remaining;
    }
}
