using chat;
using core;
using dialog;
using localization;
using player;
using time;
using userInterface;

namespace phone;

/// <summary>
/// The open conversation in the <see cref="ChatPanel"/>: its messages, and below them the answers to choose from.
/// </summary>
public sealed class LogContentView : Element
{
    private const float AnswerHeight = 104;
    private const float Gap = 8;

    private readonly UITheme _theme;
    private readonly Column _lines = new() { Width = Length.Fill, Spacing = 12, Padding = new Edges(28, 18, 28, 18) };
    private readonly ScrollArea _scrollArea;
    private readonly Column _answers = new() { Width = 604, Spacing = Gap, Margin = new Edges(24, 0, 24, 14) };
    private ChatConversation? _conversation;

    public LogContentView(UITheme theme)
    {
        _theme = theme;
        _scrollArea = new ScrollArea { Width = Length.Fill, Height = Length.Fill, Children = [_lines] };
        Width = Height = Length.Fill;
        var scrollView = new Element
        {
            Width = Length.Fill,
            Height = Length.Fill,
            Children = [_scrollArea, new EdgeScroller(theme, _scrollArea) { Height = Length.Fill }],
        };
        Children = [new Column { Width = Length.Fill, Height = Length.Fill, Children = [scrollView, _answers] }];
    }

    /// <summary>Whether the player can choose an answer.</summary>
    public bool HasAnswers => _answers.Children.Count > 0;

    /// <summary>Opens a conversation at its last message and marks it as read.</summary>
    public void Set(ChatConversation conversation)
    {
        Close();
        _conversation = conversation;
        conversation.Changed += Refresh;
        MarkRead();
        Refresh();
        IsVisible = true;
    }

    /// <summary>Closes the conversation. Messages that have arrived while it was open are marked as read, too.</summary>
    public void Close()
    {
        IsVisible = false;
        if (_conversation is null) return;

        _conversation.Changed -= Refresh;
        MarkRead();
        _conversation = null;
    }

    private void MarkRead()
    {
        _conversation!.MarkRead();
        SystemLocator.NotificationState.ChatActors.Remove(_conversation.Actor);
    }

    private void Refresh()
    {
        var bubbles = new List<Element>();
        int previousDay = 0;
        foreach (ChatLine line in _conversation!.Lines)
        {
            if (line.day != previousDay) bubbles.Add(new Tag(_theme, GetDayLabel(line.Date)) { Anchor = Anchor.Top });
            previousDay = line.day;
            bubbles.Add(new Bubble(_theme, line.text, line.isPlayer));
        }
        _lines.Children = bubbles;
        _answers.Children = [.. _conversation.Answers?.Choices.Select(CreateAnswerButton) ?? []];
        _scrollArea.ScrollToEnd();
    }

    private Choice CreateAnswerButton(DialogChoiceSet.Choice answer, int index) => new(_theme, TranslationTracker.Retranslate(answer.Text))
    {
        Name = answer.Text,
        Width = Length.Fill,
        Height = AnswerHeight,
        Shortcut = Key.D1 + index,
        Clicked = answer.OnPick,
    };

    private static string GetDayLabel(Date day) => day.IsToday() ? PhoneTexts.Today : day.GetDateLabel();

    /// <summary>A message: the villager's at the left, the player's at the right.</summary>
    private sealed class Bubble : Image
    {
        private const float MaxTextWidth = 400;

        private readonly TextBlock _textBlock;

        public Bubble(UITheme theme, string text, bool isPlayer) : base(theme.Picture(isPlayer ? "bubble-own" : "bubble"))
        {
            TextStyle style = theme.Style("small") with { LineHeight = 38 };
            _textBlock = new TextBlock(theme.Stage.TextResources, style) { Text = text, MaxWidth = MaxTextWidth };
            Anchor = isPlayer ? Anchor.TopRight : Anchor.TopLeft;
            Padding = isPlayer ? new Edges(26, 10, 40, 24) : new Edges(40, 10, 26, 24);
            // A short message is smaller than the picture's own size.
            Width = _textBlock.Size.X + Padding.Size.X;
            Height = _textBlock.Size.Y + Padding.Size.Y;
        }

        // Most messages of a long conversation are off the screen.
        protected override void Paint(in DrawContext context)
        {
            if (!context.List.OverlapsClip(context.WindowBounds(new Rect(default, Size)))) return;

            base.Paint(context);
            context.Draw(_textBlock, Padding.TopLeft);
        }
    }
}
