using System.Collections;

namespace engine;

/// <summary>
/// Error handling for coroutines, like try/catch: <c>yield return attempt</c> runs the steps, and <see cref="Failure"/> then
/// tells whether they failed. Without it, a failure inside ends the whole coroutine.
/// </summary>
public sealed class TryCoroutine(IEnumerator steps) : IEnumerator
{
    private bool _hasBegun;

    /// <summary>The exception, already logged; null if the steps succeeded. Set by <see cref="Coroutine"/>, which runs the steps.</summary>
    public Exception? Failure { get; internal set; }

    // An iterator with a single item: the steps, which `Coroutine` runs to their end as a nested iterator.
    object IEnumerator.Current => steps;

    bool IEnumerator.MoveNext()
    {
        if (_hasBegun) return false;
        _hasBegun = true;
        return true;
    }

    void IEnumerator.Reset() => throw new NotSupportedException();
}
