namespace flows;

/// <summary>
/// Lock for flows: only one runs at a time. A running flow can lend the lock, so that others run inside it, one after another: a
/// cutscene may skip some hours, and a tutorial may send the player through a door.
/// </summary>
internal sealed class FlowLock
{
    // Flows that have lent the lock, the outermost first.
    private readonly List<Coroutine> _lenders = [];

    /// <summary>The running flow, or else the last one. Null if none has started yet, or none since the lock was lent.</summary>
    public Coroutine? Flow { get; private set; }

    /// <summary>Whether a flow is running, so that no other can start.</summary>
    public bool IsLocked => Flow is { IsDone: false };

    /// <summary>Whether a flow is running, even if it has lent the lock.</summary>
    public bool IsInUse => IsLocked || _lenders.Count > 0;

    public bool TryStart(Func<Coroutine> start)
    {
        if (IsLocked) return false;

        Flow = start();
        return true;
    }

    /// <summary>Lets other flows run inside the current one, until the result is disposed.</summary>
    public IDisposable AllowNested()
    {
        Coroutine lender = Flow is { IsDone: false } ? Flow
            : throw new InvalidOperationException("No flow is running that could lend the lock.");
        _lenders.Add(lender);
        Flow = null;
        return new Loan(this, lender);
    }

    /// <summary>Cancels all flows that have lent the lock.</summary>
    public void StopLenders()
    {
        while (_lenders.Count > 0) _lenders[^1].Stop();
    }

    private sealed class Loan(FlowLock flowLock, Coroutine lender) : IDisposable
    {
        public void Dispose()
        {
            flowLock._lenders.Remove(lender);
            if (!flowLock.IsLocked) flowLock.Flow = lender; // else the inner flow has cancelled it
        }
    }
}
