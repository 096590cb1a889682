using chat;
using core;
using userInterface;

namespace phone;

/// <summary>An entry in the list of conversations: portrait, name and last message.</summary>
public sealed class ChatRootSlot : UIButton
{
    private readonly Image _head = new() { X = 28, Y = 14, Width = 96, Height = 96 };
    private readonly Image _newChat;
    private readonly Image _line;
    private readonly Label _name;
    private readonly Label _lastLine;
    private readonly Image _pen;
    private readonly Badge _count;
    private ChatConversation? _conversation;

    public ChatRootSlot(UITheme theme, Action<ChatConversation> open)
    {
        _newChat = new Image(theme.Picture("row-new")) { X = 12, Y = 4, Width = 628 };
        _line = new Image(theme.Picture("row-line")) { X = 144, Y = 122, Width = 472 };
        _name = new Label("", theme.Text("answer") with { Size = 32 }) { X = 144, Y = 20 };
        TextStyle small = theme.Text("small") with { Size = 28, Color = theme.Color("second") };
        _lastLine = new Label("", small) { Width = Length.Fill, MaxLines = 1 };
        _pen = new Image(theme.Icon("pen")) { Name = "pen", Width = 36, Height = 36 };
        _count = new Badge(theme) { X = -34, Y = 34 };
        Align = Anchor.TopLeft;
        Clicked = () => open(_conversation!);
        var last = new Row { X = 144, Y = 63, Width = 400, Spacing = 8, Children = [_pen, _lastLine] };
        Children = [_newChat, _line, _head, _name, last, _count];
    }

    public void Set(ChatConversation conversation, bool isLast)
    {
        _conversation = conversation;
        bool isNew = SystemLocator.NotificationState.ChatActors.Contains(conversation.Actor);
        Name = conversation.Actor.Data.name;
        _head.Source = new UIPicture(conversation.Actor.Data.RenderData.icon);
        _name.Text = conversation.Actor.Name;
        _lastLine.Text = conversation.Lines[^1].text;
        _pen.IsVisible = conversation.Answers is not null;
        _newChat.IsVisible = isNew;
        _line.IsVisible = !isNew && !isLast;
        _count.Count = isNew ? conversation.UnreadLines : 0;
    }
}
