namespace chat;

/// <summary>All chats of a villager, from the file with his name.</summary>
public sealed class ChatScript(string name)
{
    public string Name => name;
    public List<ChatGraph> Chats { get; } = [];
}
