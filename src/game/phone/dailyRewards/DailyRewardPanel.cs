/*
 * Draws the calendar from the state of the DailyRewardSystem, which asks the server and keeps the
 * rewards, the count of taken ones and CanTake. Show starts LoadRewards and the button starts
 * TakeReward; both wait for a request and, if it succeeds, redraw from the system. The button and
 * the note share one place, and ShowNote decides whether the button is visible.
 */
using System.Collections;
using core;
using online;
using tovarine.util;
using userInterface;

namespace phone;

/// <summary>Gifts app: a calendar of the daily rewards, with a button to take today's.</summary>
public sealed class DailyRewardPanel : PhonePage
{
    private readonly UITheme _theme;
    private readonly Element _calendar = new() { X = 24, Y = 16, Width = 604 };
    private readonly TextButton _takeButton;
    private readonly Label _noteLabel;
    private Coroutine? _takeCoroutine;

    public DailyRewardPanel(UITheme theme) : base(theme, PhoneTexts.Rewards)
    {
        _theme = theme;
        _takeButton = new TextButton(theme, PhoneTexts.TakeReward, isMain: true)
        {
            Name = "take",
            Anchor = Anchor.Top,
            Width = 344,
            Height = 112,
            IsVisible = false,
            Shortcut = Key.Enter,
            Clicked = OnTakeClicked,
        };
        _noteLabel = new Label("", theme.Style("small"))
        {
            Name = "rewardNote",
            Anchor = Anchor.Center,
            MaxWidth = 560,
            TextAlign = TextAlign.Center,
        };
        Content =
        [
            new ScrollArea { Width = Length.Fill, Height = 592, Children = [_calendar] },
            new Element { Y = 592, Width = Length.Fill, Height = 112, Children = [_takeButton, _noteLabel] },
        ];
    }

    private static DailyRewardSystem RewardSystem => SystemLocator.Get<DailyRewardSystem>()!;

    public override void Show()
    {
        base.Show();
        // Already requested by the home screen of the phone.
        if (RewardSystem.Rewards.Count > 0) ShowRewards();
        // Asks again even if rewards are already drawn, since CanTake holds only as of the last
        // request and the server's date may have moved on.
        Run(LoadRewards());
    }

    private IEnumerator LoadRewards()
    {
        WaitTask<Result> request = RewardSystem.RequestRewards();
        yield return request;
        if (request.Result.IsFail) ShowNote(PhoneTexts.RewardsUnavailable);
        else ShowRewards();
    }

    private void ShowRewards()
    {
        ShowNote(RewardSystem.CanTake ? "" : PhoneTexts.NoRewardLeftToday);
        UpdateCalendar();
    }

    private void OnTakeClicked()
    {
        // Ignores clicks while a request runs; a second Take would fail and start a needless
        // reload.
        if (_takeCoroutine is null or { IsDone: true }) _takeCoroutine = Run(TakeReward());
    }

    private IEnumerator TakeReward()
    {
        WaitTask<Result> request = RewardSystem.Take();
        yield return request;
        if (request.Result.IsFail)
        {
            yield return LoadRewards(); // the date may have changed
            yield break;
        }
        // Note depends on the count of taken rewards, so it is read only after Take has raised
        // that count.
        ShowNote(RewardSystem.Note);
        UpdateCalendar();
    }

    /// <summary>Shows a text in place of the button, or the button if the text is empty.</summary>
    private void ShowNote(string note)
    {
        _noteLabel.Text = note;
        _takeButton.IsVisible = note == "";
    }

    private void UpdateCalendar()
    {
        IReadOnlyList<RewardSpec> rewards = RewardSystem.Rewards;
        _calendar.Children = [.. rewards.Select((reward, index) =>
        {
            // With 3 columns, index 7 lands in column 1 of row 2, at X = 206 and Y = 384.
            int column = index % RewardDayView.Columns, row = index / RewardDayView.Columns;
            // Only a last reward that would stand alone in its row is widened: of 7 rewards the
            // last one is, of 8 none.
            bool fillsRow = index == rewards.Count - 1 && column == 0;
            // TakenCount is also the index of the next reward: after 3 taken ones, indices 0 to 2
            // are stamped, and index 3 is today's if CanTake holds.
            bool isToday = RewardSystem.CanTake && index == RewardSystem.TakenCount;
            return new RewardDayView(_theme, reward, dayNumber: index + 1, isToday, isTaken: index < RewardSystem.TakenCount, fillsRow)
            {
                X = column * (RewardDayView.FixedWidth + RewardDayView.ColumnGap),
                Y = row * (RewardDayView.FixedHeight + RewardDayView.RowGap),
            };
        })];
    }
}
