namespace tovarine.util;

/// <summary>Lets a coroutine wait for some seconds, or until <see cref="Skip"/> is called.</summary>
public sealed class SkippableWait(float duration) : IWait
{
    private float _duration = duration;
    private float _elapsed;
    private bool _isActive = true;

    public bool KeepWaiting(float frameSeconds) => _isActive && (_elapsed += frameSeconds) < _duration;

    public void Reset(float duration) => (_duration, _elapsed, _isActive) = (duration, 0, true);
    public void Skip() => _isActive = false;
    public void Resume() => _isActive = true;
}
