using actor;
using core;
using environment;
using minigame;
using tovarine.util;

namespace quest;

/// <summary>She is to begin a job that is none of those she knows already.</summary>
public sealed class GetOtherJobQuest(ScriptedQuest quest, WorkShop known, SceneData place) : QuestInstance(quest)
{
    protected override void Follow() => SetUp(
        () => GameEvents.WorkStarted += OnWorkStarted,
        () => GameEvents.WorkStarted -= OnWorkStarted);

    /// <summary>To the work that she has been told of. Any other will do.</summary>
    protected override Loan<DirectionGuideInstance> Lead() => DirectionGuidePool.Set(place, releaseOnArrival: true);

    private void OnWorkStarted(string work)
    {
        if (known.works.All(job => job.name != work)) Quests.Complete(this);
    }
}
