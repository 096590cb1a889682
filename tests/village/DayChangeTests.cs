using System.Numerics;
using actor;
using core;
using economy;
using item;
using journeys;
using time;

namespace village;

/// <summary>Sleep, late nights, and what a new day changes.</summary>
public sealed class DaysTests : IDisposable
{
    private const int Apples = 55, Soap = 30;

    private readonly Play _play = new(seed: 7);

    public DaysTests() => _play.BeginGame();

    public void Dispose() => _play.Dispose();

    private static string Morning =>
        $"{Date.Now} {Time.Now.hour}:00, {GLOBAL.Player.Energy} energy, {GLOBAL.Player.GetCurrency(Currency.Money)} coins, " +
        $"{Count(Apples)} apples, {Count(Soap)} soap";

    [Fact]
    public void Energy_and_coins_and_items_are_as_expected_over_three_days()
    {
        Get(Apples, 3);
        Get(Soap, 4);
        GLOBAL.Player.Energy = 20; // as after work
        _play.Wait(seconds: 0.5f).Drag("bag1", GLOBAL.Player.Position + new Vector2(0, 2));
        Assert.Equal($"2/Jan/1 6:00, {20 + ItemDatabase.GetItemData(Apples)!.energyGain} energy, 0 coins, 2 apples, 4 soap", Morning);

        _play.At("23:30").Sleep();
        Assert.Equal("3/Jan/1 6:00, 80 energy, 0 coins, 2 apples, 4 soap", Morning);

        int coins = SystemLocator.InventorySystem.BagSlots[1].GetSellPrice(4);
        _play.Drag("bag2", "sell").At("23:59").Wait(seconds: 2);
        _play.At("01:30").Sleep();
        Assert.Equal($"4/Jan/1 6:00, 80 energy, {coins} coins, 2 apples, 0 soap", Morning);

        _play.Drag("bag1", "throwAway").At("23:59").Wait(seconds: 2);
        _play.At("01:59").Wait(seconds: 2).Tap("ok").Wait(seconds: 3);
        Assert.Equal($"5/Jan/1 10:00, 80 energy, {coins} coins, 0 apples, 0 soap", Morning);
    }

    [Fact]
    public void Work_past_two_at_night_ends_in_sleep()
    {
        GLOBAL.Player.Energy = 5;
        _play.At("23:00");
        GLOBAL.App.ForwardTime(8 * 60, "Bekerja");

        _play.Tap("ok").Wait(seconds: 3);

        Assert.Equal("3/Jan/1 10:00, 80 energy, 0 coins, 0 apples, 0 soap", Morning);
    }

    [Fact]
    public void Full_year_passes_without_errors()
    {
        int days = 0;
        GameEvents.DayStarted += () => days++;
        for (int day = 0; day < 360; day++)
        {
            _play.At("12:00").Wait(seconds: 1.1f).At("22:00").Wait(seconds: 1.1f);
            GLOBAL.App.ToNextDay();
            _play.Wait(seconds: 2);
        }

        Assert.Equal((360, "2/Jan/2"), (days, Date.Now.ToString()));
    }

    private static void Get(int id, int count) =>
        SystemLocator.InventorySystem.AddItem(ItemDatabase.GetItemData(id)!, ItemQuality.Biasa, count);
    private static int Count(int id) =>
        SystemLocator.InventorySystem.BagSlots.SelectMany(slot => slot.Items).Count(item => item.DataId == id);
}
