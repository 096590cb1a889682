namespace flows;

/// <summary>
/// Lock for flows: only one runs at a time. A running flow can allow nested ones, which run inside it one after another: a cutscene
/// may skip some hours, and a tutorial may send the player through a door.
/// </summary>
internal sealed class FlowLock
{
    // Running flows that allow nested ones, the outermost first.
    private readonly List<Coroutine> _outerFlows = [];

    /// <summary>
    /// The last flow on the innermost level, even if it has ended. Null if none has started there yet. Each flow that allows nested
    /// ones opens a new level.
    /// </summary>
    public Coroutine? InnermostFlow { get; private set; }

    /// <summary>Whether no flow can start now, because one is running that allows no nested ones.</summary>
    public bool IsLocked => InnermostFlow is { IsDone: false };

    /// <summary>Whether any flow is running, even one that allows nested ones.</summary>
    public bool IsInUse => IsLocked || _outerFlows.Count > 0;

    /// <summary>Starts a flow, or returns false if the lock is locked.</summary>
    public bool TryStart(Func<Coroutine> start)
    {
        if (IsLocked) return false;

        InnermostFlow = start();
        return true;
    }

    /// <summary>Lets other flows run inside the current one, until the result is disposed.</summary>
    public IDisposable AllowNested()
    {
        Coroutine outerFlow = InnermostFlow is { IsDone: false }
            ? InnermostFlow
            : throw new InvalidOperationException("Nested flows need a running flow.");
        _outerFlows.Add(outerFlow);
        InnermostFlow = null;
        return new NestingScope(this, outerFlow);
    }

    /// <summary>Cancels all flows that allow nested ones, the innermost first.</summary>
    public void StopOuterFlows()
    {
        // A copy of the list, since each flow removes itself when it is stopped: that disposes its nesting scope.
        foreach (Coroutine outerFlow in _outerFlows.AsEnumerable().Reverse().ToArray()) outerFlow.Stop();
    }

    private sealed class NestingScope(FlowLock flowLock, Coroutine outerFlow) : IDisposable
    {
        public void Dispose()
        {
            flowLock._outerFlows.Remove(outerFlow);
            // If a nested flow is still running, it has cancelled the outer one, and keeps the lock.
            if (!flowLock.IsLocked) flowLock.InnermostFlow = outerFlow;
        }
    }
}
