namespace tovarine.util;

/// <summary>
/// Lets a routine wait until the condition holds. Then it may ask <see cref="IsYieldBreak"/>, whether to stop instead
/// of going on: a question, for one, can be closed without an answer.
/// </summary>
public class WaitCondition(Func<bool> condition, Func<bool>? breakTest = null) : IWait
{
    public bool IsYieldBreak => breakTest is not null && breakTest();

    public bool KeepWaiting(float frameSeconds) => !condition();

    public static implicit operator WaitCondition(Task task) => new(() => task.IsCompleted);
}

/// <summary>A <see cref="WaitCondition"/> that brings a value: the one of a task, or the answer to a question.</summary>
public sealed class WaitTask<T>(Func<bool> condition, Func<T> result, Func<bool>? breakTest = null)
    : WaitCondition(condition, breakTest)
{
    /// <summary>The value. If the task has failed, its failure comes up here.</summary>
    public T Result => result();

    public static implicit operator WaitTask<T>(Task<T> task) => new(() => task.IsCompleted, () => ResultOf(task));

    // Asked too early, the task would hold up the very frame that it needs to end.
    private static T ResultOf(Task<T> task) => task.IsCompleted
        ? task.GetAwaiter().GetResult()
        : throw new InvalidOperationException("The task has not ended yet: yield the wait before asking for its result.");
}

public static class TaskWaitExtensions
{
    /// <summary>Lets a routine wait until the task has ended, well or not.</summary>
    public static WaitCondition ToWait(this Task task) => task;

    /// <inheritdoc cref="ToWait(Task)"/>
    public static WaitTask<T> ToWait<T>(this Task<T> task) => task;
}
