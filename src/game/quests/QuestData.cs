using core;

namespace quest;

/// <summary>What somebody asks of her, as authors wrote it down. The <see cref="QuestSystem"/> knows whether she has done it.</summary>
public sealed class QuestData
{
    public required string name { get; init; }
    public required int id { get; init; }

    /// <summary>It is asked once in a life. Only such a one is ever done for good.</summary>
    public bool isUnique { get; init; }

    /// <summary>Asks it of her.</summary>
    public void Start()
    {
        if (SystemLocator.Get<IQuestSystem>() is { } quests) quests.StartQuest(this);
        else GameLog.Log($"Nobody keeps quests yet: {name} is not asked");
    }

    public override string ToString() => name;
}
