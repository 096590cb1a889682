using chat;
using core;
using userInterface;

namespace phone;

/// <summary>Chat app: a list of conversations, and the messages of the one that the player opens.</summary>
public sealed class ChatPanel : PhonePage
{
    private readonly VirtualList<ChatConversation, ChatRootSlot> _people;
    private readonly LogContentView _log;
    private readonly EmptyPage _emptyPage;

    public ChatPanel(UITheme theme) : base(theme, PhoneTexts.Chat)
    {
        _people = new VirtualList<ChatConversation, ChatRootSlot>(
            () => new ChatRootSlot(theme, Open), (row, conversation) => row.Set(conversation, isLast: conversation == _people!.Items[^1]))
        {
            Name = "conversations",
            Y = 12,
            Width = Length.Fill,
            Height = 688,
            RowHeight = 132,
        };
        _log = new LogContentView(theme) { IsVisible = false };
        _emptyPage = new EmptyPage(theme, PhoneTexts.NoMessages);
        Content = [_people, new EdgeScroller(theme, _people) { Height = 680 }, _log, _emptyPage];
    }

    /// <summary>Whether a conversation is open that the player can answer.</summary>
    public bool WaitsForAnswer => _log.IsVisible && _log.HasAnswers;

    public override void Show()
    {
        ShowPeople();
        base.Show();
    }

    public override void Hide()
    {
        _log.Close();
        base.Hide();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        SystemLocator.ChatSystem.LineArrived += Refresh;
        SystemLocator.ChatSystem.AnswersChanged += Refresh; // raised after the line's own event
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        SystemLocator.ChatSystem.LineArrived -= Refresh;
        SystemLocator.ChatSystem.AnswersChanged -= Refresh;
    }

    protected override void GoBack()
    {
        if (_log.IsVisible) ShowPeople();
        else base.GoBack();
    }

    private void Open(ChatConversation conversation)
    {
        _people.IsVisible = false;
        SetTitle(conversation.Actor.Name, conversation.Actor.Data.RenderData.icon);
        _log.Set(conversation);
        HasHomeButton = false;
    }

    private void ShowPeople()
    {
        _log.Close();
        SetTitle(PhoneTexts.Chat);
        HasHomeButton = true;
        _people.IsVisible = true;
        _people.Items = [.. SystemLocator.ChatSystem.Conversations.Values.Where(static conversation => conversation.Lines.Count > 0)];
        _emptyPage.IsVisible = _people.Items.Count == 0;
    }

    private void Refresh(ChatConversation conversation)
    {
        if (_people.IsVisible) ShowPeople();
    }
}
