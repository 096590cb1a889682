namespace flows;

/// <summary>
/// Lock for flows: only one runs at a time. A running flow can allow nested ones, which run inside it one after another: a cutscene
/// may skip some hours, and a tutorial may send the player through a door.
/// </summary>
internal sealed class FlowLock
{
    // Running flows that allow nested ones, the outermost first.
    private readonly List<Coroutine> _outerFlows = [];

    /// <summary>The running flow, or else the last one. Null if no flow, or no nested flow, has started yet.</summary>
    public Coroutine? Flow { get; private set; }

    /// <summary>Whether a flow is running, so that no other can start.</summary>
    public bool IsLocked => Flow is { IsDone: false };

    /// <summary>Whether a flow is running, even if it allows nested ones.</summary>
    public bool IsInUse => IsLocked || _outerFlows.Count > 0;

    public bool TryStart(Func<Coroutine> start)
    {
        if (IsLocked) return false;

        Flow = start();
        return true;
    }

    /// <summary>Lets other flows run inside the current one, until the result is disposed.</summary>
    public IDisposable AllowNested()
    {
        Coroutine outerFlow = Flow is { IsDone: false }
            ? Flow
            : throw new InvalidOperationException("Nested flows need a running flow.");
        _outerFlows.Add(outerFlow);
        Flow = null;
        return new NestingScope(this, outerFlow);
    }

    /// <summary>Cancels all flows that allow nested ones.</summary>
    public void StopOuterFlows()
    {
        while (_outerFlows.Count > 0) _outerFlows[^1].Stop();
    }

    private sealed class NestingScope(FlowLock flowLock, Coroutine outerFlow) : IDisposable
    {
        public void Dispose()
        {
            flowLock._outerFlows.Remove(outerFlow);
            if (!flowLock.IsLocked) flowLock.Flow = outerFlow; // else the nested flow has cancelled the outer one
        }
    }
}
