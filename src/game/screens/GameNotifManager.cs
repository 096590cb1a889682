/*
 * Reacts to arriving chat lines while the component is enabled: it records the sender, plays a
 * sound and, unless the chat panel is on top, shows a shortened text.
 */
using audio;
using chat;
using core;
using userInterface;

namespace screens;

/// <summary>Tells her what comes in while she walks about: her phone rings, and the first words pass by.</summary>
public sealed class GameNotifManager : Component
{
    private const int LongestText = 15;
    private const int LettersOfLongText = 14;

    protected override void OnEnable() => SystemLocator.ChatSystem.LineArrived += OnChatLine;
    protected override void OnDisable() => SystemLocator.ChatSystem.LineArrived -= OnChatLine;

    private static void OnChatLine(ChatConversation conversation)
    {
        SystemLocator.NotificationState.ChatActors.Add(conversation.Actor);
        GLOBAL.SoundLibrary.phoneNotif.PlaySound();
        if (UISystem.Panels.TopType == typeof(ChatPanel)) return;

        string text = conversation.Lines[^1].text;
        // A text of 15 characters stays whole; one of 16 becomes 14 plus four dots.
        if (text.Length > LongestText) text = text[..LettersOfLongText] + "....";
        SystemLocator.UISystem.Mention(text, conversation.Actor.Data.RenderData.icon);
    }
}
