/*
 * Plays nights in the full game and checks the date, hour, energy, coins and bag on the next
 * morning. GameDriver sets the clock, lets time pass and taps buttons, and CurrentState packs the
 * result into one line for comparison. The game starts on 2 January, so one night leads to 3
 * January, whether sleep begins before or after midnight.
 */
using actor;
using core;
using economy;
using time;
using static shared.ItemNames;

namespace village;

/// <summary>Sleep, late nights, and what a new day changes.</summary>
public sealed class DayChangeTests : IDisposable
{
    private readonly GameDriver _driver = new();

    public DayChangeTests() => _driver.BeginGame();

    public void Dispose() => _driver.Dispose();

    private string CurrentState =>
        $"{Date.Now} {Time.Now.hour}:00, {GLOBAL.Player.Energy} energy, {GLOBAL.Player.GetCurrency(Currency.Money)} coins, " +
        $"{_driver.CountInBag(Apple)} apples, {_driver.CountInBag(Soap)} soap";

    [Theory]
    [InlineData("23:30")]
    [InlineData("01:30")] // after midnight
    public void Night_restores_energy_and_changes_neither_coins_nor_items(string bedtime)
    {
        _driver.AddToBag(Apple, 2).AddToBag(Soap, 4);
        GLOBAL.Player.Energy = 20; // as after work
        GLOBAL.Player.SetCurrency(Currency.Money, 15);

        // Here the date is already 3 January before bedtime, so sleeping must not add another day.
        if (bedtime == "01:30") PassMidnight();
        _driver.SetTime(bedtime).Sleep();

        Assert.Equal("3/Jan/1 6:00, 80 energy, 15 coins, 2 apples, 4 soap", CurrentState);
    }

    [Fact]
    public void Player_character_falls_asleep_at_two_and_gets_up_late()
    {
        PassMidnight();
        // Two seconds are enough for the clock to pass 02:00, which forces sleep. Getting up is
        // then at 10:00 and not at 6:00.
        _driver.SetTime("01:59").Wait(seconds: 2);
        CloseLateNightMessage();

        Assert.Equal("3/Jan/1 10:00, 80 energy, 0 coins, 0 apples, 0 soap", CurrentState);
    }

    [Fact]
    public void Work_past_two_at_night_ends_in_sleep()
    {
        GLOBAL.Player.Energy = 5;
        _driver.SetTime("23:00");
        // Eight hours from 23:00 would end at 07:00, so the work runs across the 02:00 limit.
        GLOBAL.App.ForwardTime(8 * 60, "Bekerja");

        CloseLateNightMessage();

        Assert.Equal("3/Jan/1 10:00, 80 energy, 0 coins, 0 apples, 0 soap", CurrentState);
    }

    [Fact]
    public void Full_year_passes_without_errors()
    {
        int days = 0;
        GameEvents.DayStarted += () => days++;
        for (int day = 0; day < 360; day++)
        {
            // Stops at noon and in the evening, so that the village also runs at these hours
            // before the day is skipped.
            _driver.SetTime("12:00").Wait(seconds: 1.1f).SetTime("22:00").Wait(seconds: 1.1f);
            GLOBAL.App.ToNextDay();
            _driver.Wait(seconds: 2);
        }

        // 360 days make one year, so the date returns to 2 January, one year later.
        Assert.Equal((360, "2/Jan/2"), (days, Date.Now.ToString()));
    }

    /// <summary>Closes the message that the player character has fallen asleep, and waits for the morning.</summary>
    private void CloseLateNightMessage() => _driver.Tap("ok").Wait(seconds: 3);

    /// <summary>Changes the date. The day itself goes on until the player character sleeps.</summary>
    private void PassMidnight() => _driver.SetTime("23:59").Wait(seconds: 2);
}
