namespace quest;

/// <summary>
/// Running quest that shows the next step of the player's romance in the quest panel. It tracks nothing: a cutscene completes it by
/// <see cref="QuestData.Complete"/>.
/// </summary>
public sealed class RelationStageQuest(ScriptedQuest quest) : QuestInstance(quest)
{
    public override void Resume()
    {
        if (quest.doneWhen?.Evaluate() == true) Quests.Complete(this);
    }

    protected override void StartTracking() { }
}
