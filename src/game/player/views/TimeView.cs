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
    private readonly Chip _coins;
    private readonly Chip _tickets;
    private readonly EnergyChip _energy;
    private TimeRunner? _clock;

    public TimeView(Kit kit)
    {
        _day = new DayCard(kit) { X = 28, Y = 22 };
        _coins = new Chip(kit, "coin") { Name = "coins", Anchor = Anchor.TopRight, X = -236, Y = 32, Width = 228 };
        _tickets = new Chip(kit, "ticket") { Name = "tickets", Anchor = Anchor.TopRight, X = -28, Y = 32, Width = 184 };
        _energy = new EnergyChip(kit) { Anchor = Anchor.TopRight, X = -28, Y = 136, Width = 436 };
        Width = Length.Fill;
        Children = [_day, _coins, _tickets, _energy];
        Refresh(); // before it is seen: only what changes then runs to its new number
    }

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
        ShowWallet(new CurrencyAmounts(Economy.GetCurrency(Currency.Money), Economy.GetCurrency(Currency.Ticket)));
        ShowEnergy(Stats.Energy);
    }

    private void ShowTime(Time now, Date today)
    {
        DayPhase phase = now.DayTime();
        _day.Time = now.ToString();
        _day.Date = today.GetDateLabel();
        _day.ShowPhase(Skies[(int)phase], phase.GetDayPhaseLabel(), SystemLocator.RainState.Strength > 0);
    }

    private void ShowWallet(CurrencyAmounts wallet) => (_coins.Amount, _tickets.Amount) = (wallet.Money, wallet.Ticket);

    private void ShowEnergy(int energy) => _energy.Show(energy, Stats.GetMaxEnergy());
}
