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
    private int _runCount = 1;
    private bool _alternates;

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

    /// <summary>Repeats the tween, endlessly by default. With <paramref name="alternate"/>, every second run goes backwards.</summary>
    public Tween Loop(int times = int.MaxValue, bool alternate = false) { _runCount = times; _alternates = alternate; return this; }

    /// <summary>Sets a callback for the end of the last run. It isn't called after <see cref="Stop"/>.</summary>
    public Tween Then(Action onEnd) { _onEnd = onEnd; return this; }

    /// <summary>Ends the tween at its current value.</summary>
    public void Stop() => IsDone = true;

    internal void Advance(float seconds)
    {
        _elapsed += seconds;
        if (_elapsed < _delay) return;

        double runsDone = _seconds > 0 ? (_elapsed - _delay) / _seconds : _runCount;
        bool hasEnded = runsDone >= _runCount;
        int run = hasEnded ? _runCount - 1 : (int)runsDone;
        float progress = hasEnded ? 1 : (float)(runsDone - run);
        if (_alternates && run % 2 == 1) progress = 1 - progress;

        if (hasEnded) IsDone = true;
        _apply(_from + (_to - _from) * _ease(progress));
        if (hasEnded) _onEnd?.Invoke();
    }
}
