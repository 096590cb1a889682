using System.Collections;

namespace core;

/// <summary>Loads scenes beside the persistent one and takes them away again, and darkens the screen meanwhile. All of it in routines.</summary>
public sealed class SceneLoader
{
    private readonly Dictionary<SceneReference, Scene> _loaded = [];
    private readonly ScreenFade _fade = GLOBAL.PersistentScene.Add("Screen Fade").Add(new ScreenFade());

    /// <summary>Does nothing when it is there already.</summary>
    public IEnumerator Load(SceneReference reference, Action<Scene>? onComplete = null)
    {
        if (_loaded.ContainsKey(reference)) yield break;

        Scene scene = Stage.Current.AddScene(reference.Name);
        Stage.Current.Activate(scene);
        _loaded.Add(reference, scene);
        reference.Build(scene);
        onComplete?.Invoke(scene);
        yield return Wait.EndOfFrame;
    }

    /// <summary>Does nothing when it is not there.</summary>
    public IEnumerator Unload(SceneReference reference, Action? onComplete = null)
    {
        if (!_loaded.Remove(reference, out Scene? scene)) yield break;

        scene.Unload();
        onComplete?.Invoke();
        yield return Wait.EndOfFrame;
    }

    public IEnumerator FadeOut(float seconds)
    {
        if (seconds > 0)
        {
            if (_fade.Value > 0.9f) yield break;
            for (float t = _fade.Value; t < seconds;)
            {
                t += Stage.Current.DeltaSeconds;
                _fade.SetValue(t / seconds);
                yield return null;
            }
        }
        _fade.SetValue(1);
    }

    public IEnumerator FadeIn(float seconds)
    {
        if (seconds > 0)
        {
            if (_fade.Value < 0.1f) yield break;
            for (float t = 0; t < seconds;)
            {
                t += Stage.Current.DeltaSeconds;
                _fade.SetValue(1 - t / seconds);
                yield return null;
            }
        }
        _fade.SetValue(0);
    }
}
