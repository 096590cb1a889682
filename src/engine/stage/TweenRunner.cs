namespace engine;

/// <summary>Advances all tweens once per frame.</summary>
public sealed class TweenRunner
{
    private readonly Log _log;
    private readonly List<Tween> _tweens = [];

    internal TweenRunner(Log log) => _log = log;

    /// <summary>
    /// Starts a tween. It calls <paramref name="apply"/> once per frame, the first time when the stage next advances its tweens, or
    /// after the delay that <see cref="Tween.After"/> has set.
    /// </summary>
    public Tween Run(float from, float to, float seconds, Action<float> apply)
    {
        var tween = new Tween(from, to, seconds, apply);
        _tweens.Add(tween);
        return tween;
    }

    /// <summary>Stops all tweens with this id at their current values.</summary>
    public void Stop(object id)
    {
        foreach (Tween tween in _tweens)
        {
            if (Equals(tween.Id, id)) tween.Stop();
        }
    }

    internal void Advance(float seconds)
    {
        int count = _tweens.Count;
        for (int i = 0; i < count; i++)
        {
            Tween tween = _tweens[i];
            if (tween.IsDone) continue;
            try
            {
                tween.Advance(seconds);
            }
            catch (Exception error)
            {
                tween.Stop();
                _log.Exception(error, tween.Id ?? "a tween");
            }
        }
        _tweens.RemoveAll(static tween => tween.IsDone);
    }
}
