using actor;
using core;
using cutscene;
using dialog;
using environment;
using relation;
using time;

namespace quest;

/// <summary>Where he has asked her to come. On Sundays he stands there, and when she walks up to him they have their scene.</summary>
internal sealed class Rendezvous(AppointmentQuest quest, IActor? man)
{
    private WaitingVillager? _figure;
    private bool _hasCome;

    private bool IsToday => AppointmentQuestInstance.IsToday && !Romance.PutsOff(quest.cutsceneToPlay);

    /// <summary>He may have asked for two things at one place, but waits there only once.</summary>
    private bool IsNext => Quests.ActiveQuests.Select(static one => one.Data).OfType<AppointmentQuest>()
        .FirstOrDefault(one => one.holderData == quest.holderData && one.scene == quest.scene) == quest;

    private static CutsceneSystem Scenes => SystemLocator.CutsceneSystem;
    private static QuestSystem Quests => SystemLocator.QuestSystem;

    public void Begin()
    {
        GameEvents.DayStarted += KeepFree;
        GameEvents.SceneChanged += Look;
        Scenes.CutsceneStarted += OnCutsceneStarted;
        Scenes.CutsceneEnded += Look;
    }

    public void End()
    {
        GameEvents.DayStarted -= KeepFree;
        GameEvents.SceneChanged -= Look;
        Scenes.CutsceneStarted -= OnCutsceneStarted;
        Scenes.CutsceneEnded -= Look;
        HideFigure();
    }

    /// <summary>He waits for her only as she comes. Nobody appears or vanishes before her eyes.</summary>
    public void Look()
    {
        if (Scenes.IsPlaying) return;

        HideFigure();
        if (GLOBAL.CurrentScene != quest.scene || !IsToday || !quest.dayTime.IsDayTimeInMask()) return;
        if (man is null || quest.Spot is not { } spot || !IsNext) return;

        SystemLocator.ActorSystem.DisableForToday(man);
        _figure = new WaitingVillager(man, spot, Greet).Begin();
    }

    /// <summary>He has other things in mind than his plan for this day.</summary>
    private void KeepFree()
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

    /// <summary>If she was taken away before he had said it all, he goes on waiting.</summary>
    private void Meet(bool isHeard)
    {
        _hasCome = isHeard;
        if (isHeard) Scenes.DirectPlay(quest.cutsceneToPlay);
        else _figure?.GoOnWaiting();
    }

    /// <summary>He stands there until the scene covers him.</summary>
    private void OnCutsceneStarted()
    {
        HideFigure();
        if (_hasCome) Quests.CompleteAll(quest);
    }
}
