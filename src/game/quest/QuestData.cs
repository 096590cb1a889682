using actor;
using core;
using localization;
using rules;

namespace quest;

/// <summary>
/// Definition of a quest, as authors write it in <c>content/quests</c>. Immutable: the <see cref="QuestSystem"/> knows the state
/// of each quest, and an <see cref="IQuestInstance"/> tracks its progress.
/// </summary>
public abstract class QuestData
{
    public required string name { get; init; }
    public required int id { get; init; }

    /// <summary>Whether the quest is given only once in a game. Only such quests are remembered as completed.</summary>
    public bool isUnique { get; init; }

    /// <summary>The villager who gives the quest, or null if there is none.</summary>
    public NPCData? holderData { get; init; }

    /// <summary>Name of the quest, as the player reads it.</summary>
    public required BilingualText questName { get; init; }

    /// <summary>Text on the quest's note in the quest panel, usually in the words of the villager who gives it.</summary>
    public required BilingualText questDescription { get; init; }

    /// <summary>Applied when the player claims the reward in the quest panel.</summary>
    public IReadOnlyList<Modifier> reward { get; init; } = [];

    /// <summary>Whether the villager who gave the quest has left the village for good.</summary>
    internal bool HasHolderLeft =>
        holderData is not null && ActorSystem.FindActor(holderData) is { } holder && ActorSystem.IsBanned(holder);

    private static ActorSystem ActorSystem => SystemLocator.ActorSystem;

    /// <summary>Offers the quest to the player.</summary>
    public void Start() => SystemLocator.QuestSystem.StartQuest(this);

    /// <summary>Completes an active quest from a cutscene, whatever its progress. Does nothing for a repeatable quest.</summary>
    public virtual void Complete()
    {
        if (isUnique) SystemLocator.QuestSystem.CompleteAll(this);
    }

    /// <summary>Creates the running quest, which <see cref="IQuestInstance.Begin"/> then offers to the player.</summary>
    public abstract IQuestInstance CreateInstance();

    public override string ToString() => name;
}
