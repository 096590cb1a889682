using core;
using minigame;

namespace quest;

/// <summary>She is to begin a job that is none of those she knows already.</summary>
public sealed class GetOtherJobQuest(ScriptedQuest quest, WorkShop known) : QuestInstance(quest)
{
    protected override void Follow() => SetUp(
        () => GameEvents.WorkStarted += OnWorkStarted,
        () => GameEvents.WorkStarted -= OnWorkStarted);

    private void OnWorkStarted(string work)
    {
        if (known.works.All(job => job.name != work)) Quests.Complete(this);
    }
}
