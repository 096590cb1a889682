using System.Collections;

namespace engine;

/// <summary>
/// A coroutine: an iterator that runs over several frames. Each yield says what to wait for (see <see cref="Wait"/>); a yielded
/// iterator runs to its end first. <c>finally</c> blocks run in any case, also after <see cref="Stop"/>.
/// </summary>
public sealed class Coroutine
{
    // The innermost iterator is the last one.
    private readonly List<IEnumerator> _stack = [];
    private readonly Log _log;
    private object? _waitingFor;
    private bool _isStepping;

    internal Coroutine(IEnumerator steps, string name, object? owner, Log log)
    {
        Name = name;
        Owner = owner;
        _log = log;
        _stack.Add(steps);
    }

    public string Name { get; }

    /// <summary>Whether the coroutine has finished, failed or been stopped.</summary>
    public bool IsDone { get; private set; }
    public Exception? Failure { get; private set; }

    internal object? Owner { get; }
    internal bool WaitsForEndOfFrame => !IsDone && ReferenceEquals(_waitingFor, Wait.EndOfFrame);
    internal bool IsPaused => Owner is Component { IsPaused: true };

    /// <summary>
    /// Ends the coroutine where it waits, with all nested iterators. If one of them calls this, it still runs up to its next yield.
    /// </summary>
    public void Stop()
    {
        if (IsDone) return;
        IsDone = true;
        // An iterator can't be disposed while it runs. If it has called this, `Advance` disposes it afterwards.
        if (!_isStepping) Unwind(downTo: 0);
    }

    /// <summary>Name of the iterator method, taken from its compiler-generated type &lt;Method&gt;d__1.</summary>
    internal static string NameOf(IEnumerator steps)
    {
        string type = steps.GetType().Name;
        int end = type.IndexOf('>');
        return end > 1 ? type[1..end] : type;
    }

    internal void Advance(float frameSeconds)
    {
        if (IsDone || _isStepping) return;

        _isStepping = true;
        while (!IsDone && !StepSafely(frameSeconds)) { }
        _isStepping = false;
        if (_stack.Count == 0) IsDone = true;
        if (IsDone) Unwind(downTo: 0);
    }

    public override string ToString() => $"coroutine '{Name}'";

    /// <summary>Like <see cref="StepOnce"/>, but an exception is logged, and ends all steps up to the next TryCoroutine.</summary>
    private bool StepSafely(float frameSeconds)
    {
        try
        {
            return StepOnce(frameSeconds);
        }
        catch (Exception error)
        {
            _log.Exception(error, this);
            return !TryRecover(error);
        }
    }

    /// <summary>
    /// Unwinds to the innermost <see cref="TryCoroutine"/>, which receives the exception. Returns false if there is none, so that the
    /// whole coroutine has failed.
    /// </summary>
    private bool TryRecover(Exception error)
    {
        _waitingFor = null;
        int tryIndex = _stack.FindLastIndex(static steps => steps is TryCoroutine);
        Unwind(downTo: tryIndex + 1);
        if (tryIndex >= 0) ((TryCoroutine)_stack[tryIndex]).Failure = error;
        else Failure = error;
        return tryIndex >= 0;
    }

    /// <summary>Takes one step of the innermost iterator. True when the coroutine now waits or has ended.</summary>
    private bool StepOnce(float frameSeconds)
    {
        if (IsWaiting(frameSeconds) || IsDone) return true; // the condition may stop the coroutine

        _waitingFor = null;
        IEnumerator inner = _stack[^1];
        if (!inner.MoveNext())
        {
            Unwind(downTo: _stack.Count - 1);
            return _stack.Count == 0;
        }
        if (inner.Current is IEnumerator nested)
        {
            _stack.Add(nested);
            return false;
        }
        _waitingFor = inner.Current;
        return true;
    }

    private bool IsWaiting(float frameSeconds) => _waitingFor switch
    {
        null => false,
        IWait wait => wait.KeepWaiting(frameSeconds),
        Task task => !IsCompletedOrThrow(task),
        Coroutine other => !other.IsDone,
        // `CoroutineRunner` resumes it only at the end of the frame.
        _ when WaitsForEndOfFrame => false,
        _ => throw new ArgumentException($"A coroutine cannot wait for '{_waitingFor}'. See {nameof(Wait)}."),
    };

    /// <summary>Whether a task has completed. If it has failed, throws its exception inside the coroutine.</summary>
    private static bool IsCompletedOrThrow(Task task)
    {
        if (!task.IsCompleted) return false;
        task.GetAwaiter().GetResult();
        return true;
    }

    /// <summary>Disposes the innermost iterators, which runs their <c>finally</c> blocks.</summary>
    private void Unwind(int downTo)
    {
        while (_stack.Count > downTo)
        {
            IEnumerator inner = _stack[^1];
            _stack.RemoveAt(_stack.Count - 1);
            try
            {
                (inner as IDisposable)?.Dispose();
            }
            catch (Exception error)
            {
                // Only logged, since the outer iterators must still be disposed.
                _log.Exception(error, this);
            }
        }
    }
}
