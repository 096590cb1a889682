using core;
using economy;
using time;
using userInterface;

namespace player;

/// <summary>Upper part of the HUD: date and time, coins and tickets, and energy.</summary>
public sealed class TimeView : Element
{
    private static readonly string[] s_skies = ["morning", "noon", "evening", "night"];

    private readonly ClockView _clockView;
    private readonly WalletView _walletView;
    private readonly EnergyChip _energy;
    private TimeRunner? _clock;
    private Date _today;

    public TimeView(UITheme theme)
    {
        _clockView = new ClockView(theme) { X = 28, Y = 22 };
        _walletView = new WalletView(theme);
        _energy = new EnergyChip(theme) { Anchor = Anchor.TopRight, X = -28, Y = 136, Width = 436 };
        Width = Length.Fill;
        Children = [_clockView, _walletView, _energy];
        // Before the first frame: later changes are animated.
        Refresh();
    }

    /// <summary>The elements that cover the scene behind them.</summary>
    public IEnumerable<Element> HudElements => [_clockView, .. _walletView.Children, _energy];

    /// <summary>Right edge of the clock on the canvas. Depends on its texts.</summary>
    public float ClockRight => _clockView.Bounds.Right;

    private static StatSystem Stats => SystemLocator.StatSystem;
    private static EconomySystem Economy => SystemLocator.EconomySystem;

    /// <summary>Shows the time of this clock instead of the game time.</summary>
    public void Set(TimeRunner clock)
    {
        Unset();
        _clock = clock;
        _clock.Ticked += ShowTime;
        ShowTime(clock.Time, clock.Date);
    }

    /// <summary>Shows the game time again, from its next minute on. Until then, the clock's last time stays visible.</summary>
    public void Unset()
    {
        _clock?.Ticked -= ShowTime;
        _clock = null;
    }

    public void Subscribe()
    {
        Refresh();
        GameEvents.TimeChanged += Refresh;
        Economy.WalletChanged += ShowWallet;
        Stats.EnergyChanged += ShowEnergy;
    }

    public void Unsubscribe()
    {
        GameEvents.TimeChanged -= Refresh;
        Economy.WalletChanged -= ShowWallet;
        Stats.EnergyChanged -= ShowEnergy;
    }

    // Updates everything each minute: a night's sleep and a new fitness level change the energy without an event.
    private void Refresh()
    {
        ShowTime(_clock?.Time ?? Time.Now, _clock?.Date ?? Date.Now);
        _walletView.Refresh();
        ShowEnergy(Stats.Energy);
    }

    private void ShowTime(Time now, Date today)
    {
        _clockView.Time = now.ToString();
        if (today != _today) _clockView.Date = today.GetDateLabel(); // slow, so only when it changes
        _today = today;
        // The label changes later than the picture: at nine in the morning the sun is high, but it isn't called noon yet.
        _clockView.ShowPhase(s_skies[(int)now.DayTime()], now.Phase().GetDayPhaseLabel(), SystemLocator.RainState.Strength > 0);
    }

    private void ShowWallet(CurrencyAmounts wallet) => _walletView.Refresh();

    private void ShowEnergy(int energy) => _energy.Show(energy, Stats.GetMaxEnergy());
}
