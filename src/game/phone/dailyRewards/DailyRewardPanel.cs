using System.Collections;
using core;
using online;
using tovarine.util;
using userInterface;

namespace phone;

/// <summary>Presents app: a calendar of the daily presents, with a button to take today's.</summary>
public sealed class DailyRewardPanel : PhonePage
{
    private const int Columns = 3;

    private readonly UITheme _theme;
    private readonly Element _calendar = new() { X = 24, Y = 16, Width = 604 };
    private readonly TextButton _takeButton;
    private readonly Label _noteLabel;
    private Coroutine? _takeCoroutine;

    public DailyRewardPanel(UITheme theme) : base(theme, PhoneTexts.Gift)
    {
        _theme = theme;
        _takeButton = new TextButton(theme, PhoneTexts.TakePresent, isMain: true)
        {
            Name = "take",
            Anchor = Anchor.Top,
            Width = 344,
            Height = 112,
            IsVisible = false,
            Shortcut = Key.Enter,
            Clicked = OnTakeClicked,
        };
        _noteLabel = new Label("", theme.Text("small"))
        {
            Name = "presentNote",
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

    private static DailyRewardSystem Presents => SystemLocator.Get<DailyRewardSystem>()!;

    public override void Show()
    {
        base.Show();
        // Already requested by the home screen of the phone.
        if (Presents.Rewards.Count > 0) ShowPresents();
        Run(LoadPresents());
    }

    private IEnumerator LoadPresents()
    {
        WaitTask<Result> request = Presents.RequestRewards();
        yield return request;
        if (request.Result.IsFail) ShowNote(PhoneTexts.PresentsUnavailable);
        else ShowPresents();
    }

    private void ShowPresents()
    {
        ShowNote(Presents.CanTake ? "" : PhoneTexts.NoPresentLeftToday);
        UpdateCalendar();
    }

    private void OnTakeClicked()
    {
        if (_takeCoroutine is null or { IsDone: true }) _takeCoroutine = Run(Take());
    }

    private IEnumerator Take()
    {
        WaitTask<Result> request = Presents.Take();
        yield return request;
        if (request.Result.IsFail)
        {
            yield return LoadPresents(); // the date may have changed
            yield break;
        }
        ShowNote(Presents.Note);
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
        IReadOnlyList<RewardSpec> presents = Presents.Rewards;
        _calendar.Children = [.. presents.Select((present, day) =>
        {
            bool fillsRow = day == presents.Count - 1 && day % Columns == 0;
            bool isToday = Presents.CanTake && day == Presents.TakenCount;
            return new RewardDayView(_theme, present, day + 1, isToday, isTaken: day < Presents.TakenCount, fillsRow)
            {
                X = day % Columns * 206,
                Y = day / Columns * 192,
            };
        })];
    }
}
