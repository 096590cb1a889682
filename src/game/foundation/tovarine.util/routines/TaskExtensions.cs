namespace tovarine.util;

/// <summary>
/// Continuations for tasks: <c>Then</c> adds a step, and returns a task for both. The step runs on the main thread, unless
/// <c>continueOnCapturedContext</c> is false. If the first task fails, the step is skipped and the returned task fails, too.
/// Not used by the game.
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
