using core;

namespace chat;

/// <summary>Access to the chat system through <see cref="SystemLocator"/>.</summary>
public static class GlobalChat
{
    extension(SystemLocator)
    {
        public static ChatSystem ChatSystem => SystemLocator.Get<ChatSystem>()!;
    }
}
