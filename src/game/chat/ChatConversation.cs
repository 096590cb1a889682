using System.Text.Json.Serialization;
using actor;
using dialog;
using time;

namespace chat;

/// <summary>All that a villager and she have written to each other, and what he still wants to write.</summary>
public sealed class ChatConversation(IActor actor)
{
    private const int MostLines = 60;

    private readonly List<ChatLine> _lines = [];

    /// <summary>Another line stands there, or she can give other answers.</summary>
    public event Action? Changed;

    public IActor Actor => actor;

    /// <summary>The newest comes last.</summary>
    public IReadOnlyList<ChatLine> Lines => _lines;

    /// <summary>Where the chat stands that is going on, if one is.</summary>
    public DialogNode? LastNode => Playing?.LastNode;

    /// <summary>What she can answer now. The chat waits for it.</summary>
    public DialogChoiceSet? Answers { get; private set; }

    /// <summary>How much he has written since she last looked.</summary>
    public int UnreadLines { get; private set; }

    /// <summary>The chat that is going on.</summary>
    internal ChatGraph? Playing { get; set; }

    /// <summary>The chats that have yet to begin.</summary>
    internal List<ChatGraph> Waiting { get; } = [];

    /// <summary>Takes over what a saved game holds.</summary>
    internal void Restore(IEnumerable<ChatLine> lines, int? unread)
    {
        _lines.AddRange(lines.TakeLast(MostLines));
        // Older ones only know what she has answered.
        UnreadLines = unread ?? _lines.Count - 1 - _lines.FindLastIndex(static line => line.isPlayer);
    }

    internal void Add(ChatLine line)
    {
        _lines.Add(line);
        UnreadLines = line.isPlayer ? 0 : UnreadLines + 1;
        if (_lines.Count > MostLines) _lines.RemoveAt(0);
        Changed.Tell(Stage.Current.Log);
    }

    /// <summary>She has seen all that stands there.</summary>
    public void MarkRead() => UnreadLines = 0;

    /// <summary>Lets her answer. Each answer can be given once, and is a line of hers then.</summary>
    internal void Offer(DialogChoiceSet? answers)
    {
        Answers = answers;
        Changed.Tell(Stage.Current.Log);
    }
}

/// <summary>A message, in the language in which it came. Its names stand in every saved game.</summary>
/// <param name="isPlayer">She has written it.</param>
/// <param name="text">What can be read.</param>
/// <param name="day">See <see cref="Date.GetDayOfStory"/>.</param>
public readonly record struct ChatLine(bool isPlayer, [property: JsonRequired] string text, int day)
{
    internal Date Date => Date.FromDayOfStory(day);
}
