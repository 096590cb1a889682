using System.Numerics;
using audio;
using core;
using localization;
using userInterface;

namespace actor;

/// <summary>
/// Small good news that rise over her head, one after the other: what she has earned, learnt or eaten. Where that is
/// beyond the edge of the window, or behind a sign on the screen, they keep beside it.
/// </summary>
public sealed class FloatingSpawner : WorldCanvas
{
    private const float FadeSeconds = 0.2f;
    private const float ShortestStay = 1;
    private const float Height = 24;

    // World units from her face to that of somebody over whom her words could rise.
    private const float Near = 3;

    // From the edges of the window.
    private const float Margin = 24;

    private readonly TweenRunner _tweens;
    private readonly Clearing _clearing;
    private readonly Sidestep _aside = new();
    private readonly Label _words;
    private readonly Queue<News> _waiting = new();
    private readonly Queue<News> _putOff = new();
    private float _stillToRise;

    public FloatingSpawner(Kit kit)
    {
        _tweens = kit.Stage.Tweens;
        _clearing = new Clearing(kit.Stage);
        _words = new Label("", kit.Text("floating")) { Name = "overHead", Opacity = 0, Wraps = false };
        Order = 1; // over the signs of doors
        Children = [_words];
    }

    /// <summary>There is something to read, or still to come.</summary>
    public bool IsBusy { get; private set; }

    /// <summary>Not while a scene plays: what she has not read by then waits for its end. What comes in it belongs to it.</summary>
    public bool IsWelcome
    {
        set
        {
            (Queue<News> from, Queue<News> to) = value ? (_putOff, _waiting) : (_waiting, _putOff);
            while (from.TryDequeue(out News news)) to.Enqueue(news);
            if (!value) GoOn(); // what stood there for a slow reader leaves
            else if (_waiting.Count > 0) SystemLocator.UISystem.WhenFree(GoOn);
        }
    }

    /// <summary>Shows it with its sound: now, or when all that came before has been read.</summary>
    /// <param name="text">What she reads.</param>
    /// <param name="sound">Its sound, if it has one.</param>
    /// <param name="isStillNews">Once this no longer holds, she need not read it. Without one it waits as long as it has to.</param>
    public void Emit(string text, Sound? sound, Func<bool>? isStillNews = null)
    {
        var news = new News(text, sound, isStillNews);
        if (text.Length == 0 || _waiting.Contains(news)) return; // however often she tries, she need not read it as often

        _waiting.Enqueue(news);
        GoOn();
    }

    /// <summary>Another life begins: what she has not read yet was not hers.</summary>
    public void Forget()
    {
        _waiting.Clear();
        _putOff.Clear();
        BreakOff();
    }

    protected override void OnUpdate()
    {
        if (_stillToRise > 0) _aside.Forget();
        if (_words.Opacity > 0) _words.Shift = new Vector2(0, _stillToRise) + WayIntoView();
    }

    /// <summary>She has left. What still waits comes with the next news.</summary>
    protected override void OnDisable()
    {
        base.OnDisable();
        BreakOff();
    }

    private void BreakOff()
    {
        _tweens.Stop(this);
        _words.Opacity = 0;
        IsBusy = false;
    }

    private void GoOn()
    {
        if (!IsBusy) ShowNext();
    }

    private void ShowNext()
    {
        _tweens.Stop(this);
        while (_waiting.TryPeek(out News next) && next.IsStillNews?.Invoke() == false) _waiting.Dequeue();
        IsBusy = _waiting.TryDequeue(out News news);
        if (IsBusy) Rise(news.Text, news.Sound);
        else Fade(to: 0);
    }

    private void Rise(string text, Sound? sound)
    {
        _words.Text = Spoken.Anew(text);
        _words.Shift += new Vector2(0, Height - _stillToRise); // now, or it is seen for a moment where the last one was
        _stillToRise = Height;
        sound.PlaySound();
        Fade(to: 1);
        _tweens.Run(Height, 0, FadeSeconds, left => _stillToRise = left).With(Ease.Out).Named(this).Then(Stay);
    }

    /// <summary>How far they have to move from where they belong.</summary>
    private Vector2 WayIntoView()
    {
        float scale = PixelsPerUnit / Stage.Canvases.PixelsPerUnit;
        Vector2 size = _words.Size * scale, foot = Stage.Canvases.PointOver(Object.Foot);
        var overHead = new Rect(foot - Anchor.Bottom.Point * size, size);

        _clearing.Clear();
        if (Object.Parent is { } her)
        {
            _clearing.KeepClearOf(Faces.Over(her.Foot));
            her.Get<ActionKey>()?.KeepClearOfCalls(_clearing);
        }
        if (SystemLocator.Get<UISystem>() is { } screen)
        {
            _clearing.KeepClearOfSigns();
            _clearing.KeepClearOf(screen.News);
            if (screen.Task is { IsUsable: true } task) _clearing.KeepClearOf(task);
            DirectionGuidePool.KeepClearOfPin(_clearing);
        }
        KeepClearOfOthers();
        return _aside.Towards(_clearing.WayFrom(overHead, Margin), Stage.DeltaSeconds) / scale;
    }

    /// <summary>Her own words hide nobody, and those of others not her: she may walk past.</summary>
    private void KeepClearOfOthers()
    {
        if (GLOBAL.Player is not { } she) return;

        Rect face = Faces.Over(she.Position);
        if (Object.Parent == she.SceneObject) SystemLocator.ActorSystem.KeepClearOfFaces(_clearing, face.Inset(-Near));
        else _clearing.KeepClearOf(face);
    }

    private void Stay()
    {
        int letters = IsRunning ? _words.LetterCount : 0; // where nobody sees it, it has none
        float seconds = MathF.Max(ShortestStay, letters * GameNotification.SecondsToReadLetter);
        _tweens.Run(1, 1, seconds, SetOpacity).Named(this).Then(() => Linger(seconds - ShortestStay));
    }

    /// <summary>
    /// Whoever reads slowly has more time for a long one, unless there is something else to read. In a scene there always is.
    /// </summary>
    private void Linger(float seconds)
    {
        IsBusy = false;
        if (seconds == 0 || _waiting.Count > 0 || GLOBAL.IsScenePlaying) ShowNext();
        else _tweens.Run(1, 1, seconds, SetOpacity).Named(this).Then(ShowNext);
    }

    private void Fade(float to) => _tweens.Run(_words.Opacity, to, FadeSeconds, SetOpacity).Named(this);
    private void SetOpacity(float opacity) => _words.Opacity = opacity;

    private readonly record struct News(string Text, Sound? Sound, Func<bool>? IsStillNews);
}
