using actor;
using core;
using cutscene;
using dialog;
using environment;
using relation;
using time;

namespace quest;

/// <summary>
/// Makes a bachelor wait at the meeting place on Sundays, and plays the cutscene of the date when the player talks to him.
/// </summary>
internal sealed class Rendezvous(AppointmentQuest quest, IActor? man)
{
    private WaitingVillager? _figure;
    private bool _hasMet;

    private bool IsToday => AppointmentQuestInstance.IsToday && !Romance.PutsOff(quest.cutsceneToPlay);

    /// <summary>
    /// Whether this is the first of his dates in this place. Two quests may use the same one, but the bachelor can appear only
    /// once.
    /// </summary>
    private bool IsNext => Quests.ActiveQuests.Select(static one => one.Data).OfType<AppointmentQuest>()
        .FirstOrDefault(one => one.holderData == quest.holderData && one.scene == quest.scene) == quest;

    private static CutsceneSystem Scenes => SystemLocator.CutsceneSystem;
    private static QuestSystem Quests => SystemLocator.QuestSystem;

    public void Begin()
    {
        GameEvents.AfterDayStarted += SuspendSchedule;
        GameEvents.SceneChanged += Look;
        Scenes.CutsceneStarted += OnCutsceneStarted;
        Scenes.CutsceneEnded += Look;
    }

    public void End()
    {
        GameEvents.AfterDayStarted -= SuspendSchedule;
        GameEvents.SceneChanged -= Look;
        Scenes.CutsceneStarted -= OnCutsceneStarted;
        Scenes.CutsceneEnded -= Look;
        HideFigure();
    }

    /// <summary>
    /// Shows or removes the waiting bachelor. Called on scene changes and after cutscenes, so that he never appears or vanishes
    /// in view.
    /// </summary>
    public void Look()
    {
        if (Scenes.IsPlaying) return;

        HideFigure();
        if (GLOBAL.CurrentScene != quest.scene || !IsToday || !quest.dayTime.IsDayTimeInMask()) return;
        if (man is null || quest.Spot is not { } spot || !IsNext) return;

        SystemLocator.ActorSystem.DisableForToday(man);
        _figure = new WaitingVillager(man, spot, Greet).Begin();
    }

    /// <summary>Suspends the bachelor's daily schedule while he has a date.</summary>
    private void SuspendSchedule()
    {
        if (IsToday && man is not null) SystemLocator.ActorSystem.DisableForToday(man);
    }

    private void HideFigure()
    {
        _figure?.Dispose();
        _figure = null;
    }

    private void Greet()
    {
        if (man?.Data.dialogData is { } talks && talks.HasWords(quest, DialogMark.NONE))
        {
            talks.PlayQuestEvent(man, quest, DialogMark.NONE, () => Meet(isHeard: !talks.muteOnTalk));
        }
        else Meet(isHeard: true);
    }

    /// <summary>Plays the cutscene, or keeps the bachelor waiting if his greeting was interrupted.</summary>
    private void Meet(bool isHeard)
    {
        _hasMet = isHeard;
        if (isHeard) Scenes.DirectPlay(quest.cutsceneToPlay);
        else _figure?.GoOnWaiting();
    }

    /// <summary>Removes the waiting bachelor only when the cutscene covers him.</summary>
    private void OnCutsceneStarted()
    {
        HideFigure();
        if (_hasMet) Quests.CompleteAll(quest);
    }
}
