using System.Collections;

namespace engine;

/// <summary>Runs all coroutines in each frame, oldest first.</summary>
internal sealed class CoroutineRunner(Log log)
{
    private readonly List<Coroutine> _coroutines = [];
    private int _countAtFrameStart;

    /// <summary>
    /// Coroutines started after this call have had their first step in this frame. They continue in the next one, or at the end of this
    /// one if they wait for that.
    /// </summary>
    public void BeginFrame() => _countAtFrameStart = _coroutines.Count;

    public Coroutine Run(IEnumerator steps, string name, object? owner)
    {
        var coroutine = new Coroutine(steps, name, owner, log);
        _coroutines.Add(coroutine);
        coroutine.Advance(0);
        return coroutine;
    }

    public void Advance(float frameSeconds)
    {
        for (int i = 0; i < _countAtFrameStart; i++)
        {
            if (_coroutines[i] is { WaitsForEndOfFrame: false, IsPaused: false } coroutine) coroutine.Advance(frameSeconds);
        }
    }

    public void AdvanceEndOfFrame()
    {
        int count = _coroutines.Count;
        for (int i = 0; i < count; i++)
        {
            if (_coroutines[i] is { WaitsForEndOfFrame: true, IsPaused: false } coroutine) coroutine.Advance(0);
        }
        _coroutines.RemoveAll(static coroutine => coroutine.IsDone);
    }

    public void StopAllOf(object owner)
    {
        for (int i = 0; i < _coroutines.Count; i++)
        {
            if (_coroutines[i].Owner == owner) _coroutines[i].Stop();
        }
    }
}
