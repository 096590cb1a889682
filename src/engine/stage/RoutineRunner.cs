using System.Collections;

namespace engine;

/// <summary>Runs all coroutines, once per frame, oldest first.</summary>
internal sealed class RoutineRunner(Log log)
{
    private readonly List<Routine> _routines = [];
    private int _olderThanThisFrame;

    /// <summary>Coroutines started after this call have had their first step in this frame, and continue in the next.</summary>
    public void BeginFrame() => _olderThanThisFrame = _routines.Count;

    public Routine Run(IEnumerator steps, string name, object? owner)
    {
        var routine = new Routine(steps, name, owner, log);
        _routines.Add(routine);
        routine.Advance(0);
        return routine;
    }

    public void Advance(float frameSeconds)
    {
        for (int i = 0; i < _olderThanThisFrame; i++)
        {
            if (_routines[i] is { IsAtEndOfFrame: false, IsPaused: false } routine) routine.Advance(frameSeconds);
        }
    }

    public void AdvanceEndOfFrame()
    {
        int count = _routines.Count;
        for (int i = 0; i < count; i++)
        {
            if (_routines[i].IsAtEndOfFrame) _routines[i].Advance(0);
        }
        _routines.RemoveAll(static routine => routine.IsDone);
    }

    public void StopAllOf(object owner)
    {
        for (int i = 0; i < _routines.Count; i++)
        {
            if (_routines[i].Owner == owner) _routines[i].Stop();
        }
    }
}
