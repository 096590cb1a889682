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
    private const float MinShowSeconds = 1;
    private const float RiseDistance = 24;

    // Distance in world units within which the player character's texts avoid other faces.
    private const float FaceAvoidanceDistance = 3;

    // Distance from the edges of the window, in canvas units.
    private const float Margin = 24;

    private readonly TweenRunner _tweens;
    private readonly FreeSpaceFinder _freeSpace;
    private readonly Sidestep _sidestep = new();
    private readonly Label _label;
    private readonly Queue<FloatingText> _waiting = new();
    private readonly Queue<FloatingText> _deferred = new();
    private string _prompt = "";
    private Func<bool>? _promptCondition;
    private float _riseDistanceLeft;

    public FloatingSpawner(UITheme theme)
    {
        _tweens = theme.Stage.Tweens;
        _freeSpace = new FreeSpaceFinder(theme.Stage);
        _label = new Label("", theme.Style("floating")) { Name = "overHead", Opacity = 0, Wraps = false };
        Order = 1; // above the labels of doors
        Children = [_label];
    }

    /// <summary>Whether a text is visible that the player can't have read yet.</summary>
    public bool IsBusy { get; private set; }

    /// <summary>
    /// False while a cutscene plays. Texts queued before it then wait for its end; those queued during it are shown at once.
    /// </summary>
    public bool ShowsQueuedTexts
    {
        set
        {
            (Queue<FloatingText> from, Queue<FloatingText> to) = value ? (_deferred, _waiting) : (_waiting, _deferred);
            while (from.TryDequeue(out FloatingText floatingText)) to.Enqueue(floatingText);
            if (!value) ShowNextIfIdle(); // ends a text that stayed for slow readers
            else if (_waiting.Count > 0) SystemLocator.UISystem.RunWhenFree(ShowNextIfIdle);
        }
    }

    /// <summary>
    /// Queues a text, which appears with its sound when the texts before it have been read. It is dropped if
    /// <paramref name="isStillRelevant"/> is false by then.
    /// </summary>
    public void Emit(string text, Sound? sound, Func<bool>? isStillRelevant = null)
    {
        var floatingText = new FloatingText(text, sound, isStillRelevant);
        if (text.Length == 0 || _waiting.Contains(floatingText)) return; // repeated attempts queue it only once

        _waiting.Enqueue(floatingText);
        ShowNextIfIdle();
    }

    /// <summary>
    /// Shows a text at once, in place of the current one, and for as long as the condition holds. Queued texts wait until then.
    /// </summary>
    public void Prompt(string text, Func<bool> isValid)
    {
        if (!IsRunning) return;

        bool isAlreadyShown = _promptCondition is not null && _prompt == text; // after a double click
        _prompt = text;
        _promptCondition = isValid;
        IsBusy = true;
        if (isAlreadyShown) return;

        _tweens.Stop(this);
        Rise(text, sound: null);
    }

    /// <summary>Drops all texts when another game begins.</summary>
    public void Clear()
    {
        _waiting.Clear();
        _deferred.Clear();
        HideCurrent();
    }

    protected override void OnUpdate()
    {
        if (_promptCondition?.Invoke() == false) ShowNext();
        if (_riseDistanceLeft > 0) _sidestep.Reset();
        if (_label.Opacity > 0) _label.Shift = new Vector2(0, _riseDistanceLeft) + OffsetIntoView();
    }

    /// <summary>Hides the current text when the character disappears. Queued texts wait for the next <see cref="Emit"/>.</summary>
    protected override void OnDisable()
    {
        base.OnDisable();
        HideCurrent();
    }

    private void HideCurrent()
    {
        _tweens.Stop(this);
        _label.Opacity = 0;
        _promptCondition = null;
        IsBusy = false;
    }

    private void ShowNextIfIdle()
    {
        if (!IsBusy) ShowNext();
    }

    private void ShowNext()
    {
        _tweens.Stop(this);
        _promptCondition = null;
        while (_waiting.TryPeek(out FloatingText next) && next.Condition?.Invoke() == false) _waiting.Dequeue();
        IsBusy = _waiting.TryDequeue(out FloatingText floatingText);
        if (IsBusy) Rise(floatingText.Text, floatingText.Sound);
        else Fade(to: 0);
    }

    private void Rise(string text, Sound? sound)
    {
        _label.Text = TranslationTracker.Retranslate(text);
        _label.Shift += new Vector2(0, RiseDistance - _riseDistanceLeft); // avoids a frame at the old position
        _riseDistanceLeft = RiseDistance;
        sound.PlaySound();
        Fade(to: 1);
        _tweens.Run(RiseDistance, 0, FadeSeconds, distance => _riseDistanceLeft = distance).With(Ease.Out).Named(this).Then(KeepForReading);
    }

    /// <summary>Offset that keeps the text within the window and off everything that it must not cover.</summary>
    private Vector2 OffsetIntoView()
    {
        float scale = PixelsPerUnit / Stage.Canvases.PixelsPerUnit;
        Vector2 size = _label.Size * scale, feet = Stage.Canvases.WorldToCanvas(Object.Position2D);
        var overHead = new Rect(feet - Anchor.Bottom.Point * size, size);

        _freeSpace.Clear();
        if (Object.Parent is { } owner)
        {
            _freeSpace.Avoid(FaceBounds.At(owner.Position2D));
            owner.Get<NearbyPrompts>()?.AvoidBubbles(_freeSpace);
        }
        if (SystemLocator.Get<UISystem>() is { } uiSystem)
        {
            _freeSpace.AvoidHud();
            _freeSpace.Avoid(uiSystem.VisibleNotifications);
            if (uiSystem.CutsceneTaskBanner is { IsUsable: true } task) _freeSpace.Avoid(task);
            DirectionGuidePool.AvoidPin(_freeSpace);
        }
        AvoidOtherFaces();
        return _sidestep.Towards(_freeSpace.GetOffset(overHead, Margin), Stage.DeltaSeconds) / scale;
    }

    /// <summary>Keeps the player character's texts off other faces, and those of other characters off her face.</summary>
    private void AvoidOtherFaces()
    {
        if (GLOBAL.Player is not { } player) return;

        Rect face = FaceBounds.At(player.Position);
        if (Object.Parent == player.SceneObject) SystemLocator.ActorSystem.AvoidFaces(_freeSpace, face.Inset(-FaceAvoidanceDistance));
        else _freeSpace.Avoid(face);
    }

    private void KeepForReading()
    {
        if (_promptCondition is not null) return; // OnUpdate ends it

        int characterCount = IsRunning ? _label.CharacterCount : 0; // an inactive label has no letters
        float seconds = MathF.Max(MinShowSeconds, characterCount * GameNotification.ReadingSecondsPerCharacter);
        StayVisible(seconds).Then(() => Linger(seconds - MinShowSeconds));
    }

    /// <summary>Leaves a long text for slow readers, unless another one is waiting or a cutscene plays.</summary>
    private void Linger(float seconds)
    {
        IsBusy = false;
        if (seconds == 0 || _waiting.Count > 0 || GLOBAL.IsScenePlaying) ShowNext();
        else StayVisible(seconds).Then(ShowNext);
    }

    private void Fade(float to) => _tweens.Run(_label.Opacity, to, FadeSeconds, SetOpacity).Named(this);

    /// <summary>Runs a tween that only waits: the opacity stays 1.</summary>
    private Tween StayVisible(float seconds) => _tweens.Run(1, 1, seconds, SetOpacity).Named(this);
    private void SetOpacity(float opacity) => _label.Opacity = opacity;

    private readonly record struct FloatingText(string Text, Sound? Sound, Func<bool>? Condition);
}
