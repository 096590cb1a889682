namespace engine;

/// <summary>
/// A number that moves smoothly to a new value. The current value is calculated from the time, so no updates are needed.
/// </summary>
internal struct AnimatedValue(float value)
{
    private float _from = value;
    private double _start;
    private float _seconds;

    public float Goal { get; private set; } = value;

    public readonly bool IsMoving(double now) => now < _start + _seconds;

    public void Run(float to, float seconds, double now)
    {
        _from = At(now);
        Goal = to;
        _start = now;
        _seconds = seconds;
    }

    public readonly float At(double now)
    {
        float left = _seconds > 0 ? 1 - Math.Clamp((float)(now - _start) / _seconds, 0, 1) : 0;
        return Goal + (_from - Goal) * left * left;
    }
}
