using System.Collections;

namespace tovarine.util;

/// <summary>
/// Plays routines for whoever is no component, or must go on when the scene changes. What is done anew in every frame
/// runs on the <see cref="UpdateRunner"/>; what a routine can wait for stands in <see cref="Yields"/>,
/// <see cref="WaitCondition"/> and <see cref="WaitTask{T}"/>.
/// </summary>
public static class RoutineRunner
{
    /// <summary>Plays it up to its first wait, then further every frame. The log calls it by the name given here.</summary>
    public static RoutineInstance Run(IEnumerator routine, string name)
    {
        RoutineInstance instance = Stage.Current.Persistent.Add(name).Add(new RoutineInstance());
        instance.Play(routine);
        return instance;
    }
}
