using System.Collections;
using System.Numerics;
using online;
using tovarine.util;
using userInterface;

namespace dialog;

/// <summary>The answers to a question in a column between the two speakers, with the time limit.</summary>
public sealed class Answers : Element
{
    /// <summary>Maximum number of answers: as many as there are number keys for one hand.</summary>
    internal const int MaxAnswers = 6;

    // Y position of up to three answers.
    private const float DefaultTop = 320;
    private const float AnswerHeight = 104;

    // Space between two answers. It is small if there are as many as possible.
    private const float Gap = 20, SmallGap = 8;

    // Height of the clock, and its distance from the first answer.
    private const float ClockHeight = 84, ClockDistance = 120;

    // X positions: between the speakers, or at the right while something else is in the middle of the screen.
    private const float CenterX = 610, RightX = 1148;

    // Height of the close button, which is above the right end of the first answer.
    private const float CloseButtonHeight = 92;

    // The column has to fit between the upper edge of the screen and the speakers' names.
    private const float MinY = 12;
    private const float MaxY = 720;

    // Ignores taps at first, since they were meant for the line before.
    private const double IgnoredTapSeconds = 0.3;

    private readonly UITheme _theme;
    private readonly Column _answers;
    private readonly CloseButton _closeButton;
    private readonly Element _clock;
    private readonly Gauge _timeGauge;
    private double _acceptsTapsFrom;
    private DialogChoiceSet? _choices;
    private RoutineInstance? _advertisement;

    public Answers(UITheme theme, Action onCancelled)
    {
        _theme = theme;
        // Samples, whose pictures are drawn in advance: see DialogPanel.Add.
        _answers = new Column { Width = Length.Fill, Children = [new Choice(theme, ""), new Choice(theme, "", isLocked: true)] };
        _timeGauge = new Gauge(theme, "time") { Name = "answerTime", X = 36, Y = 18, Width = 664, AnimationSeconds = 0 };
        _clock = new Element { Children = [_timeGauge, new Image(theme.Icon("clock")) { Width = ClockHeight, Height = ClockHeight }] };
        _closeButton = new CloseButton(theme, onCancelled) { Name = "leave" };
        Width = 700;
        Children = [_clock, _answers, _closeButton];
    }

    /// <summary>Whether the answers are at the right, to leave the middle of the screen free.</summary>
    public bool IsAtRight { get; set; }

    /// <summary>Whether the player can leave now without an answer.</summary>
    public bool CanCancel => IsVisible && AcceptsTaps && _choices is { IsCancelable: true };

    /// <summary>The remaining fraction of the time limit.</summary>
    public float Time { set => _timeGauge.Value = value; }

    private bool AcceptsTaps => Canvas!.Stage.Now >= _acceptsTapsFrom;

    public void Offer(DialogChoiceSet choices)
    {
        _choices = choices;
        _answers.Children = [.. choices.Choices.Take(MaxAnswers).Select(CreateButton)];
        _clock.IsVisible = choices.TimeLimit > 0;
        _closeButton.IsVisible = choices.IsCancelable;
        Time = 1;
        ArrangeAnswers(_answers.Children.Count);
        _answers.PopUpChildren();
        _acceptsTapsFrom = Canvas!.Stage.Now + IgnoredTapSeconds;
        IsVisible = true;
    }

    /// <summary>Bounds of the answers and the gaps between them, in the units of another element.</summary>
    public Rect ColumnBoundsIn(Element other) => _answers.BoundsIn(other);

    /// <summary>Hides the answers.</summary>
    public void Hide()
    {
        IsVisible = false;
        _answers.Clear();
    }

    protected override bool ShowsChildrenAt(Vector2 point) => AcceptsTaps;

    private ChoiceButton CreateButton(DialogChoiceSet.Choice choice, int index) =>
        new(_theme, choice, WatchAdvertisement) { Width = Length.Fill, Height = Length.Fill, Shortcut = Key.D1 + index };

    /// <summary>
    /// Lays out the answers. Three are as high as the faces, and more of them extend the column upwards. If six don't fit below
    /// the clock or the close button, they are a little lower.
    /// </summary>
    private void ArrangeAnswers(int count)
    {
        float minY = MinY;
        if (_clock.IsVisible) minY += ClockHeight + MinY;
        else if (_closeButton.IsVisible) minY += CloseButtonHeight;
        float gap = count == MaxAnswers ? SmallGap : Gap;
        float height = MathF.Min(count * (AnswerHeight + gap) - gap, MaxY - minY);
        X = IsAtRight ? RightX : CenterX;
        _answers.Spacing = gap;
        _answers.Height = height;
        _answers.Y = MathF.Min(IsAtRight ? MaxY : DefaultTop, MaxY - height);
        _clock.Y = MathF.Max(MinY, _answers.Y - ClockDistance);
        _closeButton.Y = _answers.Y - CloseButtonHeight;
    }

    private void WatchAdvertisement(ChoiceButton answer)
    {
        if (_advertisement is { IsComplete: false }) return; // one at a time, for all questions

        _advertisement = RoutineRunner.Run(UnlockByAdvertisement(answer, _choices!), "Advertisement");
    }

    /// <summary>
    /// Shows an advertisement, and then unlocks the answer. Does nothing if the answers have disappeared meanwhile.
    /// </summary>
    private static IEnumerator UnlockByAdvertisement(ChoiceButton answer, DialogChoiceSet choices)
    {
        WaitTask<Result> advertisement = RewardedAdRequestEvent.Request();
        choices.IsOnHold = true;
        yield return advertisement;
        choices.IsOnHold = false;
        if (answer.Canvas is null) yield break;

        if (advertisement.Result.IsFail) ShowMessageRequest.Raise(advertisement.Result.message);
        else answer.Unlock();
    }
}
