using System.Collections;

namespace engine;

/// <summary>
/// Lets a routine yield steps that may fail, and go on when they have: <c>yield return attempt</c>, then look at
/// <see cref="Failure"/>. Without it a failure inside ends the whole routine.
/// </summary>
public sealed class Attempt(IEnumerator steps) : IEnumerator
{
    private bool _hasBegun;

    /// <summary>What went wrong; the log has it already.</summary>
    public Exception? Failure { get; internal set; }

    object IEnumerator.Current => steps;

    bool IEnumerator.MoveNext()
    {
        if (_hasBegun) return false;
        _hasBegun = true;
        return true;
    }

    void IEnumerator.Reset() => throw new NotSupportedException();
}
