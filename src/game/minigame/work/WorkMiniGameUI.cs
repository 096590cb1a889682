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
    private const double HasteSeconds = 0.4;

    // Below the notifications, and below the banner with the hours left in a tutorial.
    private const float KeeperY = 396;

    // Limits for the length of the first tutorial shift, which depends on the time of day. A conversation ends it halfway.
    private const int MostTutorialHours = 8, LeastTutorialHours = 4;

    private readonly WorkData _texts = GLOBAL.WorkData;
    private Work _work = null!;
    private TimeRunner _clock = null!;
    private Workplace _workplace = null!;
    private TimeView _status = null!;
    private ShiftClock _state = null!;
    private Earnings _earnings = null!;
    private KeeperNote _keeper = null!;
    private TextButton _main = null!;
    private BackButton _back = null!;
    private Banner? _banner;
    private Action<TimeRunner>? _onTutorialDone;
    private int _hoursLeft, _lastHour;
    private BilingualText _welcome;
    private int _hoursWorked, _halfway;
    private bool _isWorking;
    private double _begunAt;

    public override TimeRunner TimeRunner => _clock;

    private static int Energy { get => SystemLocator.StatSystem.Energy; set => SystemLocator.StatSystem.Energy = value; }

    /// <summary>Sets up the shift. The player can start it, unless the player character is too tired.</summary>
    public void Set(Work work)
    {
        PrepareShift(work);
        _welcome = work.Welcome;
        _halfway = (Energy - 1) / HourEnergy / 2;
        if (Energy > TiredEnergy) return;

        Stop(WorkState.Tired);
        _keeper.Say(_texts.terlaluLelah, stays: true);
    }

    /// <summary>Sets up the shift and starts it at once, unless the player character is too tired.</summary>
    public void Start(Work work)
    {
        Set(work);
        if (Energy > TiredEnergy) Begin();
    }

    /// <summary>
    /// Sets up a shift for the tutorial: it lasts until the evening, whatever the energy, and the player can't leave early. The
    /// last hour of a long one isn't paid, because it is interrupted.
    /// </summary>
    /// <param name="work">The job.</param>
    /// <param name="isLong">Whether it is the first of two shifts.</param>
    /// <param name="onTutorialDone">Called with the clock of the shift at its end. Has to close the mini-game.</param>
    /// <param name="welcome">What the employer says at the start, or empty.</param>
    public void SetTutorial(Work work, bool isLong, Action<TimeRunner> onTutorialDone, BilingualText welcome = default)
    {
        PrepareShift(work);
        _welcome = welcome;
        _onTutorialDone = onTutorialDone;
        int hoursUntilEvening = Time.Now.IsBefore(Time._7PM) ? (Time.Now.MinutesUntil(Time._7PM) + HourMinutes / 2) / HourMinutes : 0;
        int share = isLong ? 1 : 2; // the second shift is half as long
        _hoursLeft = Math.Clamp(hoursUntilEvening, LeastTutorialHours / share, MostTutorialHours / share);
        _lastHour = isLong ? (_hoursLeft + 1) / 2 : 0;
        if (!isLong) _workplace.HoursDone = _hoursLeft - 1; // continues where the first one stopped
        _back.IsVisible = false;
        ShowHoursLeft();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        _workplace.Scale = new Vector2(MathF.Max(Root.Size.X / _workplace.Size.X, Root.Size.Y / _workplace.Size.Y));
        if (_isWorking && !IsPaused) _clock.Start();
        else _clock.Stop();
        _state.Hour = _clock.StepShare;
        _workplace.Hour = _clock.Minute;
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
        _status.Leave();
    }

    private void PrepareShift(Work work)
    {
        SystemLocator.AudioSystem.PlayMusic(_texts.minigameSong, restart: true);
        if (work.lastingSound is { } sound) Object.Add(new LoopingSound(sound));
        _work = work;
        place = work.place;
        _clock = new TimeRunner(Time.Now, Date.Now, HourSeconds, HourMinutes);
        _clock.Ticked += OnHourTick;
        LayOut();
        _status.Set(_clock);
        _status.Follow();
    }

    private void LayOut()
    {
        _workplace = new Workplace(_work) { Anchor = Anchor.Middle };
        _status = new TimeView(theme);
        _state = new ShiftClock(theme)
        {
            Name = "state",
            Anchor = Anchor.Bottom,
            Y = -154,
            Width = 428,
            State = Fill(_texts.hourCost, HourEnergy),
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
        _main = MainButton();
        _back = new BackButton(theme, Quit) { Anchor = Anchor.BottomLeft, Y = -28 };
        Children = [_workplace, _status, new TitleSign(theme, _work.workName), _earnings, _keeper, _state, _main, _back];
    }

    private TextButton MainButton() => new(theme, _texts.mulaiKerja, isMain: true)
    {
        Name = "work",
        Anchor = Anchor.Bottom,
        Y = -24,
        Width = 440,
        Height = 116,
        Style = theme.Text("button") with { Size = 44 },
        Sound = ButtonSound.None,
        Shortcut = Key.Space,
        Clicked = MainButtonClick,
    };

    private void MainButtonClick()
    {
        if (_isWorking)
        {
            if (Stage.Now > _begunAt + HasteSeconds) Rest();
            return;
        }
        Begin();
        GLOBAL.SoundLibrary.startWork.PlaySound();
    }

    private void Begin()
    {
        (_isWorking, _begunAt) = (true, Stage.Now);
        Show(WorkState.Working);
        (_main.Text, _main.Look) = (_texts.istirahatDulu, theme.Look("button-second"));
        if (_hoursWorked == 0 && _welcome != "") _keeper.Say(_welcome);
    }

    private void Rest()
    {
        Pause(WorkState.Resting);
        GLOBAL.SoundLibrary.closeWindow.PlaySound();
    }

    private void Pause(WorkState how)
    {
        _isWorking = false;
        _clock.Stop();
        Show(how);
        (_main.Text, _main.Look) = (_texts.mulaiKerja, theme.Look("button-main"));
    }

    /// <summary>Ends the shift. The player can only leave.</summary>
    private void Stop(WorkState how)
    {
        Pause(how);
        _main.IsVisible = false;
    }

    private static string Fill(string words, int number) => string.Format(CultureInfo.InvariantCulture, words, number);

    private void Show(WorkState state)
    {
        (_workplace.State, _workplace.IsMoving) = (state, _isWorking);
        _state.State = _isWorking ? _texts.sedangBekerja : _texts.istirahat;
    }

    private void OnHourTick(Time time, Date date)
    {
        if (_onTutorialDone is not null)
        {
            CountDown();
            return;
        }
        Pay();
        if (Energy <= TiredEnergy) Tire(date);
        else if (_work.place.schedule?.IsOpenAt(time, out _) == false) OnPlaceClosed();
        else if (_hoursWorked == _halfway) _keeper.Say(LineOf(date, _work.halfway));
    }

    private void Pay()
    {
        _hoursWorked++;
        Energy -= HourEnergy;
        SystemLocator.EconomySystem.AddCurrency(Currency.Money, _work.moneyMake);
        GLOBAL.SoundLibrary.earnCoins.PlaySound();
        _earnings.Rise();
        _workplace.BeGlad();
    }

    private void Tire(Date date)
    {
        Stop(WorkState.Tired);
        _keeper.Say(LineOf(date, _work.tired), stays: true);
        GLOBAL.SoundLibrary.staminaOut.PlaySound();
    }

    private static BilingualText LineOf(Date date, BilingualText[] lines) => lines[date.GetDayOfStory() % lines.Length];

    private void OnPlaceClosed()
    {
        returnToPlace = true;
        Stop(WorkState.Resting);
        _keeper.IsVisible = false;
        ShowMessageRequest.Raise($"{_work.place.Name} {_texts.closed}.\n{_work.closing}");
        GLOBAL.SoundLibrary.timeOut.PlaySound();
    }

    private void CountDown()
    {
        _hoursLeft--;
        ShowHoursLeft();
        bool isBrokenOff = _hoursLeft == _lastHour && _lastHour > 0;
        if (!isBrokenOff) Pay();
        if (_hoursLeft > _lastHour) return;

        Stop(WorkState.Resting);
        (Action<TimeRunner>? done, _onTutorialDone) = (_onTutorialDone, null);
        done?.Invoke(_clock);
    }

    private void ShowHoursLeft()
    {
        if (_banner is not null) Root.Remove(_banner);
        _banner = Root.Add(new Banner(theme, theme.Icon("clock").Picture, Fill(_texts.hoursLeft, _hoursLeft))
        {
            Name = "hoursLeft",
            Anchor = Anchor.TopRight,
            X = -28,
            Y = 240,
            Width = 616,
        });
    }
}
