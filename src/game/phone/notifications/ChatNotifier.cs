using audio;
using chat;
using core;
using userInterface;

namespace phone;

/// <summary>
/// Announces new chat messages by a sound and, unless the chat app is open, by a notification with the first words.
/// </summary>
internal sealed class ChatNotifier(MenuNotificationState notifications, ChatSystem chats)
{
    // Longer texts are cut before this letter, which leaves room for the dots.
    private const int MaxTextLength = 15;

    public void Subscribe() => chats.LineArrived += OnChatLine;

    private void OnChatLine(ChatConversation conversation)
    {
        notifications.ChatActors.Add(conversation.Actor);
        SystemLocator.UISystem.RunWhenFree(static () => GLOBAL.SoundLibrary.phoneNotif.PlaySound());
        if (UISystem.Panels.TopType == typeof(ChatPanel)) return;

        string text = conversation.Lines[^1].text;
        if (text.Length > MaxTextLength) text = text[..(MaxTextLength - 1)].TrimEnd(' ', '.', ',') + "....";
        SystemLocator.UISystem.Notify(text, conversation.Actor.Data.RenderData.icon);
    }
}
