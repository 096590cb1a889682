using System.Collections;

namespace core;

/// <summary>
/// Loads scenes beside the persistent one and takes them away again, and darkens the
/// screen meanwhile. All of it in routines.
/// </summary>
public sealed class SceneLoader
{
    // Whatever still has no pixels then will come while she looks.
    private const double LongestWaitSeconds = 3;

    private readonly Dictionary<SceneReference, Scene> _loaded = [];
    private readonly ScreenFade _fade = GLOBAL.PersistentScene.Add("Screen Fade").Add(new ScreenFade());

    private static Stage Stage => Stage.Current;

    /// <summary>Nothing can be seen: she is on her way somewhere.</summary>
    public bool IsDark => _fade.Value >= 1;

    /// <summary>Ends when all that is seen of the scene is there. Does nothing when it has been loaded already.</summary>
    public IEnumerator Load(SceneReference reference, Action<Scene>? onComplete = null)
    {
        if (_loaded.ContainsKey(reference)) yield break;

        Place(reference, onComplete);
        yield return Settle();
    }

    /// <summary>
    /// Puts up a scene that nobody is to see yet: the camera may still have to come. Does nothing when it stands already.
    /// </summary>
    public void Place(SceneReference reference, Action<Scene>? onComplete = null)
    {
        if (_loaded.ContainsKey(reference)) return;

        Scene scene = Build(reference);
        _loaded.Add(reference, scene);
        onComplete?.Invoke(scene);
    }

    /// <summary>Ends when all that is to be seen now has its pixels.</summary>
    public static IEnumerator Settle()
    {
        double latest = Stage.Now + LongestWaitSeconds;
        yield return null; // drawn once, under the fade, it has asked for its pictures
        yield return Wait.Until(() => !Stage.Pictures.IsBusy || Stage.Now > latest);
    }

    /// <summary>Does nothing when it has not been loaded.</summary>
    public IEnumerator Unload(SceneReference? reference, Action? onComplete = null)
    {
        if (!Remove(reference)) yield break;

        onComplete?.Invoke();
        yield return Wait.EndOfFrame;
    }

    /// <summary>Takes it away at once. False when it was not there.</summary>
    public bool Remove(SceneReference? reference)
    {
        if (reference is null || !_loaded.Remove(reference, out Scene? scene)) return false;

        scene.Unload();
        return true;
    }

    public IEnumerator FadeOut(float seconds)
    {
        if (seconds > 0 && _fade.Value > 0.9f) yield break;

        for (float t = _fade.Value; t < seconds;)
        {
            t += Stage.DeltaSeconds;
            _fade.SetValue(t / seconds);
            yield return null;
        }
        _fade.SetValue(1);
    }

    public IEnumerator FadeIn(float seconds)
    {
        if (seconds > 0 && _fade.Value < 0.1f) yield break;

        for (float t = 0; t < seconds;)
        {
            t += Stage.DeltaSeconds;
            _fade.SetValue(1 - t / seconds);
            yield return null;
        }
        _fade.SetValue(0);
    }

    private static Scene Build(SceneReference reference)
    {
        Scene scene = Stage.AddScene(reference.Name);
        Stage.Activate(scene);
        try
        {
            reference.Build(scene);
            return scene;
        }
        catch
        {
            scene.Unload();
            throw;
        }
    }
}
