using System.Runtime.CompilerServices;

namespace engine;

/// <summary>
/// Runs long work on a background thread, such as writing a saved game as JSON. The work must not use data that the game may
/// change meanwhile. After an <c>await</c>, the game's code continues on the game thread.
/// </summary>
public static class BackgroundWork
{
    public static Task<T> Run<T>(Func<T> work) =>
        SynchronizationContext.Current is FrameSynchronizationContext { IsSynchronous: true } ? RunSynchronously(work) : Task.Run(work);

    /// <summary>Logs the exception of a task that isn't awaited. A cancelled task isn't logged.</summary>
    public static void LogFailure(this Task task, Log log, [CallerArgumentExpression(nameof(task))] string taskName = "") =>
        task.ContinueWith(failed => log.Exception(failed.Exception!.GetBaseException(), taskName), CancellationToken.None,
            TaskContinuationOptions.OnlyOnFaulted | TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);

    private static Task<T> RunSynchronously<T>(Func<T> work)
    {
        var task = new Task<T>(work);
        task.RunSynchronously();
        return task;
    }
}
