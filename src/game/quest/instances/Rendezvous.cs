using actor;
using core;
using cutscene;
using dialog;
using environment;
using relation;
using time;

namespace quest;

/// <summary>
/// Makes a bachelor wait at the meeting place on Sundays. When the player talks to him, plays the cutscene of the date and
/// completes the quest.
/// </summary>
internal sealed class Rendezvous(AppointmentQuest quest, IActor? bachelor)
{
    private WaitingVillager? _waitingVillager;

    // Whether the bachelor has greeted the player character. The next cutscene to start is then the date.
    private bool _hasGreeted;

    /// <summary>Whether the bachelor waits today: dates take place, and his isn't delayed by a break-up.</summary>
    private bool IsWaitingToday => AppointmentQuestInstance.IsToday && !Romance.IsDelayed(quest.cutsceneToPlay);

    /// <summary>
    /// Whether this is the bachelor's first active date in this place. Two quests may use the same place, but he can appear only once.
    /// </summary>
    private bool IsFirstHere => Quests.ActiveQuests.Select(static instance => instance.Data).OfType<AppointmentQuest>()
        .FirstOrDefault(other => other.holderData == quest.holderData && other.scene == quest.scene) == quest;

    private static CutsceneSystem Cutscenes => SystemLocator.CutsceneSystem;
    private static QuestSystem Quests => SystemLocator.QuestSystem;

    public void Begin()
    {
        GameEvents.AfterDayStarted += SuspendSchedule;
        GameEvents.SceneChanged += UpdateBachelor;
        Cutscenes.CutsceneStarted += OnCutsceneStarted;
        Cutscenes.CutsceneEnded += UpdateBachelor;
    }

    public void End()
    {
        GameEvents.AfterDayStarted -= SuspendSchedule;
        GameEvents.SceneChanged -= UpdateBachelor;
        Cutscenes.CutsceneStarted -= OnCutsceneStarted;
        Cutscenes.CutsceneEnded -= UpdateBachelor;
        RemoveBachelor();
    }

    /// <summary>Shows or removes the bachelor. Called on scene changes and after cutscenes, when the player can't see it happen.</summary>
    public void UpdateBachelor()
    {
        if (Cutscenes.IsPlaying) return;

        RemoveBachelor();
        if (GLOBAL.CurrentScene != quest.scene || !IsWaitingToday || !quest.dayTime.IsDayTimeInMask()) return;
        if (bachelor is null || quest.Spot is not { } spot || !IsFirstHere) return;

        SystemLocator.ActorSystem.DisableForToday(bachelor);
        _waitingVillager = new WaitingVillager(bachelor, spot, Greet).Begin();
    }

    /// <summary>Suspends the bachelor's daily schedule while he has a date.</summary>
    private void SuspendSchedule()
    {
        if (IsWaitingToday && bachelor is not null) SystemLocator.ActorSystem.DisableForToday(bachelor);
    }

    private void RemoveBachelor()
    {
        _waitingVillager?.Dispose();
        _waitingVillager = null;
    }

    private void Greet()
    {
        if (bachelor?.Data.dialogData is { } dialog && dialog.HasQuestEvent(quest, DialogMark.NONE))
        {
            dialog.PlayQuestEvent(bachelor, quest, DialogMark.NONE, () => OnGreeted(wasHeard: !dialog.muteOnTalk));
        }
        else OnGreeted(wasHeard: true);
    }

    /// <summary>Plays the cutscene, or keeps the bachelor waiting if his greeting was interrupted.</summary>
    private void OnGreeted(bool wasHeard)
    {
        _hasGreeted = wasHeard;
        if (wasHeard) Cutscenes.DirectPlay(quest.cutsceneToPlay);
        else _waitingVillager?.ResumeWaiting();
    }

    /// <summary>
    /// Removes the waiting bachelor, whom the cutscene covers by now. Completes the quest if the cutscene is the date.
    /// </summary>
    private void OnCutsceneStarted()
    {
        RemoveBachelor();
        if (_hasGreeted) Quests.CompleteAll(quest);
    }
}
