using System.Collections;
using System.Numerics;
using actor;
using audio;
using core;
using dialog;
using outfit;
using time;
using tovarine.util;
using userInterface;

namespace environment;

/// <summary>
/// A door, or the edge of a street, that leads to another place. She walks into it or taps it, and it lets her through or
/// says why not: a scene wants her elsewhere, she has forgotten her trousers, the place is locked, or it is closed at this hour.
/// Its object has a trigger, and a <see cref="WorldButton"/> that she taps.
/// </summary>
public sealed class SceneGate(SceneData target) : Component
{
    private const float StopDistance = 0.1f;

    private Trigger? _threshold;
    private WorldButton? _button;
    private (string Text, bool AsPlayer)? _cutsceneLock;
    private Action? _onCutsceneEnter;
    private bool _isUnlockedByCutscene;
    private bool _isEntering;
    private bool _awaitsHer;

    public SceneData TargetScene => target;

    /// <summary>In front of it: where she stands when she comes through, and where she walks to when she taps it.</summary>
    public required Vector2 SpawnPosition { get; init; }

    /// <summary>From its threshold to the tip of a pin that means it: over the arrow, unless that hangs over a door.</summary>
    public Vector2 PinPlace { get; init; }

    /// <inheritdoc cref="PlaceDoor.isDirect"/>
    public bool IsDirect { get; init; }

    private static IPlayerActor Player => GLOBAL.Player;

    private bool IsSteeredInto
    {
        get
        {
            Vector2 way = Object.Foot - SpawnPosition;
            return Vector2.Dot(SystemLocator.InputService.MoveDirection, way) > way.Length() / 2;
        }
    }

    /// <summary>What she reads at the door of a place that is closed now; null when it is open.</summary>
    public static string? SignOf(SceneData place)
    {
        if (place.schedule is null || place.schedule.IsOpenNow(out TimeSchedule.Entry hours)) return null;

        return hours.IsDayOff
            ? $"{place.Name} {AppTexts.ClosedToday}"
            : AppTexts.OpeningHours.GetText(place.Name, $"{hours.open}", $"{hours.close}");
    }

    /// <summary>She has tapped it: she walks there and goes in.</summary>
    public void Interact() => Player.WalkTo(SpawnPosition, Enter, stopDistance: StopDistance);

    /// <summary>A scene waits for her to go in here: it goes on by itself then, and she stays where she is.</summary>
    public void UnlockByCutscene(Action onEnter)
    {
        Object.IsActive = true;
        _onCutsceneEnter = onEnter;
        _isUnlockedByCutscene = true;
        _button?.HasSign = true;
    }

    /// <summary>A scene wants her to go elsewhere, and tells her so here: in her own words, or in nobody's.</summary>
    public void LockByCutscene(string text, bool asPlayer)
    {
        Object.IsActive = true;
        _cutsceneLock = (text, asPlayer);
        _button?.HasSign = false;
    }

    /// <summary>No scene wants anything of it any more.</summary>
    public void FreeFromCutscene()
    {
        (_cutsceneLock, _onCutsceneEnter, _isUnlockedByCutscene) = (null, null, false);
        _button?.HasSign = true;
    }

    protected override void OnCreate()
    {
        _threshold = Object.Get<Trigger>();
        _button = Object.Get<WorldButton>();
        if (_threshold is not null) _threshold.Entered += OnWalkedInto;
        if (_button is not null) _button.OnClick += Interact;
    }

    protected override void OnUpdate()
    {
        if (!IsDirect || _threshold is null || !SystemLocator.InputService.Enabled) return;

        // The key that has brought her to this place, or to a door that stays shut, may still be down.
        if (_threshold.Inside.Count == 0) _awaitsHer |= !IsSteeredInto;
        else if (_awaitsHer && IsSteeredInto) Knock();
    }

    protected override void OnDestroy()
    {
        if (_threshold is not null) _threshold.Entered -= OnWalkedInto;
        if (_button is not null) _button.OnClick -= Interact;
    }

    private void OnWalkedInto(Body body)
    {
        if (IsRunning && target.IsOutdoors && !GLOBAL.App.IsBusy) Enter(); // in a scene she has just come through it
    }

    private void Knock()
    {
        _awaitsHer = false;
        Enter();
    }

    private void Enter()
    {
        if (!CanEnter()) return;

        SceneData from = GLOBAL.CurrentScene;
        _isEntering = GLOBAL.App.LoadArea(target);
        if (_isEntering) SoundOfLeaving(from).PlaySound();
    }

    private bool CanEnter()
    {
        if (_isUnlockedByCutscene)
        {
            (Action? goOn, _onCutsceneEnter) = (_onCutsceneEnter, null);
            goOn?.Invoke();
            return false;
        }
        if (_cutsceneLock is { } told)
        {
            Run(Refuse(told.Text, told.AsPlayer ? Herself() : SpeakerInfo.Empty, stepsBack: true));
            return false;
        }
        if (_isEntering) return false;
        if (SystemLocator.CostumeSystem.Loadout.Missing is { } missing)
        {
            Run(SendToWardrobe(missing));
            return false;
        }
        if (SystemLocator.EnvironmentSystem.IsLocked(target))
        {
            Run(Refuse(SystemLocator.EnvironmentSystem.GetLockReason(target), Herself(), stepsBack: true));
            return false;
        }
        if (SignOf(target) is not { } sign) return true;

        GLOBAL.SoundLibrary.locked.PlaySound();
        Run(Refuse(sign, SpeakerInfo.Empty, stepsBack: false));
        return false;
    }

    /// <summary>Nobody lets her go out without trousers.</summary>
    private IEnumerator SendToWardrobe(CostumeType missing)
    {
        (string words, SpeakerInfo speaker) = Undressed.Remark(missing);
        yield return Refuse(words, speaker, stepsBack: true);
        if (!GLOBAL.App.IsInFlow) UISystem.Panels.Push<DressPanel>();
    }

    /// <summary>Says why she can't go in. She stands still until she has read it, or falls asleep on her feet and is taken away.</summary>
    private IEnumerator Refuse(string reason, SpeakerInfo speaker, bool stepsBack)
    {
        _button?.IsEnabled = false;
        Player.Locomotion?.Freeze();
        WaitCondition reading = SystemLocator.DialogSystem.Presenter.Say(reason, speaker);
        try
        {
            yield return reading;
        }
        finally
        {
            _button?.IsEnabled = true;
            Player.Locomotion?.Unfreeze();
        }
        if (stepsBack && !reading.IsYieldBreak) StepBack();
    }

    private void StepBack() => Player.Locomotion?.MoveTo(SpawnPosition, canInterrupted: false);

    private static SpeakerInfo Herself() => SpeakerInfo.OfPlayer(Expression.Normal);

    private Sound SoundOfLeaving(SceneData from) =>
        target.isDoorSoundScene || from.isDoorSoundScene ? GLOBAL.SoundLibrary.doorMove : GLOBAL.SoundLibrary.footStep;
}
