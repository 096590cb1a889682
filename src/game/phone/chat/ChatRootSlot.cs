/*
 * Builds the elements of a row once in the constructor and fills them in Set, which rewrites
 * everything that depends on the conversation, so a row can be given another one later. The list
 * in ChatPanel creates the rows and calls Set; a click hands the current conversation to the
 * panel's Open.
 */
using chat;
using core;
using userInterface;

namespace phone;

/// <summary>An entry in the list of conversations: portrait, name and last message.</summary>
public sealed class ChatRootSlot : UIButton
{
    private readonly Image _head = new() { X = 28, Y = 14, Width = 96, Height = 96 };
    private readonly Image _unreadBackground;
    private readonly Image _separator;
    private readonly Label _name;
    private readonly Label _lastLine;
    private readonly Image _answerIcon;
    private readonly Badge _unreadBadge;
    private ChatConversation? _conversation;

    public ChatRootSlot(UITheme theme, Action<ChatConversation> open)
    {
        _unreadBackground = new Image(theme.Picture("row-new")) { X = 12, Y = 4, Width = 628 };
        _separator = new Image(theme.Picture("row-line")) { X = 144, Y = 122, Width = 472 };
        _name = new Label("", theme.Style("answer") with { Size = 32 }) { X = 144, Y = 20 };
        TextStyle small = theme.Style("small") with { Size = 28, Color = theme.Color("second") };
        _lastLine = new Label("", small) { Width = Length.Fill, MaxLines = 1 };
        _answerIcon = new Image(theme.Icon("pen")) { Name = "pen", Width = 36, Height = 36 };
        _unreadBadge = new Badge(theme) { X = -34, Y = 34 };
        Align = Anchor.TopLeft;
        // Reads the field at the time of the click, so the row opens the conversation of the last
        // Set. Before the first Set there is none.
        Clicked = () => open(_conversation!);
        var lastLineRow = new Row { X = 144, Y = 63, Width = 400, Spacing = 8, Children = [_answerIcon, _lastLine] };
        Children = [_unreadBackground, _separator, _head, _name, lastLineRow, _unreadBadge];
    }

    public void Set(ChatConversation conversation, bool isLast)
    {
        _conversation = conversation;
        // LogContentView removes the actor from this collection on reading, which clears both the
        // background and the badge at the next Set.
        bool isNew = SystemLocator.NotificationState.ChatActors.Contains(conversation.Actor);
        Name = conversation.Actor.Data.name;
        _head.Source = new UIPicture(conversation.Actor.Data.RenderData.icon);
        _name.Text = conversation.Actor.Name;
        _lastLine.Text = conversation.Lines[^1].text;
        _answerIcon.IsVisible = conversation.Answers is not null;
        _unreadBackground.IsVisible = isNew;
        // A new row has its own background and the last row has no neighbour below, so neither
        // gets a line.
        _separator.IsVisible = !isNew && !isLast;
        _unreadBadge.Count = isNew ? conversation.UnreadLines : 0;
    }
}
