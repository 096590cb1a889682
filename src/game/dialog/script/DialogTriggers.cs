using quest;

namespace dialog;

/// <summary>Headings of the parts that the game itself starts, on certain events.</summary>
internal static class DialogTriggers
{
    /// <summary>Heading of everyday dialogues.</summary>
    public const string Everyday = "talk";

    public const string KnownHeadings = $"talk, first talk, wanted gift, unwanted gift, {QuestHeadings}";

    private const string QuestHeadings =
        "quest NAME, quest NAME success, quest NAME receive, quest NAME fail, quest NAME again";

    private const string QuestPrefix = "quest ";

    private static readonly Dictionary<string, DialogMark> s_marks = new()
    {
        ["first talk"] = DialogMark.FIRST_TALK,
        ["wanted gift"] = DialogMark.NEED_ITEM,
        ["unwanted gift"] = DialogMark.NO_NEED_ITEM,
    };

    /// <summary>Events of a quest, by the last word of the heading.</summary>
    private static readonly Dictionary<string, DialogMark> s_questMarks = new()
    {
        ["success"] = DialogMark.QUEST_SUCCESS,
        ["receive"] = DialogMark.QUEST_RECEIVE,
        ["fail"] = DialogMark.QUEST_FAIL,
        ["again"] = DialogMark.RETALK_QUEST,
    };

    /// <summary>
    /// Whether the game itself starts parts with this heading on an event. To other parts, only a line of the script can lead, apart
    /// from <see cref="Everyday"/> ones: they need no event, so this is false for them.
    /// </summary>
    public static bool Includes(string heading) =>
        s_marks.ContainsKey(heading) || heading.StartsWith(QuestPrefix, StringComparison.Ordinal);

    /// <summary>Registers the first nodes of a part for its event.</summary>
    /// <exception cref="FormatException">The quest doesn't exist, or its dialogues have no such event.</exception>
    public static void Add(string heading, IReadOnlyList<DialogNode> firstNodes, DialogGraph graph, ContentNames names)
    {
        if (s_marks.TryGetValue(heading, out DialogMark mark)) graph.Add(mark, firstNodes);
        else
        {
            (QuestData quest, mark) = ReadQuestEvent(heading[QuestPrefix.Length..], names);
            graph.Add(quest, mark, firstNodes);
        }
    }

    /// <summary>Parses the name of a quest and its event. Without an event, it is the greeting at a date.</summary>
    private static (QuestData Quest, DialogMark Mark) ReadQuestEvent(string text, ContentNames names)
    {
        int lastSpace = text.LastIndexOf(' ');
        string questName = text[..Math.Max(lastSpace, 0)];
        string eventName = text[(lastSpace + 1)..];
        if (s_questMarks.TryGetValue(eventName, out DialogMark mark)) return (names.Get<QuestData>(questName), mark);

        if (names.Find<QuestData>(text) is null && names.Find<QuestData>(questName) is not null)
        {
            throw new FormatException(
                $"is never said: no dialogue begins at \"{eventName}\" of a quest. Write one of these: {QuestHeadings}");
        }
        return (names.Get<QuestData>(text), DialogMark.NONE);
    }
}
