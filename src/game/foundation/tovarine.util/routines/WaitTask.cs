namespace tovarine.util;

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
