using audio;
using chat;
using core;
using userInterface;

namespace phone;

/// <summary>
/// Announces new chat messages by a sound and, unless the chat app is open, by a notification with the first letters.
/// </summary>
internal sealed class ChatNotifier(MenuNotificationState notifications, ChatSystem chats)
{
    // Longest text that is shown whole. Of a longer one, one character less is shown, and four dots.
    private const int MaxWholeLength = 15;

    public void Subscribe() => chats.LineArrived += OnChatLine;

    private void OnChatLine(ChatConversation conversation)
    {
        notifications.ChatActors.Add(conversation.Actor);
        SystemLocator.UISystem.RunWhenFree(static () => GLOBAL.SoundLibrary.phoneNotif.PlaySound());
        if (UISystem.Panels.TopType == typeof(ChatPanel)) return;

        string text = conversation.Lines[^1].text;
        if (text.Length > MaxWholeLength) text = text[..(MaxWholeLength - 1)].TrimEnd(' ', '.', ',') + "....";
        SystemLocator.UISystem.Notify(text, conversation.Actor.Data.RenderData.icon);
    }
}
