using quest;

namespace dialog;

/// <summary>Headings of the parts that the game itself starts, on certain events.</summary>
internal static class DialogTriggers
{
    /// <summary>Heading of everyday dialogues.</summary>
    public const string Everyday = "talk";

    public const string KnownHeadings = "talk, first talk, wanted gift, unwanted gift, quest NAME start";

    private const string QuestPrefix = "quest ";

    private static readonly Dictionary<string, DialogMark> s_marks = new()
    {
        ["first talk"] = DialogMark.FIRST_TALK,
        ["wanted gift"] = DialogMark.NEED_ITEM,
        ["unwanted gift"] = DialogMark.NO_NEED_ITEM,
        ["quest start"] = DialogMark.QUEST_START,
        ["quest success"] = DialogMark.QUEST_SUCCESS,
        ["quest fail"] = DialogMark.QUEST_FAIL,
        ["quest receive"] = DialogMark.QUEST_RECEIVE,
        ["quest again"] = DialogMark.RETALK_QUEST,
    };

    /// <summary>
    /// Endings of the headings for a particular quest. A longer ending comes before a shorter one that it contains.
    /// </summary>
    private static readonly (string Ending, DialogMark Mark)[] s_questMarks =
    [
        (" start", DialogMark.QUEST_START),
        (" success", DialogMark.QUEST_SUCCESS),
        (" fail", DialogMark.QUEST_FAIL),
        (" receive", DialogMark.QUEST_RECEIVE),
        (" no need", DialogMark.NO_NEED_ITEM),
        (" need", DialogMark.NEED_ITEM),
        (" other gift", DialogMark.RECEIVE_ITEM_NOT_QUEST),
        (" again", DialogMark.RETALK_QUEST),
        ("", DialogMark.NONE),
    ];

    /// <summary>
    /// Whether the game itself starts parts with this heading. To all other parts, only a line of the script can lead.
    /// </summary>
    public static bool Includes(string heading) =>
        s_marks.ContainsKey(heading) || heading.StartsWith(QuestPrefix, StringComparison.Ordinal);

    /// <summary>Registers the first nodes of a part for its event.</summary>
    /// <exception cref="FormatException">The quest doesn't exist.</exception>
    public static void Add(string heading, IReadOnlyList<DialogNode> firstNodes, DialogGraph graph, ContentNames names)
    {
        if (s_marks.TryGetValue(heading, out DialogMark mark))
        {
            graph.Add(mark, firstNodes);
            return;
        }
        (string ending, mark) = s_questMarks.First(entry => heading.EndsWith(entry.Ending, StringComparison.Ordinal));
        graph.Add(names.Get<QuestData>(heading[QuestPrefix.Length..^ending.Length]), mark, firstNodes);
    }
}
