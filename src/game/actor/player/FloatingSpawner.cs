using System.Numerics;
using audio;
using core;
using localization;
using userInterface;

namespace actor;

/// <summary>
/// Shows short texts that rise over a character's head one after the other, such as a reward or a learned skill. They stay within
/// the window, and move aside for HUD elements.
/// </summary>
public sealed class FloatingSpawner : WorldCanvas
{
    private const float FadeSeconds = 0.2f;
    private const float ShortestStay = 1;
    private const float Height = 24;

    // Distance in world units within which the player character's texts avoid other faces.
    private const float Near = 3;

    // Distance from the edges of the window.
    private const float Margin = 24;

    private readonly TweenRunner _tweens;
    private readonly FreeSpaceFinder _freeSpace;
    private readonly Sidestep _aside = new();
    private readonly Label _label;
    private readonly Queue<News> _waiting = new();
    private readonly Queue<News> _deferred = new();
    private string _prompt = "";
    private Func<bool>? _isPromptValid;
    private float _riseLeft;

    public FloatingSpawner(UITheme theme)
    {
        _tweens = theme.Stage.Tweens;
        _freeSpace = new FreeSpaceFinder(theme.Stage);
        _label = new Label("", theme.Text("floating")) { Name = "overHead", Opacity = 0, Wraps = false };
        Order = 1; // above the labels of doors
        Children = [_label];
    }

    /// <summary>Whether a text is visible that the player can't have read yet.</summary>
    public bool IsBusy { get; private set; }

    /// <summary>
    /// False while a cutscene plays. Texts queued before it then wait for its end; those queued during it are shown at once.
    /// </summary>
    public bool IsWelcome
    {
        set
        {
            (Queue<News> from, Queue<News> to) = value ? (_deferred, _waiting) : (_waiting, _deferred);
            while (from.TryDequeue(out News news)) to.Enqueue(news);
            if (!value) Continue(); // ends a text that stayed for slow readers
            else if (_waiting.Count > 0) SystemLocator.UISystem.WhenFree(Continue);
        }
    }

    /// <summary>Queues a text, which appears with its sound when the texts before it have been read.</summary>
    /// <param name="text">The text.</param>
    /// <param name="sound">The sound, or null.</param>
    /// <param name="isStillNews">Checked when the text is due, and drops it if false. Null keeps it in any case.</param>
    public void Emit(string text, Sound? sound, Func<bool>? isStillNews = null)
    {
        var news = new News(text, sound, isStillNews);
        if (text.Length == 0 || _waiting.Contains(news)) return; // repeated attempts queue it only once

        _waiting.Enqueue(news);
        Continue();
    }

    /// <summary>
    /// Shows a text at once, in place of the current one, and for as long as the condition holds. Queued texts wait until then.
    /// </summary>
    public void Prompt(string text, Func<bool> isValid)
    {
        if (!IsRunning) return;

        bool isShown = _isPromptValid is not null && _prompt == text;
        (_prompt, _isPromptValid, IsBusy) = (text, isValid, true);
        if (isShown) return; // after a double click

        _tweens.Stop(this);
        Rise(text, sound: null);
    }

    /// <summary>Drops all texts when another game begins.</summary>
    public void Clear()
    {
        _waiting.Clear();
        _deferred.Clear();
        BreakOff();
    }

    protected override void OnUpdate()
    {
        if (_isPromptValid?.Invoke() == false) ShowNext();
        if (_riseLeft > 0) _aside.Reset();
        if (_label.Opacity > 0) _label.Shift = new Vector2(0, _riseLeft) + WayIntoView();
    }

    /// <summary>Hides the current text when the character disappears. Queued texts follow with the next one.</summary>
    protected override void OnDisable()
    {
        base.OnDisable();
        BreakOff();
    }

    private void BreakOff()
    {
        _tweens.Stop(this);
        _label.Opacity = 0;
        _isPromptValid = null;
        IsBusy = false;
    }

    private void Continue()
    {
        if (!IsBusy) ShowNext();
    }

    private void ShowNext()
    {
        _tweens.Stop(this);
        _isPromptValid = null;
        while (_waiting.TryPeek(out News next) && next.IsStillNews?.Invoke() == false) _waiting.Dequeue();
        IsBusy = _waiting.TryDequeue(out News news);
        if (IsBusy) Rise(news.Text, news.Sound);
        else Fade(to: 0);
    }

    private void Rise(string text, Sound? sound)
    {
        _label.Text = TranslationTracker.Retranslate(text);
        _label.Shift += new Vector2(0, Height - _riseLeft); // avoids a frame at the old position
        _riseLeft = Height;
        sound.PlaySound();
        Fade(to: 1);
        _tweens.Run(Height, 0, FadeSeconds, left => _riseLeft = left).With(Ease.Out).Named(this).Then(Stay);
    }

    /// <summary>Offset that keeps the text within the window and off everything that it must not cover.</summary>
    private Vector2 WayIntoView()
    {
        float scale = PixelsPerUnit / Stage.Canvases.PixelsPerUnit;
        Vector2 size = _label.Size * scale, foot = Stage.Canvases.WorldToCanvas(Object.Foot);
        var overHead = new Rect(foot - Anchor.Bottom.Point * size, size);

        _freeSpace.Clear();
        if (Object.Parent is { } her)
        {
            _freeSpace.Avoid(FaceBounds.Over(her.Foot));
            her.Get<ActionKey>()?.KeepClearOfCalls(_freeSpace);
        }
        if (SystemLocator.Get<UISystem>() is { } screen)
        {
            _freeSpace.KeepClearOfSigns();
            _freeSpace.Avoid(screen.News);
            if (screen.Task is { IsUsable: true } task) _freeSpace.Avoid(task);
            DirectionGuidePool.KeepClearOfPin(_freeSpace);
        }
        KeepClearOfOthers();
        return _aside.Towards(_freeSpace.WayFrom(overHead, Margin), Stage.DeltaSeconds) / scale;
    }

    /// <summary>Keeps the player character's texts off other faces, and those of other characters off her face.</summary>
    private void KeepClearOfOthers()
    {
        if (GLOBAL.Player is not { } she) return;

        Rect face = FaceBounds.Over(she.Position);
        if (Object.Parent == she.SceneObject) SystemLocator.ActorSystem.KeepClearOfFaces(_freeSpace, face.Inset(-Near));
        else _freeSpace.Avoid(face);
    }

    private void Stay()
    {
        if (_isPromptValid is not null) return; // OnUpdate ends it

        int letters = IsRunning ? _label.LetterCount : 0; // an inactive label has no letters
        float seconds = MathF.Max(ShortestStay, letters * GameNotification.SecondsToReadLetter);
        _tweens.Run(1, 1, seconds, SetOpacity).Named(this).Then(() => Linger(seconds - ShortestStay));
    }

    /// <summary>Leaves a long text for slow readers, unless another one is waiting or a cutscene plays.</summary>
    private void Linger(float seconds)
    {
        IsBusy = false;
        if (seconds == 0 || _waiting.Count > 0 || GLOBAL.IsScenePlaying) ShowNext();
        else _tweens.Run(1, 1, seconds, SetOpacity).Named(this).Then(ShowNext);
    }

    private void Fade(float to) => _tweens.Run(_label.Opacity, to, FadeSeconds, SetOpacity).Named(this);
    private void SetOpacity(float opacity) => _label.Opacity = opacity;

    private readonly record struct News(string Text, Sound? Sound, Func<bool>? IsStillNews);
}
