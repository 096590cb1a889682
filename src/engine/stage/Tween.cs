namespace engine;

/// <summary>
/// Animates a number from one value to another. Configure it in the frame that starts it, as in <c>stage.Tweens.Run(0, 1,
/// seconds: 0.2f, Fade).With(Ease.Out).Named(this)</c>.
/// </summary>
public sealed class Tween
{
    private readonly float _from;
    private readonly float _to;
    private readonly float _seconds;
    private readonly Action<float> _apply;
    private Func<float, float> _ease = Ease.Linear;
    private Action? _onEnd;
    private float _delay;
    private double _elapsed; // as a float, it would lose precision

    internal Tween(float from, float to, float seconds, Action<float> apply)
    {
        _from = from;
        _to = to;
        _seconds = seconds;
        _apply = apply;
    }

    public object? Id { get; private set; }
    public bool IsDone { get; private set; }

    public Tween With(Func<float, float> ease) { _ease = ease; return this; }
    public Tween After(float delaySeconds) { _delay = delaySeconds; return this; }

    /// <summary>Sets the id with which <see cref="TweenRunner.Stop"/> ends all tweens that have it.</summary>
    public Tween Named(object id) { Id = id; return this; }

    /// <summary>Sets a callback for the end. It isn't called after <see cref="Stop"/>.</summary>
    public Tween Then(Action onEnd) { _onEnd = onEnd; return this; }

    /// <summary>Ends the tween at its current value.</summary>
    public void Stop() => IsDone = true;

    internal void Advance(float seconds)
    {
        _elapsed += seconds;
        if (_elapsed < _delay) return;

        double progress = _seconds > 0 ? Math.Min(1, (_elapsed - _delay) / _seconds) : 1;
        IsDone = progress == 1;
        _apply(_from + (_to - _from) * _ease((float)progress));
        if (progress == 1) _onEnd?.Invoke();
    }
}
