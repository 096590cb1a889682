using System.Globalization;
using System.Numerics;
using audio;
using core;
using economy;
using localization;
using player;
using time;
using userInterface;

namespace minigame;

/// <summary>
/// A shift of work. Each hour passes in about a second, costs energy and earns coins. The player can take breaks, and works until
/// the energy is used up or the place closes. <see cref="WorkShopPanel"/> lists the jobs, <see cref="Workplace"/> draws the
/// shift.
/// </summary>
public sealed class WorkMiniGameUI(UITheme theme) : MiniGameExecutor
{
    private const float HourSeconds = 1.2f;
    private const int HourMinutes = 60;

    /// <summary>Energy that an hour of work costs, in any job.</summary>
    internal const int HourEnergy = 10;

    /// <summary>The player character needs more energy than this to work.</summary>
    internal const int TiredEnergy = 10;

    // Ignores an accidental second tap, which would start a break at once.
    private const double DebounceSeconds = 0.4;

    // Below the notifications, and below the banner with the hours left in a tutorial.
    private const float KeeperY = 396;

    // Limits for the length of the first tutorial shift, which depends on the time of day. A conversation ends it halfway.
    private const int MaxTutorialHours = 8, MinTutorialHours = 4;

    private readonly WorkData _workData = GLOBAL.WorkData;
    private Work _work = null!;
    private TimeRunner _clock = null!;
    private Workplace _workplace = null!;
    private TimeView _status = null!;
    private ShiftClock _shiftClock = null!;
    private Earnings _earnings = null!;
    private KeeperNote _keeper = null!;
    private TextButton _mainButton = null!;
    private BackButton _back = null!;
    private Banner? _banner;
    private Action<TimeRunner>? _onTutorialDone;

    // In a tutorial: hours until the evening, and how many of them are left when the shift ends.
    private int _hoursLeft, _hoursLeftAtEnd;
    private BilingualText _welcome;

    // Paid hours, and after how many of them the employer says something.
    private int _hoursWorked, _halfwayHour;
    private bool _isWorking;
    private double _startTime;

    public override TimeRunner TimeRunner => _clock;

    private static int Energy { get => SystemLocator.StatSystem.Energy; set => SystemLocator.StatSystem.Energy = value; }

    /// <summary>Sets up the shift. The player can start it, unless the player character is too tired.</summary>
    public void Set(Work work)
    {
        PrepareShift(work);
        _welcome = work.CurrentWelcome;
        int hoursUntilTired = (Energy - 1) / HourEnergy;
        _halfwayHour = hoursUntilTired / 2;
        if (Energy > TiredEnergy) return;

        Stop(WorkState.Tired);
        _keeper.Say(_workData.terlaluLelah, isPermanent: true);
    }

    /// <summary>Sets up the shift and starts it at once, unless the player character is too tired.</summary>
    public void Start(Work work)
    {
        Set(work);
        if (Energy > TiredEnergy) Begin();
    }

    /// <summary>
    /// Sets up one of the two shifts of the tutorial. The player can't leave early, and works whatever the energy. The first shift would
    /// last until 19:00, from four to eight hours, but is interrupted halfway, in an hour that isn't paid. The second one lasts until
    /// 19:00, from two to four hours.
    /// </summary>
    /// <param name="work">The job of the tutorial.</param>
    /// <param name="isFirstShift">Whether this is the first shift, not the second.</param>
    /// <param name="onTutorialDone">Called with the clock of the shift at its end. Has to close the mini-game.</param>
    /// <param name="welcome">What the employer says at the start, or empty.</param>
    public void SetTutorial(Work work, bool isFirstShift, Action<TimeRunner> onTutorialDone, BilingualText welcome = default)
    {
        PrepareShift(work);
        _welcome = welcome;
        _onTutorialDone = onTutorialDone;
        int minutesUntilEvening = Time.Now.IsBefore(Time._7PM) ? Time.Now.MinutesUntil(Time._7PM) : 0;
        int hoursUntilEvening = (minutesUntilEvening + HourMinutes / 2) / HourMinutes; // rounded
        int divisor = isFirstShift ? 1 : 2; // the second shift is half as long
        _hoursLeft = Math.Clamp(hoursUntilEvening, MinTutorialHours / divisor, MaxTutorialHours / divisor);
        _hoursLeftAtEnd = isFirstShift ? (_hoursLeft + 1) / 2 : 0;
        if (!isFirstShift) _workplace.HoursDone = _hoursLeft - 1; // the piles are as the first shift left them
        _back.IsVisible = false;
        ShowHoursLeft();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // Fills windows of any shape.
        _workplace.Scale = new Vector2(MathF.Max(Root.Size.X / _workplace.Size.X, Root.Size.Y / _workplace.Size.Y));
        if (_isWorking && !IsPaused) _clock.Start();
        else _clock.Stop();
        _shiftClock.HourProgress = _clock.StepProgress;
        _workplace.TimeOfDay = _clock.PreciseTime;
    }

    protected override void OnQuit()
    {
        _isWorking = false;
        _clock.Stop();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        _clock.Stop();
        _status.Unset();
        _status.Unsubscribe();
    }

    private void PrepareShift(Work work)
    {
        SystemLocator.AudioSystem.PlayMusic(_workData.minigameSong, restart: true);
        if (work.lastingSound is { } sound) Object.Add(new LoopingSound(sound));
        _work = work;
        place = work.place;
        _clock = new TimeRunner(Time.Now, Date.Now, HourSeconds, HourMinutes);
        _clock.Ticked += OnHourTick;
        CreateElements();
        _status.Set(_clock);
        _status.Subscribe();
    }

    private void CreateElements()
    {
        _workplace = new Workplace(_work) { Anchor = Anchor.Center };
        _status = new TimeView(theme);
        _shiftClock = new ShiftClock(theme)
        {
            Name = "state",
            Anchor = Anchor.Bottom,
            Y = -154,
            Width = 428,
            Activity = Format(_workData.hourCost, HourEnergy),
        };
        _earnings = new Earnings(theme, _work.moneyMake);
        _keeper = new KeeperNote(theme, _work.keeper, width: 500)
        {
            Name = "keeper",
            Anchor = Anchor.TopRight,
            X = -28,
            Y = KeeperY,
            IsVisible = false,
        };
        _mainButton = CreateMainButton();
        _back = new BackButton(theme, Quit) { Anchor = Anchor.BottomLeft, Y = -28 };
        Children = [_workplace, _status, new TitleSign(theme, _work.workName), _earnings, _keeper, _shiftClock, _mainButton, _back];
    }

    private TextButton CreateMainButton() => new(theme, _workData.mulaiKerja, isMain: true)
    {
        Name = "work",
        Anchor = Anchor.Bottom,
        Y = -24,
        Width = 440,
        Height = 116,
        Style = theme.Style("button") with { Size = 44 },
        Sound = ButtonSound.None,
        Shortcut = Key.Space,
        Clicked = MainButtonClick,
    };

    private void MainButtonClick()
    {
        if (_isWorking)
        {
            if (Stage.Now > _startTime + DebounceSeconds) TakeBreak();
            return;
        }
        Begin();
        GLOBAL.SoundLibrary.startWork.PlaySound();
    }

    private void Begin()
    {
        _isWorking = true;
        _startTime = Stage.Now;
        ShowState(WorkState.Working);
        _mainButton.Text = _workData.istirahatDulu;
        _mainButton.Look = theme.Look("button-second");
        if (_hoursWorked == 0 && _welcome != "") _keeper.Say(_welcome);
    }

    private void TakeBreak()
    {
        Pause(WorkState.Resting);
        GLOBAL.SoundLibrary.closeWindow.PlaySound();
    }

    private void Pause(WorkState state)
    {
        _isWorking = false;
        _clock.Stop();
        ShowState(state);
        _mainButton.Text = _workData.mulaiKerja;
        _mainButton.Look = theme.Look("button-main");
    }

    /// <summary>Ends the shift. The player can only leave.</summary>
    private void Stop(WorkState state)
    {
        Pause(state);
        _mainButton.IsVisible = false;
    }

    private static string Format(string format, int number) => string.Format(CultureInfo.InvariantCulture, format, number);

    private void ShowState(WorkState state)
    {
        _workplace.State = state;
        _workplace.IsMoving = _isWorking;
        _shiftClock.Activity = _isWorking ? _workData.sedangBekerja : _workData.istirahat;
    }

    private void OnHourTick(Time time, Date date)
    {
        if (_onTutorialDone is not null)
        {
            CountTutorialHour();
            return;
        }
        Pay();
        if (Energy <= TiredEnergy) StopWhenTired(date);
        else if (_work.place.schedule?.IsOpenAt(time, out _) == false) OnPlaceClosed();
        else if (_hoursWorked == _halfwayHour) _keeper.Say(PickLine(date, _work.halfway));
    }

    private void Pay()
    {
        _hoursWorked++;
        Energy -= HourEnergy;
        SystemLocator.EconomySystem.AddCurrency(Currency.Money, _work.moneyMake);
        GLOBAL.SoundLibrary.earnCoins.PlaySound();
        _earnings.Rise();
        _workplace.FinishHour();
    }

    private void StopWhenTired(Date date)
    {
        Stop(WorkState.Tired);
        _keeper.Say(PickLine(date, _work.tired), isPermanent: true);
        GLOBAL.SoundLibrary.staminaOut.PlaySound();
    }

    private static BilingualText PickLine(Date date, BilingualText[] lines) => lines[date.GetDayOfStory() % lines.Length];

    private void OnPlaceClosed()
    {
        returnToPlace = true; // the player leaves the closed place
        Stop(WorkState.Resting);
        _keeper.IsVisible = false;
        ShowMessageRequest.Raise($"{_work.place.Name} {_workData.closed}.\n{_work.closing}");
        GLOBAL.SoundLibrary.timeOut.PlaySound();
    }

    private void CountTutorialHour()
    {
        _hoursLeft--;
        ShowHoursLeft();
        bool isInterrupted = _hoursLeft == _hoursLeftAtEnd && _hoursLeftAtEnd > 0;
        if (!isInterrupted) Pay();
        if (_hoursLeft > _hoursLeftAtEnd) return;

        Stop(WorkState.Resting);
        Action<TimeRunner>? onDone = _onTutorialDone;
        _onTutorialDone = null;
        onDone?.Invoke(_clock);
    }

    private void ShowHoursLeft()
    {
        if (_banner is not null) Root.Remove(_banner);
        _banner = Root.Add(new Banner(theme, theme.Icon("clock").Picture, Format(_workData.hoursLeft, _hoursLeft))
        {
            Name = "hoursLeft",
            Anchor = Anchor.TopRight,
            X = -28,
            Y = 240,
            Width = 616,
        });
    }
}
