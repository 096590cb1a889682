using quest;

namespace chat;

/// <summary>Why a villager writes about a quest: it begins, it has failed, or it has one day left.</summary>
public enum ChatReason { Start, Fail, LastDay }

/// <summary>Headings of chats about quests: "quest NAME start", "quest NAME fail" or "quest NAME last day".</summary>
internal static class QuestChatHeading
{
    private const string Prefix = "quest ";

    public static string Of(QuestData quest, ChatReason reason) => Prefix + quest.name + SuffixOf(reason);

    /// <summary>Name of the quest in a heading, or null if the chat isn't about a quest.</summary>
    public static string? FindQuestName(string heading)
    {
        if (!heading.StartsWith(Prefix, StringComparison.Ordinal)) return null;

        foreach (ChatReason reason in Enum.GetValues<ChatReason>())
        {
            string suffix = SuffixOf(reason);
            if (heading.EndsWith(suffix, StringComparison.Ordinal)) return heading[Prefix.Length..^suffix.Length];
        }
        return null;
    }

    private static string SuffixOf(ChatReason reason) => reason switch
    {
        ChatReason.Start => " start",
        ChatReason.Fail => " fail",
        ChatReason.LastDay => " last day",
        _ => throw new ArgumentOutOfRangeException(nameof(reason), reason, null),
    };
}
