using quest;

namespace dialog;

/// <summary>The headings of parts that the game itself begins, when there is a reason for them.</summary>
internal static class TalkReasons
{
    /// <summary>Said when she simply talks with somebody.</summary>
    public const string Everyday = "talk";

    public const string Known = "talk, first talk, wanted gift, unwanted gift, quest NAME start";

    private const string OfQuest = "quest ";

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

    /// <summary>How the heading of one particular quest ends. One is the end of another, so the longer comes first.</summary>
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

    /// <summary>False when a heading is its author's own: only other parts can lead to it.</summary>
    public static bool Includes(string heading) => s_marks.ContainsKey(heading) || heading.StartsWith(OfQuest, StringComparison.Ordinal);

    /// <summary>Lets the game begin a part.</summary>
    /// <exception cref="FormatException">There is no such quest.</exception>
    public static void Add(string heading, IReadOnlyList<DialogNode> firsts, DialogGraph talks, ContentNames names)
    {
        if (s_marks.TryGetValue(heading, out DialogMark mark))
        {
            talks.Add(mark, firsts);
            return;
        }
        (string ending, mark) = s_questMarks.First(known => heading.EndsWith(known.Ending, StringComparison.Ordinal));
        talks.Add(names.Get<QuestData>(heading[OfQuest.Length..^ending.Length]), mark, firsts);
    }
}
