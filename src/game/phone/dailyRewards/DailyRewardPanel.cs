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
    private readonly Element _leaves = new() { X = 24, Y = 16, Width = 604 };
    private readonly TextButton _take;
    private readonly Label _note;
    private Coroutine? _taking;

    public DailyRewardPanel(UITheme theme) : base(theme, PhoneTexts.Gift)
    {
        _theme = theme;
        _take = new TextButton(theme, PhoneTexts.Take, isMain: true)
        {
            Name = "take",
            Anchor = Anchor.Top,
            Width = 344,
            Height = 112,
            IsVisible = false,
            Shortcut = Key.Enter,
            Clicked = TakeOnce,
        };
        _note = new Label("", theme.Text("small"))
        {
            Name = "presentNote",
            Anchor = Anchor.Middle,
            MaxWidth = 560,
            TextAlign = TextAlign.Middle,
        };
        Content =
        [
            new ScrollArea { Width = Length.Fill, Height = 592, Children = [_leaves] },
            new Element { Y = 592, Width = Length.Fill, Height = 112, Children = [_take, _note] },
        ];
    }

    private static DailyRewardSystem Presents => SystemLocator.Get<DailyRewardSystem>()!;

    public override void Show()
    {
        base.Show();
        // Already requested by the home screen of the phone.
        if (Presents.Rewards.Count > 0) ShowPresents();
        Run(Open());
    }

    private IEnumerator Open()
    {
        WaitTask<Result> opening = Presents.Open();
        yield return opening;
        if (opening.Result.IsFail) Say(PhoneTexts.NoPost);
        else ShowPresents();
    }

    private void ShowPresents()
    {
        Say(Presents.CanTake ? "" : PhoneTexts.Taken);
        ShowLeaves();
    }

    private void TakeOnce()
    {
        if (_taking is null or { IsDone: true }) _taking = Run(Take());
    }

    private IEnumerator Take()
    {
        WaitTask<Result> taking = Presents.Take();
        yield return taking;
        if (taking.Result.IsFail)
        {
            yield return Open(); // the date may have changed
            yield break;
        }
        Say(Presents.Note);
        ShowLeaves();
    }

    /// <summary>Shows a text in place of the button, or the button if the text is empty.</summary>
    private void Say(string note)
    {
        _note.Text = note;
        _take.IsVisible = note == "";
    }

    private void ShowLeaves()
    {
        IReadOnlyList<RewardSpec> presents = Presents.Rewards;
        _leaves.Children = [.. presents.Select((present, day) =>
        {
            bool isAlone = day == presents.Count - 1 && day % Columns == 0;
            bool isToday = Presents.CanTake && day == Presents.Taken;
            return new RewardLeaf(_theme, present, day + 1, isToday, isTaken: day < Presents.Taken, isAlone)
            {
                X = day % Columns * 206,
                Y = day / Columns * 192,
            };
        })];
    }
}
