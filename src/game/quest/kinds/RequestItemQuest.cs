using item;
using rules;

namespace quest;

/// <summary>A villager asks for items. The player can bring them one by one.</summary>
public sealed class RequestItemQuest : QuestData
{
    /// <summary>The requested item, or null if one is drawn from the <see cref="itemCollection"/>.</summary>
    public ItemData? target { get; init; }

    /// <summary>The items of which one is drawn when the quest is created, or null if there is a <see cref="target"/>.</summary>
    public ItemDataCollection? itemCollection { get; init; }
    public int count { get; init; } = 1;

    /// <summary>
    /// Whether the villager gives an item in return, drawn when the quest is created. His texts name it by the tag [questreward].
    /// </summary>
    public bool advanceChatDialog { get; init; }

    /// <summary>Days until the request expires. It doesn't expire once the player has brought a part of it.</summary>
    public int dayCount { get; init; } = 7;

    /// <summary>Whether the request never expires.</summary>
    public bool noTime { get; init; }

    /// <summary>Condition for making this a weekly request, such as a minimum friendship. Null if it isn't one.</summary>
    public Rule? weekly { get; init; }

    public override IQuestInstance CreateInstance() => new RequestItemQuestInstance(this);
}
