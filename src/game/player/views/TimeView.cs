using core;
using economy;
using time;
using userInterface;

namespace player;

/// <summary>How her day goes, at a glance: the hour, what is in her purse, and how much energy she has left.</summary>
public sealed class TimeView : Element
{
    private static readonly string[] Skies = ["morning", "noon", "evening", "night"];

    private readonly DayCard _day;
    private readonly Purse _purse;
    private readonly EnergyChip _energy;
    private TimeRunner? _clock;
    private Date _today;

    public TimeView(Kit kit)
    {
        _day = new DayCard(kit) { X = 28, Y = 22 };
        _purse = new Purse(kit);
        _energy = new EnergyChip(kit) { Anchor = Anchor.TopRight, X = -28, Y = 136, Width = 436 };
        Width = Length.Fill;
        Children = [_day, _purse, _energy];
        Refresh(); // before it is seen: only what changes then runs to its new number
    }

    /// <summary>All that hides what is behind it.</summary>
    public IEnumerable<Element> Signs => [_day, .. _purse.Children, _energy];

    private static StatSystem Stats => SystemLocator.StatSystem;
    private static EconomySystem Economy => SystemLocator.EconomySystem;

    /// <summary>Shows the hour and the day of this clock, and not those of the village.</summary>
    public void Set(TimeRunner clock)
    {
        Unset();
        _clock = clock;
        _clock.Ticked += ShowTime;
        ShowTime(clock.Time, clock.Date);
    }

    /// <summary>Goes by the village again, from its next minute on: until then she sees how late it has become.</summary>
    public void Unset()
    {
        _clock?.Ticked -= ShowTime;
        _clock = null;
    }

    public void Follow()
    {
        Refresh();
        GameEvents.TimeChanged += Refresh;
        Economy.WalletChanged += ShowWallet;
        Stats.EnergyChanged += ShowEnergy;
    }

    public void Leave()
    {
        GameEvents.TimeChanged -= Refresh;
        Economy.WalletChanged -= ShowWallet;
        Stats.EnergyChanged -= ShowEnergy;
    }

    // All of it once a minute: a night's rest and a new level change her energy without a word.
    private void Refresh()
    {
        ShowTime(_clock?.Time ?? Time.Now, _clock?.Date ?? Date.Now);
        _purse.Refresh();
        ShowEnergy(Stats.Energy);
    }

    private void ShowTime(Time now, Date today)
    {
        _day.Time = now.ToString();
        if (today != _today) _day.Date = today.GetDateLabel(); // which takes more than all the rest
        _today = today;
        // Nobody says "siang" at nine, though the sun stands high.
        _day.ShowPhase(Skies[(int)now.DayTime()], now.Phase().GetDayPhaseLabel(), SystemLocator.RainState.Strength > 0);
    }

    private void ShowWallet(CurrencyAmounts wallet) => _purse.Refresh();

    private void ShowEnergy(int energy) => _energy.Show(energy, Stats.GetMaxEnergy());
}
