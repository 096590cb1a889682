/*
 * Switches one phone page between a list of conversations and the messages of one of them. Which
 * is shown follows from the visibility of the two views; there is no separate state. Open leads
 * from a row to the messages, and ShowConversations leads back and rebuilds the list, whether on
 * showing the panel, going back or getting news from the ChatSystem.
 */
using chat;
using core;
using userInterface;

namespace phone;

/// <summary>Chat app: a list of conversations, and the messages of the one that the player opens.</summary>
public sealed class ChatPanel : PhonePage
{
    private readonly VirtualList<ChatConversation, ChatRootSlot> _conversations;
    private readonly LogContentView _messageView;
    private readonly EmptyPage _emptyPage;

    public ChatPanel(UITheme theme) : base(theme, PhoneTexts.Chat)
    {
        _conversations = new VirtualList<ChatConversation, ChatRootSlot>(
            () => new ChatRootSlot(theme, Open),
            (row, conversation) => row.Set(conversation, isLast: conversation == _conversations!.Items[^1]))
        {
            Name = "conversations",
            Y = 12,
            Width = Length.Fill,
            Height = 688,
            RowHeight = 132,
        };
        _messageView = new LogContentView(theme) { IsVisible = false };
        _emptyPage = new EmptyPage(theme, PhoneTexts.NoMessages);
        Content = [_conversations, new EdgeScroller(theme, _conversations) { Height = 680 }, _messageView, _emptyPage];
    }

    /// <summary>Whether a conversation is open that the player can answer.</summary>
    public bool WaitsForAnswer => _messageView.IsVisible && _messageView.HasAnswers;

    public override void Show()
    {
        ShowConversations();
        base.Show();
    }

    public override void Hide()
    {
        _messageView.Close();
        base.Hide();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        SystemLocator.ChatSystem.LineArrived += Refresh;
        SystemLocator.ChatSystem.AnswersChanged += Refresh; // shows or hides the pen
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        SystemLocator.ChatSystem.LineArrived -= Refresh;
        SystemLocator.ChatSystem.AnswersChanged -= Refresh;
    }

    protected override void GoBack()
    {
        if (_messageView.IsVisible) ShowConversations();
        else base.GoBack();
    }

    private void Open(ChatConversation conversation)
    {
        // The empty page needs no change here: a row to click means that it is already hidden.
        _conversations.IsVisible = false;
        SetTitle(conversation.Actor.Name, conversation.Actor.Data.RenderData.icon);
        _messageView.Set(conversation);
        HasHomeButton = false;
    }

    private void ShowConversations()
    {
        // Closing comes first because it marks the messages as read; rows filled afterwards then
        // no longer show the conversation as new.
        _messageView.Close();
        SetTitle(PhoneTexts.Chat);
        HasHomeButton = true;
        _conversations.IsVisible = true;
        IEnumerable<ChatConversation> conversations = SystemLocator.ChatSystem.Conversations.Values;
        // ChatRootSlot.Set reads the last line, which would throw for a conversation without
        // lines.
        _conversations.Items = [.. conversations.Where(static conversation => conversation.Lines.Count > 0)];
        _emptyPage.IsVisible = _conversations.Items.Count == 0;
    }

    private void Refresh(ChatConversation conversation)
    {
        // An open conversation updates itself through its Changed event. Calling ShowConversations
        // then would close it while the player is reading.
        if (_conversations.IsVisible) ShowConversations();
    }
}
