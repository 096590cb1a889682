using System.Collections.Concurrent;

namespace engine;

/// <summary>
/// Brings the answers of background work back into the frame: what is awaited inside a step goes on at the start
/// of a later one, on the thread that steps.
/// </summary>
internal sealed class FrameThread(bool isPatient) : SynchronizationContext
{
    private readonly ConcurrentQueue<(SendOrPostCallback Work, object? State)> _waiting = new();

    /// <inheritdoc cref="Machine.IsPatient"/>
    public bool IsPatient => isPatient;

    public override void Post(SendOrPostCallback d, object? state) => _waiting.Enqueue((d, state));
    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Makes this the place where awaited work goes on, until the result is disposed.</summary>
    public Visit Enter() => new(this);

    public void RunContinuations(Log log)
    {
        // Only those that wait now: work that posts itself again must not hold up the frame.
        for (int left = _waiting.Count; left > 0 && _waiting.TryDequeue(out var next); left--)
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

    public readonly struct Visit : IDisposable
    {
        private readonly SynchronizationContext? _before;

        public Visit(FrameThread thread)
        {
            _before = Current;
            SetSynchronizationContext(thread);
        }

        public void Dispose() => SetSynchronizationContext(_before);
    }
}
