using actor;
using core;

namespace quest;

/// <summary>
/// Something that somebody has asked of her in this game. It follows what she does by itself, and tells the
/// <see cref="QuestSystem"/> when it has really begun, is done, or has come to nothing.
/// </summary>
public interface IQuestInstance
{
    QuestData Data { get; }

    /// <summary>Who asks, in the running game.</summary>
    IActor? Holder => Data.holderData is { } person ? SystemLocator.ActorSystem.FindActor(person) : null;

    /// <summary>Asks it of her. Some begin at once, some when she has said yes.</summary>
    void Begin();

    /// <summary>
    /// A saved game knows it. If she has yet to say yes, it waits for that again. What she was at goes on with <see cref="GoOn"/>.
    /// </summary>
    void Restore(SavedPart? saved, QuestState state);

    /// <summary>Play goes on after a load: only now does it look at what she does.</summary>
    void GoOn();

    /// <summary>What a save keeps of it: a text of its own, or nothing.</summary>
    string Serialize();

    /// <summary>
    /// Undoes all that it has set up: whom it listens to, who waits for her, what leads her. It may come more than once.
    /// </summary>
    void Release();
}

/// <summary>How far she has come with it.</summary>
public enum QuestState
{
    /// <summary>She has yet to say yes.</summary>
    WaitStart,
    Progress,

    /// <summary>What she gets for it waits on her notice board.</summary>
    Completed,
}
