namespace quest;

/// <summary>What the rest of the game asks of whoever gives her quests.</summary>
public interface IQuestSystem
{
    void StartQuest(QuestData quest);
}
