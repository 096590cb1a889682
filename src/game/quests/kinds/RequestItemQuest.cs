using item;
using rules;

namespace quest;

/// <summary>Somebody would like to have something. She brings it to him, one piece after the other.</summary>
public sealed class RequestItemQuest : QuestData
{
    /// <summary>What he would like to have: this, or any of <see cref="itemCollection"/>.</summary>
    public ItemData? target { get; init; }

    /// <inheritdoc cref="target"/>
    public ItemDataCollection? itemCollection { get; init; }
    public int count { get; init; } = 1;

    /// <summary>She gets something for it there and then, and his messages may say what: [questreward].</summary>
    public bool advanceChatDialog { get; init; }

    /// <summary>After so many days he does without, unless he has some of it by then.</summary>
    public int dayCount { get; init; } = 7;

    /// <summary>He can wait for ever.</summary>
    public bool noTime { get; init; }

    /// <summary>He may ask this on a Monday, week after week, as long as it holds. Strangers do not write.</summary>
    public Rule? weekly { get; init; }

    public override IQuestInstance CreateInstance() => new RequestItemQuestInstance(this);
}
