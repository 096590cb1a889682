using core;

namespace chat;

/// <summary>What the whole game asks of this folder.</summary>
public static class GlobalChat
{
    extension(SystemLocator)
    {
        public static ChatSystem ChatSystem => SystemLocator.Get<ChatSystem>()!;
    }
}
