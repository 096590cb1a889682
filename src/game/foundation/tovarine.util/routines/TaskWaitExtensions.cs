namespace tovarine.util;

public static class TaskWaitExtensions
{
    /// <summary>Lets a routine wait until the task has ended, well or not.</summary>
    public static WaitCondition ToWait(this Task task) => task;

    /// <inheritdoc cref="ToWait(Task)"/>
    public static WaitTask<T> ToWait<T>(this Task<T> task) => task;
}
