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
/// Component of a <see cref="PlaceDoor"/> in the scene. The player character goes through by walking into it, or after a tap. If
/// she can't, it shows why: a cutscene needs her elsewhere, clothes are missing, or the other place is locked or closed.
/// The object needs a trigger, and a <see cref="WorldButton"/> for the taps.
/// </summary>
public sealed class SceneGate(SceneData target) : Component
{
    private const float StopDistance = 0.1f;

    private Trigger? _trigger;
    private WorldButton? _button;
    private (string Text, bool AsPlayer)? _cutsceneLock;
    private Action? _onCutsceneEnter;
    private bool _isUnlockedByCutscene;
    private bool _isEntering;
    private bool _isReady;

    public SceneData TargetScene => target;

    /// <summary>
    /// Position in front of the gate, in world units. The player character arrives there, and walks there after a tap.
    /// </summary>
    public required Vector2 SpawnPosition { get; init; }

    /// <summary>
    /// Position of the tip of a guide pin, relative to the threshold, in world units. It is above the arrow, unless that is above
    /// a door.
    /// </summary>
    public Vector2 PinPosition { get; init; }

    /// <inheritdoc cref="PlaceDoor.isDirect"/>
    public bool IsDirect { get; init; }

    private static IPlayerActor Player => GLOBAL.Player;

    private bool IsSteeredInto
    {
        get
        {
            Vector2 toGate = Object.Position2D - SpawnPosition;
            return Vector2.Dot(SystemLocator.InputService.MoveDirection, toGate) > toGate.Length() / 2;
        }
    }

    /// <summary>Text with the opening hours of a closed place, or null if it is open now.</summary>
    public static string? GetClosedText(SceneData place)
    {
        if (place.schedule is null || place.schedule.IsOpenNow(out TimeSchedule.Entry hours)) return null;

        return hours.IsDayOff
            ? $"{place.Name} {AppTexts.ClosedToday}"
            : AppTexts.OpeningHours.GetText(place.Name, $"{hours.open}", $"{hours.close}");
    }

    /// <summary>Makes the player character walk to the gate and enter.</summary>
    public void Interact() => Player.WalkTo(SpawnPosition, Enter, stopDistance: StopDistance);

    /// <summary>
    /// Opens the gate for a cutscene that waits for the player to enter. Entering then calls back and doesn't change the place.
    /// </summary>
    public void UnlockByCutscene(Action onEnter)
    {
        Object.IsActive = true;
        _onCutsceneEnter = onEnter;
        _isUnlockedByCutscene = true;
        _button?.HasSign = true;
    }

    /// <summary>
    /// Closes the gate for a cutscene that needs the player elsewhere. The text is shown at the gate;
    /// <paramref name="asPlayer"/> tells whether the player character says it.
    /// </summary>
    public void LockByCutscene(string text, bool asPlayer)
    {
        Object.IsActive = true;
        _cutsceneLock = (text, asPlayer);
        _button?.HasSign = false;
    }

    /// <summary>Ends the effect of <see cref="UnlockByCutscene"/> and <see cref="LockByCutscene"/>.</summary>
    public void ResetCutsceneLock()
    {
        _cutsceneLock = null;
        _onCutsceneEnter = null;
        _isUnlockedByCutscene = false;
        _button?.HasSign = true;
    }

    protected override void OnCreate()
    {
        _trigger = Object.Get<Trigger>();
        _button = Object.Get<WorldButton>();
        if (_trigger is not null) _trigger.Entered += OnWalkedInto;
        if (_button is not null) _button.OnClick += Interact;
    }

    protected override void OnUpdate()
    {
        if (!IsDirect || _trigger is null || !SystemLocator.InputService.Enabled) return;

        // The key that has led the player character here may still be held. The gate reacts only after she has stopped steering
        // into it, or she would go straight back, or read again why it is closed.
        if (_trigger.Inside.Count == 0) _isReady |= !IsSteeredInto;
        else if (_isReady && IsSteeredInto) EnterBySteering();
    }

    protected override void OnDestroy()
    {
        if (_trigger is not null) _trigger.Entered -= OnWalkedInto;
        if (_button is not null) _button.OnClick -= Interact;
    }

    private void OnWalkedInto(Body body)
    {
        if (IsRunning && target.IsStreet && !GLOBAL.App.BlocksPlayer) Enter(); // cutscenes use gates for arrivals
    }

    private void EnterBySteering()
    {
        _isReady = false;
        Enter();
    }

    private void Enter()
    {
        if (!CanEnter()) return;

        SceneData from = GLOBAL.CurrentScene;
        _isEntering = GLOBAL.App.LoadArea(target);
        if (_isEntering) GetExitSound(from).PlaySound();
    }

    /// <summary>
    /// Whether the place can change now. If not, shows the player why, or calls the cutscene that has waited for her to enter.
    /// Only a change that has already begun needs no explanation.
    /// </summary>
    private bool CanEnter()
    {
        if (_isUnlockedByCutscene)
        {
            Action? onEnter = _onCutsceneEnter;
            _onCutsceneEnter = null; // called only once
            onEnter?.Invoke();
            return false;
        }
        if (_cutsceneLock is { } cutsceneLock)
        {
            Run(ExplainRefusal(cutsceneLock.Text, cutsceneLock.AsPlayer ? PlayerSpeaker() : SpeakerInfo.Empty, stepsBack: true));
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
            Run(ExplainRefusal(SystemLocator.EnvironmentSystem.GetLockReason(target), PlayerSpeaker(), stepsBack: true));
            return false;
        }
        if (GetClosedText(target) is not { } closedText) return true;

        GLOBAL.SoundLibrary.locked.PlaySound();
        Run(ExplainRefusal(closedText, SpeakerInfo.Empty, stepsBack: false));
        return false;
    }

    /// <summary>Says which clothes are missing, then opens the wardrobe.</summary>
    private IEnumerator SendToWardrobe(CostumeType missing)
    {
        (string text, SpeakerInfo speaker) = UndressedWarning.GetWarning(missing);
        yield return ExplainRefusal(text, speaker, stepsBack: true);
        if (!GLOBAL.App.IsInFlow) UISystem.Panels.Push<DressPanel>();
    }

    /// <summary>
    /// Shows why the player can't enter. The player character stands still until the text has been read. It is cancelled if she
    /// falls asleep.
    /// </summary>
    private IEnumerator ExplainRefusal(string reason, SpeakerInfo speaker, bool stepsBack)
    {
        _button?.IsEnabled = false;
        Player.Locomotion?.Freeze();
        WaitCondition reading = SystemLocator.DialogSystem.Presenter.ShowTextAndWait(reason, speaker);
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

    private static SpeakerInfo PlayerSpeaker() => SpeakerInfo.OfPlayer(Expression.Normal);

    private Sound GetExitSound(SceneData from) =>
        target.isDoorSoundScene || from.isDoorSoundScene ? GLOBAL.SoundLibrary.doorMove : GLOBAL.SoundLibrary.footStep;
}
