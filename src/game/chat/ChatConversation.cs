using System.Text.Json.Serialization;
using actor;
using dialog;
using time;

namespace chat;

/// <summary>The last messages between the player and a villager, and the chats that he has yet to send.</summary>
public sealed class ChatConversation(IActor actor)
{
    private const int MaxLines = 60;

    private readonly List<ChatLine> _lines = [];

    /// <summary>Raised when a message is added, or the possible answers change.</summary>
    public event Action? Changed;

    public IActor Actor => actor;

    /// <summary>The last messages, the newest at the end. Older ones are deleted.</summary>
    public IReadOnlyList<ChatLine> Lines => _lines;

    /// <summary>See <see cref="ChatGraph.LastNode"/>. Null if no chat is running.</summary>
    public DialogNode? LastNode => RunningChat?.LastNode;

    /// <summary>Answers that the player can choose now, or null. The chat waits for one.</summary>
    public DialogChoiceSet? Answers { get; private set; }

    /// <summary>Number of messages from the villager that the player hasn't seen.</summary>
    public int UnreadLines { get; private set; }

    /// <summary>The running chat, or null.</summary>
    internal ChatGraph? RunningChat { get; set; }

    /// <summary>Chats that haven't started yet.</summary>
    internal List<ChatGraph> QueuedChats { get; } = [];

    public void MarkRead() => UnreadLines = 0;

    /// <summary>Restores the messages of a saved game.</summary>
    internal void Restore(IEnumerable<ChatLine> lines, int? unread)
    {
        _lines.AddRange(lines.TakeLast(MaxLines));
        // Older saves have no such number. Messages after the player's last answer count as unread.
        UnreadLines = unread ?? _lines.Count - 1 - _lines.FindLastIndex(static line => line.isPlayer);
    }

    internal void Add(ChatLine line)
    {
        _lines.Add(line);
        UnreadLines = line.isPlayer ? 0 : UnreadLines + 1;
        if (_lines.Count > MaxLines) _lines.RemoveAt(0);
        Changed.RaiseSafely(Stage.Current.Log);
    }

    /// <summary>Shows answers that the player can choose from. Null removes them.</summary>
    internal void SetAnswers(DialogChoiceSet? answers)
    {
        Answers = answers;
        Changed.RaiseSafely(Stage.Current.Log);
    }
}

/// <summary>A message, in the language in which it was sent. The member names are part of the save format.</summary>
/// <param name="isPlayer">Whether the player wrote the message.</param>
/// <param name="text">The text as the player sees it, with all tags replaced.</param>
/// <param name="day">See <see cref="Date.GetDayOfStory"/>.</param>
public readonly record struct ChatLine(bool isPlayer, [property: JsonRequired] string text, int day)
{
    internal Date Date => Date.FromDayOfStory(day);
}
