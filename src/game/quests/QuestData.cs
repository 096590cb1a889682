using core;

namespace quest;

/// <summary>Something that somebody asks of her, as authors wrote it down.</summary>
public sealed class QuestData
{
    public required string name { get; init; }
    public required int id { get; init; }

    /// <summary>It is asked once in a life.</summary>
    public bool isUnique { get; init; }

    /// <summary>She has done it. Only one that is asked once is ever done for good.</summary>
    public bool isComplete { get; private set; }

    /// <summary>Asks it of her.</summary>
    public void Start()
    {
        if (SystemLocator.Get<IQuestSystem>() is { } quests) quests.StartQuest(this);
        else GameLog.Log($"Nobody keeps quests yet: {name} is not asked");
    }

    public void SetComplete() => isComplete = isUnique;

    /// <summary>Another life begins, or it is asked anew.</summary>
    public void Reset() => isComplete = false;

    public override string ToString() => name;
}
