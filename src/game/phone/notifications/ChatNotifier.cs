using audio;
using chat;
using core;
using userInterface;

namespace phone;

/// <summary>Announces new chat messages by a sound and a notification with the first words.</summary>
internal sealed class ChatNotifier(MenuNotificationState news)
{
    private const int LongestText = 15;
    private const int LettersOfLongText = 14;

    public void Follow(ChatSystem chats) => chats.LineArrived += OnChatLine;

    private void OnChatLine(ChatConversation conversation)
    {
        news.ChatActors.Add(conversation.Actor);
        SystemLocator.UISystem.WhenFree(static () => GLOBAL.SoundLibrary.phoneNotif.PlaySound());
        if (UISystem.Panels.TopType == typeof(ChatPanel)) return;

        string text = conversation.Lines[^1].text;
        if (text.Length > LongestText) text = text[..LettersOfLongText].TrimEnd(' ', '.', ',') + "....";
        SystemLocator.UISystem.Notify(text, conversation.Actor.Data.RenderData.icon);
    }
}
