using actor;
using core;

namespace quest;

/// <summary>
/// A quest in the current game. It tracks its own progress, and tells the <see cref="QuestSystem"/> when it has started, is
/// completed or has failed.
/// </summary>
public interface IQuestInstance
{
    QuestData Data { get; }

    /// <summary>The villager who gives the quest, or null if there is none.</summary>
    IActor? Holder => Data.holderData is { } holderData ? SystemLocator.ActorSystem.FindActor(holderData) : null;

    /// <summary>Offers the quest to the player. It starts at once, or when the player accepts it.</summary>
    void Begin();

    /// <summary>
    /// Restores the quest from a saved game. An offered quest waits for its answer again; a started one stays idle until
    /// <see cref="Resume"/>.
    /// </summary>
    void Restore(SavedPart? saved, QuestState state);

    /// <summary>Called when gameplay starts after a load: from now on the quest tracks what the player does.</summary>
    void Resume();

    /// <summary>The quest's own data for a saved game, as JSON, or an empty text.</summary>
    string Serialize();

    /// <summary>Removes the quest's event listeners, waiting villager and direction guide. May be called more than once.</summary>
    void Release();
}

/// <summary>Progress of a quest.</summary>
public enum QuestState
{
    /// <summary>Offered, but not accepted yet.</summary>
    WaitStart,
    Progress,

    /// <summary>Completed; the reward can be claimed in the quest panel.</summary>
    Completed,
}
