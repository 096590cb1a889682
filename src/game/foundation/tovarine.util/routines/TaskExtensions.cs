namespace tovarine.util;

/// <summary>
/// Adds a step to a task: <c>Then</c> gives the task of the whole. The step runs on the game's own thread, unless its
/// caller does not ask to come back there. When the first task fails, the step is left out and the whole fails likewise.
/// </summary>
public static class TaskExtensions
{
    public static async Task Then(this Task task, Action continuation, bool continueOnCapturedContext = true)
    {
        await task.ConfigureAwait(continueOnCapturedContext);
        continuation();
    }

    public static async Task Then(this Task task, Func<Task> continuation, bool continueOnCapturedContext = true)
    {
        await task.ConfigureAwait(continueOnCapturedContext);
        await continuation().ConfigureAwait(false);
    }

    public static async Task Then<T>(this Task<T> task, Action<T> continuation, bool continueOnCapturedContext = true) =>
        continuation(await task.ConfigureAwait(continueOnCapturedContext));

    public static async Task Then<T>(this Task<T> task, Func<T, Task> continuation, bool continueOnCapturedContext = true) =>
        await continuation(await task.ConfigureAwait(continueOnCapturedContext)).ConfigureAwait(false);

    public static async Task<TNext> Then<T, TNext>(this Task<T> task, Func<T, TNext> continuation, bool continueOnCapturedContext = true) =>
        continuation(await task.ConfigureAwait(continueOnCapturedContext));

    public static async Task<TNext> Then<T, TNext>(
        this Task<T> task, Func<T, Task<TNext>> continuation, bool continueOnCapturedContext = true) =>
        await continuation(await task.ConfigureAwait(continueOnCapturedContext)).ConfigureAwait(false);
}
