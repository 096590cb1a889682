using System.Collections;

namespace tovarine.util;

/// <summary>A routine that the <see cref="RoutineRunner"/> plays. It carries no other one after it, so it is safe to keep.</summary>
public sealed class RoutineInstance : Component
{
    private Routine? _routine;

    /// <summary>It has run to its end, has failed or was cancelled.</summary>
    public bool IsComplete => _routine is { IsDone: true };

    /// <summary>Stops it where it stands, with all that it waits for inside.</summary>
    public void Cancel() => Object.DestroyNow();

    internal void Play(IEnumerator routine) => _routine = Run(AndLeave(routine), Object.Name);

    private IEnumerator AndLeave(IEnumerator routine)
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
