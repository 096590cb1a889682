namespace tovarine.util;

/// <summary>
/// Lets a coroutine wait until a condition is true. Afterwards, <see cref="IsYieldBreak"/> tells whether to stop instead of going
/// on: a question, for example, can be closed without an answer.
/// </summary>
public class WaitCondition(Func<bool> condition, Func<bool>? breakTest = null) : IWait
{
    public bool IsYieldBreak => breakTest is not null && breakTest();

    public bool KeepWaiting(float frameSeconds) => !condition();

    public static implicit operator WaitCondition(Task task) => new(() => task.IsCompleted);
}

/// <summary>A <see cref="WaitCondition"/> with a result, such as that of a task or the answer to a question.</summary>
public sealed class WaitTask<T>(Func<bool> condition, Func<T> result, Func<bool>? breakTest = null)
    : WaitCondition(condition, breakTest)
{
    /// <summary>The result. If the task has failed, throws its exception.</summary>
    public T Result => result();

    public static implicit operator WaitTask<T>(Task<T> task) => new(() => task.IsCompleted, () => ResultOf(task));

    // Reading the result of a running task would block the frame that the task may need to finish.
    private static T ResultOf(Task<T> task) => task.IsCompleted
        ? task.GetAwaiter().GetResult()
        : throw new InvalidOperationException("The task has not ended yet: yield the wait before asking for its result.");
}

/// <summary>Converts tasks to waits for coroutines.</summary>
public static class TaskWaitExtensions
{
    /// <summary>Lets a coroutine wait until the task has ended, even by a failure.</summary>
    public static WaitTask<T> ToWait<T>(this Task<T> task) => task;

    /// <summary>Like <see cref="ToWait{T}(Task{T})"/>, for a task without a result. Not used by the game.</summary>
    public static WaitCondition ToWait(this Task task) => task;
}
