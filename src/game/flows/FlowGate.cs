namespace flows;

/// <summary>
/// Lets one flow pass at a time. A flow can lend the gate: then others pass within it, one after the other. So a scene may
/// let hours pass, and a lesson may send her through a door.
/// </summary>
internal sealed class FlowGate
{
    // Those that have lent the gate, the outermost first.
    private readonly List<Routine> _lenders = [];

    /// <summary>What passes now, or has passed last.</summary>
    public Routine? Flow { get; private set; }

    /// <summary>Nothing can pass.</summary>
    public bool IsClosed => Flow is { IsDone: false };

    /// <summary>Something is under way, also while it has lent the gate.</summary>
    public bool IsInUse => IsClosed || _lenders.Count > 0;

    public bool TryPass(Func<Routine> begin)
    {
        if (IsClosed) return false;

        Flow = begin();
        return true;
    }

    /// <summary>What passes now lends the gate until the loan is over.</summary>
    public IDisposable Lend()
    {
        Routine lender = Flow is { IsDone: false } ? Flow : throw new InvalidOperationException("Nothing passes that could lend the gate.");
        _lenders.Add(lender);
        Flow = null;
        return new Loan(this, lender);
    }

    /// <summary>Whoever has lent the gate goes no further.</summary>
    public void StopLenders()
    {
        while (_lenders.Count > 0) _lenders[^1].Stop();
    }

    private sealed class Loan(FlowGate gate, Routine lender) : IDisposable
    {
        public void Dispose()
        {
            gate._lenders.Remove(lender);
            if (!gate.IsClosed) gate.Flow = lender; // or it was stopped by what passes now
        }
    }
}
