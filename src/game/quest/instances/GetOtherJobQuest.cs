using actor;
using core;
using environment;
using minigame;
using tovarine.util;

namespace quest;

/// <summary>Running quest to start a job at any workplace but the known one.</summary>
public sealed class GetOtherJobQuest(ScriptedQuest quest, WorkShop knownWorkplace, SceneData place) : QuestInstance(quest)
{
    protected override void StartTracking() => SetUp(
        () => GameEvents.WorkStarted += OnWorkStarted,
        () => GameEvents.WorkStarted -= OnWorkStarted);

    /// <summary>Leads to the workplace that the quest suggests. Any other new job counts, too.</summary>
    protected override Loan<DirectionGuideInstance> CreateGuide() => DirectionGuidePool.Set(place, releaseOnArrival: true);

    private void OnWorkStarted(string jobName)
    {
        if (knownWorkplace.works.All(job => job.name != jobName)) Quests.Complete(this);
    }
}
