namespace chat;

/// <summary>All that one person writes to her, as it stands in the file that is called like him.</summary>
public sealed class ChatScript(string name)
{
    public string Name => name;
    public List<ChatGraph> Chats { get; } = [];
}
