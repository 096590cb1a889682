using System.Collections;
using System.Numerics;
using online;
using tovarine.util;
using userInterface;

namespace dialog;

/// <summary>The answers to a question in a column between the two speakers, with the time limit.</summary>
public sealed class Answers : Element
{
    // As many as there are number keys for one hand.
    private const int Most = 6;

    private const float UsualTop = 320;
    private const float AnswerHeight = 104;
    private const float Gap = 20;
    private const float SmallGap = 8;
    private const float ClockHeight = 84;
    private const float ClockWay = 120;

    // X positions: between the speakers, or at the right while something else is in the middle of the screen.
    private const float Middle = 610, Right = 1148;

    // Height of the close button, which is above the right end of the first answer.
    private const float LeaveHeight = 92;

    // The column has to fit between the upper edge of the screen and the speakers' names.
    private const float Highest = 12;
    private const float Lowest = 720;

    // Ignores taps at first, since they were meant for the line before.
    private const double DeafSeconds = 0.3;

    private readonly UITheme _theme;
    private readonly Column _answers;
    private readonly CloseButton _leave;
    private readonly Element _clock;
    private readonly Gauge _time;
    private double _listensFrom;
    private DialogChoiceSet? _offered;
    private RoutineInstance? _watching;

    /// <param name="theme">The UI theme.</param>
    /// <param name="leave">Called when the player leaves without an answer.</param>
    public Answers(UITheme theme, Action leave)
    {
        _theme = theme;
        // Samples, whose pictures are drawn in advance: see DialogPanel.Add.
        _answers = new Column { Width = Length.Fill, Children = [new Choice(theme, ""), new Choice(theme, "", isLocked: true)] };
        _time = new Gauge(theme, "time") { Name = "answerTime", X = 36, Y = 18, Width = 664, RunSeconds = 0 };
        _clock = new Element { Children = [_time, new Image(theme.Icon("clock")) { Width = ClockHeight, Height = ClockHeight }] };
        _leave = new CloseButton(theme, leave) { Name = "leave" };
        Width = 700;
        Children = [_clock, _answers, _leave];
    }

    /// <summary>Whether the answers are at the right, to leave the middle of the screen free.</summary>
    public bool IsAside { get; set; }

    /// <summary>Whether the player can leave now without an answer.</summary>
    public bool CanBeLeft => IsVisible && Listens && _offered is { CanBeLeft: true };

    /// <summary>The remaining fraction of the time limit.</summary>
    public float Time { set => _time.Value = value; }

    private bool Listens => Canvas!.Stage.Now >= _listensFrom;

    public void Offer(DialogChoiceSet choices)
    {
        _offered = choices;
        _answers.Children = [.. choices.Choices.Take(Most).Select(ButtonFor)];
        _clock.IsVisible = choices.TimeLimit > 0;
        _leave.IsVisible = choices.CanBeLeft;
        Time = 1;
        Stand(_answers.Children.Count);
        _answers.PopUpInTurn();
        _listensFrom = Canvas!.Stage.Now + DeafSeconds;
        IsVisible = true;
    }

    /// <summary>Hides the answers.</summary>
    public void Hide()
    {
        IsVisible = false;
        _answers.Clear();
    }

    protected override bool Opens(Vector2 point) => Listens;

    private ChoiceButton ButtonFor(DialogChoiceSet.Choice choice, int index) =>
        new(_theme, choice, WatchAdvertisement) { Width = Length.Fill, Height = Length.Fill, Shortcut = Key.D1 + index };

    /// <summary>
    /// Lays out the answers. Three are as high as the faces, and more of them extend the column upwards. If six don't fit below
    /// the clock or the close button, they are a little lower.
    /// </summary>
    private void Stand(int count)
    {
        float highest = Highest + (_clock.IsVisible ? ClockHeight + Highest : _leave.IsVisible ? LeaveHeight : 0);
        float gap = count == Most ? SmallGap : Gap;
        float height = MathF.Min(count * (AnswerHeight + gap) - gap, Lowest - highest);
        X = IsAside ? Right : Middle;
        _answers.Spacing = gap;
        _answers.Height = height;
        _answers.Y = MathF.Min(IsAside ? Lowest : UsualTop, Lowest - height);
        _clock.Y = MathF.Max(Highest, _answers.Y - ClockWay);
        _leave.Y = _answers.Y - LeaveHeight;
    }

    private void WatchAdvertisement(ChoiceButton answer)
    {
        if (_watching is { IsComplete: false }) return; // one at a time, for all questions

        _watching = RoutineRunner.Run(Reward(answer, _offered!), "Advertisement");
    }

    /// <summary>
    /// Shows an advertisement, and then unlocks the answer. Does nothing if the answers have disappeared meanwhile.
    /// </summary>
    private static IEnumerator Reward(ChoiceButton answer, DialogChoiceSet offered)
    {
        WaitTask<Result> seen = RewardedAdRequestEvent.Request();
        offered.IsOnHold = true;
        yield return seen;
        offered.IsOnHold = false;
        if (answer.Canvas is null) yield break;

        if (seen.Result.IsFail) ShowMessageRequest.Raise(seen.Result.message);
        else answer.Unlock();
    }
}
