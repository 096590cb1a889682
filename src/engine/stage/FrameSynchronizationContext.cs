using System.Collections.Concurrent;

namespace engine;

/// <summary>
/// Synchronization context of the game thread: after an <c>await</c>, code continues at the start of a later frame, on the thread
/// that calls <see cref="Stage.Step"/>.
/// </summary>
internal sealed class FrameSynchronizationContext(bool isSynchronous) : SynchronizationContext
{
    private readonly ConcurrentQueue<(SendOrPostCallback Work, object? State)> _callbacks = new();

    /// <inheritdoc cref="Platform.IsSynchronous"/>
    public bool IsSynchronous => isSynchronous;

    public override void Post(SendOrPostCallback d, object? state) => _callbacks.Enqueue((d, state));
    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Installs this synchronization context until the result is disposed.</summary>
    public Scope Enter() => new(this);

    public void RunContinuations(Log log)
    {
        // Only the callbacks queued so far: one that queues itself again would keep the frame from ending.
        for (int remaining = _callbacks.Count; remaining > 0 && _callbacks.TryDequeue(out var next); remaining--)
        {
            try
            {
                next.Work(next.State);
            }
            catch (Exception error)
            {
                log.Exception(error, "a finished task");
            }
        }
    }

    public readonly struct Scope : IDisposable
    {
        private readonly SynchronizationContext? _previous;

        public Scope(FrameSynchronizationContext context)
        {
            _previous = Current;
            SetSynchronizationContext(context);
        }

        public void Dispose() => SetSynchronizationContext(_previous);
    }
}
