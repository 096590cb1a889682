using gameEvent;

namespace quest;

/// <summary>She is to begin a job that is none of those she knows already.</summary>
public sealed class GetOtherJobQuest(ScriptedQuest quest) : QuestInstance(quest)
{
    protected override void Follow() => SetUp(
        () => GameEvents.WorkStarted += OnWorkStarted,
        () => GameEvents.WorkStarted -= OnWorkStarted);

    private void OnWorkStarted(string work)
    {
        if (quest.wartegWorkShop!.works.All(known => known.name != work)) Quests.Complete(this);
    }
}
