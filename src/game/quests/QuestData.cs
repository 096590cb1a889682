using actor;
using core;
using localization;
using rules;

namespace quest;

/// <summary>
/// What somebody asks of her, as authors wrote it down in <c>content/quests</c>. It never changes in play: the
/// <see cref="QuestSystem"/> knows whether she has done it. How she does it is for its <see cref="IQuestInstance"/> to say.
/// </summary>
public abstract class QuestData
{
    public required string name { get; init; }
    public required int id { get; init; }

    /// <summary>It is asked once in a life. Only such a one is ever done for good.</summary>
    public bool isUnique { get; init; }

    /// <summary>Who asks. Some things nobody asks of her, and they happen.</summary>
    public NPCData? holderData { get; init; }

    /// <summary>What stands on her notice board: a name, and a word from whoever asks.</summary>
    public required Wording questName { get; init; }

    /// <inheritdoc cref="questName"/>
    public required Wording questDescription { get; init; }

    /// <summary>What she gets when she fetches it from her notice board.</summary>
    public IReadOnlyList<Modifier> reward { get; init; } = [];

    /// <summary>Whoever asks has left the village for good.</summary>
    internal bool HasHolderLeft => holderData is not null && People.FindActor(holderData) is { } holder && People.IsBanned(holder);

    private static ActorSystem People => SystemLocator.ActorSystem;

    /// <summary>Asks it of her.</summary>
    public void Start() => SystemLocator.QuestSystem.StartQuest(this);

    /// <summary>The story has brought it to its end, whatever she has done for it. Only what is asked once ends like this.</summary>
    public virtual void Complete()
    {
        if (isUnique) SystemLocator.QuestSystem.CompleteAll(this);
    }

    /// <summary>She is about to be asked: see <see cref="IQuestInstance.Begin"/>.</summary>
    public abstract IQuestInstance CreateInstance();

    public override string ToString() => name;
}
