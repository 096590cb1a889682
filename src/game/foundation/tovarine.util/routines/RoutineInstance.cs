using System.Collections;

namespace tovarine.util;

/// <summary>
/// A coroutine started by <see cref="RoutineRunner"/>. The object is never reused, so a reference to it can be kept.
/// </summary>
public sealed class RoutineInstance : Component
{
    private Coroutine? _coroutine;

    /// <summary>Whether the coroutine has ended, has failed or was cancelled.</summary>
    public bool IsComplete => _coroutine is { IsDone: true };

    /// <summary>Stops the coroutine, and the nested ones for which it waits.</summary>
    public void Cancel() => Object.DestroyNow();

    internal void Play(IEnumerator routine) => _coroutine = Run(ThenDestroy(routine), Object.Name);

    private IEnumerator ThenDestroy(IEnumerator routine)
    {
        try
        {
            yield return routine;
        }
        finally
        {
            Object.Destroy();
        }
    }
}
