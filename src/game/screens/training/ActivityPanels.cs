using System.Collections;
using actor;
using core;
using dialog;
using environment;
using online;
using player;
using tovarine.util;
using userInterface;

namespace screens;

/// <summary>
/// Opens the trainings, from the places where they happen and from dialogues with the teachers. It also waits for the end of an
/// advertisement, since the panel may be closed by then. Read <see cref="SkillActivity"/> next.
/// </summary>
public sealed class ActivityPanels : IGameSystem, IActivityPanels
{
    private RoutineInstance? _advertisement;

    public string Alias => "ActivityPanels";

    public IEnumerator Initialize()
    {
        SystemLocator.ActorSystem.TalkStarted += AddTrainingChoices;
        yield break;
    }

    public void NewGame() => Clear();

    /// <summary>Cancels a running advertisement, which must not lead to a training in another game.</summary>
    public void Clear()
    {
        if (_advertisement is { IsComplete: false }) _advertisement.Cancel();
        _advertisement = null;
    }

    public void OpenActivity(ActivityType activity) => UISystem.Panels.Push<SkillActivity>(panel => panel.Set(activity));

    public void OpenTutorial(ActivityType activity, Action onComplete) =>
        UISystem.Panels.Push<SkillActivity>(panel => panel.SetTutorial(activity, onComplete));

    /// <summary>Shows an advertisement, then starts the training. Does nothing if one is running already.</summary>
    internal void StartAdvertisement(Training training)
    {
        if (_advertisement is { IsComplete: false }) return;

        _advertisement = RoutineRunner.Run(WatchAndTrain(training), "Advertisement for a training");
    }

    private static IEnumerator WatchAndTrain(Training training)
    {
        WaitTask<Result> advertisement = RewardedAdRequestEvent.Request();
        yield return advertisement;
        if (advertisement.Result.IsFail)
        {
            ShowMessageRequest.Raise(advertisement.Result.message);
            yield break;
        }
        // The player has earned the training, so it waits until no other flow is running.
        while (!training.Begin(training.Entry.ads)) yield return null;
    }

    private void AddTrainingChoices(IActor villager)
    {
        IEnumerable<PlaceObject> placeObjects = GLOBAL.CurrentScene.layout?.things ?? [];
        foreach (ActivityType activity in placeObjects.Select(static placeObject => placeObject.training).OfType<ActivityType>())
        {
            ActivitySetting.Entry entry = GLOBAL.ActivitySetting[activity];
            if (entry.teacher != villager.Data) continue;

            string name = TrainingTexts.Training.GetText(entry.coin.statType.GetStatLabel());
            villager.RegisterChoiceWhenTalk(new DialogChoiceSet.Choice(name, () => OpenActivity(activity), default));
        }
    }
}
