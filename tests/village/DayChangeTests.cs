using System.Numerics;
using actor;
using core;
using economy;
using item;
using journeys;
using time;

namespace village;

/// <summary>Sleep, late nights, and what a new day changes.</summary>
public sealed class DayChangeTests : IDisposable
{
    private const int Apples = 55, Soap = 30;

    private readonly GameDriver _driver = new(seed: 7);

    public DayChangeTests() => _driver.BeginGame();

    public void Dispose() => _driver.Dispose();

    private static string CurrentState =>
        $"{Date.Now} {Time.Now.hour}:00, {GLOBAL.Player.Energy} energy, {GLOBAL.Player.GetCurrency(Currency.Money)} coins, " +
        $"{Count(Apples)} apples, {Count(Soap)} soap";

    [Fact]
    public void Energy_and_coins_and_items_are_as_expected_over_three_days()
    {
        AddToBag(Apples, 3);
        AddToBag(Soap, 4);
        GLOBAL.Player.Energy = 20; // as after work
        _driver.Wait(seconds: 0.5f).Drag("bag1", GLOBAL.Player.Position + new Vector2(0, 2));
        Assert.Equal($"2/Jan/1 6:00, {20 + ItemDatabase.GetItemData(Apples)!.energyGain} energy, 0 coins, 2 apples, 4 soap", CurrentState);

        _driver.SetTime("23:30").Sleep();
        Assert.Equal("3/Jan/1 6:00, 80 energy, 0 coins, 2 apples, 4 soap", CurrentState);

        int coins = SystemLocator.InventorySystem.BagSlots[1].GetSellPrice(4);
        _driver.Drag("bag2", "sell").SetTime("23:59").Wait(seconds: 2);
        _driver.SetTime("01:30").Sleep();
        Assert.Equal($"4/Jan/1 6:00, 80 energy, {coins} coins, 2 apples, 0 soap", CurrentState);

        _driver.Drag("bag1", "throwAway").SetTime("23:59").Wait(seconds: 2);
        _driver.SetTime("01:59").Wait(seconds: 2).Tap("ok").Wait(seconds: 3);
        Assert.Equal($"5/Jan/1 10:00, 80 energy, {coins} coins, 0 apples, 0 soap", CurrentState);
    }

    [Fact]
    public void Work_past_two_at_night_ends_in_sleep()
    {
        GLOBAL.Player.Energy = 5;
        _driver.SetTime("23:00");
        GLOBAL.App.ForwardTime(8 * 60, "Bekerja");

        _driver.Tap("ok").Wait(seconds: 3);

        Assert.Equal("3/Jan/1 10:00, 80 energy, 0 coins, 0 apples, 0 soap", CurrentState);
    }

    [Fact]
    public void Full_year_passes_without_errors()
    {
        int days = 0;
        GameEvents.DayStarted += () => days++;
        for (int day = 0; day < 360; day++)
        {
            _driver.SetTime("12:00").Wait(seconds: 1.1f).SetTime("22:00").Wait(seconds: 1.1f);
            GLOBAL.App.ToNextDay();
            _driver.Wait(seconds: 2);
        }

        Assert.Equal((360, "2/Jan/2"), (days, Date.Now.ToString()));
    }

    private static void AddToBag(int id, int count) =>
        SystemLocator.InventorySystem.AddItem(ItemDatabase.GetItemData(id)!, ItemQuality.Biasa, count);
    private static int Count(int id) =>
        SystemLocator.InventorySystem.BagSlots.SelectMany(slot => slot.Items).Count(item => item.DataId == id);
}
