namespace tovarine.util;

/// <summary>Lets a coroutine wait for some seconds, or until <see cref="Skip"/> is called.</summary>
public sealed class SkippableWait(float duration) : IWait
{
    private float _duration = duration; // in seconds
    private float _elapsed;
    private bool _isActive = true;

    public bool KeepWaiting(float frameSeconds)
    {
        if (!_isActive) return false;

        _elapsed += frameSeconds;
        return _elapsed < _duration;
    }

    /// <summary>Starts the wait again, with another duration.</summary>
    public void Reset(float duration)
    {
        _duration = duration;
        _elapsed = 0;
        _isActive = true;
    }

    /// <summary>Ends the wait at once.</summary>
    public void Skip() => _isActive = false;

    /// <summary>
    /// Takes back a <see cref="Skip"/> of the same frame: the coroutine waits for the rest of the time. Not used by the game.
    /// </summary>
    public void Resume() => _isActive = true;
}
