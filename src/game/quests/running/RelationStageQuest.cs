namespace quest;

/// <summary>
/// A step of her romance that is still to come. She can do nothing for it that the board could count: a scene brings it to
/// its end with <see cref="QuestData.Complete"/>.
/// </summary>
public sealed class RelationStageQuest(ScriptedQuest quest) : QuestInstance(quest)
{
    public override void GoOn()
    {
        if (quest.doneWhen?.Evaluate() == true) Quests.Complete(this);
    }

    protected override void Follow() { }
}
