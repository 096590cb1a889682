namespace engine;

/// <summary>A condition that a coroutine can yield to wait for.</summary>
public interface IWait
{
    /// <summary>Returns whether the coroutine must go on waiting. Called once per frame, from the frame after the yield.</summary>
    bool KeepWaiting(float frameSeconds);
}

/// <summary>What a coroutine can yield: null (the next frame), one of these, a task, another coroutine or an iterator.</summary>
public static class Wait
{
    public static IWait Seconds(float seconds) => new Timer(seconds);
    public static IWait Until(Func<bool> condition) => new Condition(condition);

    /// <summary>Starts an operation that takes a callback, and waits until the operation calls it.</summary>
    public static IWait For(Action<Action> begin)
    {
        bool isDone = false;
        begin(() => isDone = true);
        return Until(() => isDone);
    }

    /// <summary>Until the end of this frame, after all updates.</summary>
    public static readonly object EndOfFrame = new();

    private sealed class Timer(float seconds) : IWait
    {
        private float _secondsLeft = seconds;

        public bool KeepWaiting(float frameSeconds) => (_secondsLeft -= frameSeconds) > 0;
    }

    private sealed class Condition(Func<bool> condition) : IWait
    {
        public bool KeepWaiting(float frameSeconds) => !condition();
    }
}
