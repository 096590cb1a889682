namespace engine;

/// <summary>Something a routine can yield to wait for.</summary>
public interface IWait
{
    /// <summary>Asked once each frame, from the frame after the yield on.</summary>
    bool KeepWaiting(float frameSeconds);
}

/// <summary>
/// What a routine can yield: null (the next frame), one of these, a task, another routine or its iterator.
/// </summary>
public static class Wait
{
    public static IWait Seconds(float seconds) => new Timer(seconds);
    public static IWait Until(Func<bool> condition) => new Condition(condition);

    /// <summary>Begins something, and waits until that calls back.</summary>
    public static IWait For(Action<Action> begin)
    {
        bool isDone = false;
        begin(() => isDone = true);
        return Until(() => isDone);
    }

    /// <summary>Until the end of this frame, when everything else in it has moved.</summary>
    public static readonly object EndOfFrame = new();

    private sealed class Timer(float seconds) : IWait
    {
        private float _left = seconds;

        public bool KeepWaiting(float frameSeconds) => (_left -= frameSeconds) > 0;
    }

    private sealed class Condition(Func<bool> condition) : IWait
    {
        public bool KeepWaiting(float frameSeconds) => !condition();
    }
}
