using System.Collections;

namespace core;

/// <summary>Loads and unloads scenes beside the persistent one, and fades the screen to black and back.</summary>
public sealed class SceneLoader
{
    /// <summary>Usual duration of a fade.</summary>
    public const float FadeSeconds = 0.2f;

    // Longest wait for pictures. Those that are still missing appear later.
    private const double MaxWaitSeconds = 3;

    private readonly Dictionary<SceneReference, Scene> _loaded = [];
    private readonly ScreenFade _fade = GLOBAL.PersistentScene.Add("Screen Fade").Add(new ScreenFade());

    private static Stage Stage => Stage.Current;

    /// <summary>Whether the screen is black, as during a scene change.</summary>
    public bool IsDark => _fade.Value >= 1;

    /// <summary>Loads a scene and waits for its pictures. Does nothing if it is loaded already.</summary>
    public IEnumerator Load(SceneReference reference, Action<Scene>? onComplete = null)
    {
        if (_loaded.ContainsKey(reference)) yield break;

        LoadWithoutWaiting(reference, onComplete);
        yield return WaitForPictures();
    }

    /// <summary>
    /// Loads a scene without waiting for its pictures, while it isn't visible yet. Does nothing if it is loaded already.
    /// </summary>
    public void LoadWithoutWaiting(SceneReference reference, Action<Scene>? onComplete = null)
    {
        if (_loaded.ContainsKey(reference)) return;

        Scene scene = Build(reference);
        _loaded.Add(reference, scene);
        onComplete?.Invoke(scene);
    }

    /// <summary>Waits until all visible pictures are loaded.</summary>
    public static IEnumerator WaitForPictures()
    {
        double deadline = Stage.Now + MaxWaitSeconds;
        yield return null; // the first frame, drawn behind the fade, requests the pictures
        yield return Wait.Until(() => !Stage.Pictures.IsBusy || Stage.Now > deadline);
    }

    /// <summary>Unloads a scene, and waits for the end of the frame. Does nothing if it isn't loaded.</summary>
    public IEnumerator Unload(SceneReference? reference, Action? onComplete = null)
    {
        if (!Remove(reference)) yield break;

        onComplete?.Invoke();
        yield return Wait.EndOfFrame;
    }

    /// <summary>Unloads a scene at once. False if it wasn't loaded.</summary>
    public bool Remove(SceneReference? reference)
    {
        if (reference is null || !_loaded.Remove(reference, out Scene? scene)) return false;

        scene.Unload();
        return true;
    }

    /// <summary>Darkens the screen to black. A screen that is half dark already takes half the time.</summary>
    /// <param name="seconds">Duration for a clear screen; 0 to darken at once.</param>
    public IEnumerator FadeOut(float seconds = FadeSeconds) => FadeTo(1, seconds);

    /// <summary>Shows the scene again. A screen that is only half dark takes half the time.</summary>
    /// <param name="seconds">Duration for a black screen; 0 to show the scene at once.</param>
    public IEnumerator FadeIn(float seconds = FadeSeconds) => FadeTo(0, seconds);

    private IEnumerator FadeTo(float targetOpacity, float seconds)
    {
        float opacity = _fade.Value;
        while (seconds > 0 && opacity != targetOpacity)
        {
            float step = Stage.DeltaSeconds / seconds;
            opacity += Math.Clamp(targetOpacity - opacity, -step, step);
            _fade.SetValue(opacity);
            yield return null;
        }
        _fade.SetValue(targetOpacity);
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
