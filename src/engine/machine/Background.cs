using System.Runtime.CompilerServices;

namespace engine;

/// <summary>
/// Does work for which a frame has no time, such as writing a year of village life as JSON. The work must keep its hands
/// off whatever the game may change meanwhile. Awaited in the game, its answer comes back into the frame.
/// </summary>
public static class Background
{
    public static Task<T> Run<T>(Func<T> work) =>
        SynchronizationContext.Current is FrameThread { IsPatient: true } ? RunNow(work) : Task.Run(work);

    /// <summary>For work that nobody waits for: if it fails, the log tells. Whoever has called it off knows that himself.</summary>
    public static void LogFailure(this Task task, Log log, [CallerArgumentExpression(nameof(task))] string what = "") =>
        task.ContinueWith(failed => log.Exception(failed.Exception!.GetBaseException(), what), CancellationToken.None,
            TaskContinuationOptions.OnlyOnFaulted | TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);

    private static Task<T> RunNow<T>(Func<T> work)
    {
        var task = new Task<T>(work);
        task.RunSynchronously();
        return task;
    }
}
