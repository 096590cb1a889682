using System.Collections;

namespace tovarine.util;

/// <summary>
/// Runs coroutines for classes that aren't components, or that must go on after a scene change. To do something in every frame,
/// use <see cref="UpdateRunner"/>. Coroutines can wait for <see cref="Yields"/>, <see cref="WaitCondition"/> and
/// <see cref="WaitTask{T}"/>.
/// </summary>
public static class RoutineRunner
{
    /// <summary>Starts a coroutine, and runs it up to its first wait. The name is used in the log.</summary>
    public static RoutineInstance Run(IEnumerator routine, string name)
    {
        RoutineInstance instance = Stage.Current.Persistent.Add(name).Add(new RoutineInstance());
        instance.Play(routine);
        return instance;
    }
}
