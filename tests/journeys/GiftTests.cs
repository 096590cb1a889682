using System.Numerics;
using actor;
using core;
using dialog;
using item;
using player;
using quest;
using relation;
using rules;
using time;
using static shared.ItemNames;

namespace journeys;

/// <summary>Gifts for villagers, handed over by drag or by two taps.</summary>
public sealed class GiftTests : IDisposable
{
    private readonly GameDriver _driver = new GameDriver().BeginGame().UnlockAllVillagers();

    public GiftTests() => SystemLocator.GameClock.Set(Time.Parse("10:30"), QuestSteps.DayOf(Weekday.Sun, week: 1));

    private static bool IsSpeaking => SystemLocator.DialogSystem.Presenter.IsSpeaking;

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void Goose_refuses_apple_but_answers()
    {
        _driver.AddToBag(Apple);
        SceneObject eni = _driver.FastTravelTo("Area 1").Stage.ActiveScene.Roots.Single(static mob => mob.Name == "Eni");
        _driver.WalkTo(eni.Position2D + new Vector2(-3, 0));
        _driver.Drag(_driver.BarSlotOf(Apple), eni.Position2D + new Vector2(0, 1)); // the goose walks about

        _driver.WaitUntil(static () => IsSpeaking);
        Assert.Equal(1, _driver.CountInBag(Apple));
    }

    [Fact]
    public void Gift_that_villager_wishes_for_is_accepted_once_a_day()
    {
        WorldNpcActor nina = GameDriver.Villager("Bu Nina");
        string wish = WishOf(nina).name;
        _driver.AddToBag(wish, 2).FastTravelTo("Warteg");

        for (int attempts = 0; attempts < 2; attempts++)
        {
            Give(wish, nina);
            Assert.Equal((1, 25), (_driver.CountInBag(wish), RelationWith("Bu Nina")));
        }
    }

    [Fact]
    public void Unwanted_gift_is_refused()
    {
        _driver.AddToBag(WateringCan).FastTravelTo("Warteg");
        Give(WateringCan, GameDriver.Villager("Bu Nina"));

        Assert.Equal((1, 0), (_driver.CountInBag(WateringCan), RelationWith("Bu Nina")));
    }

    [Fact]
    public void Item_selected_by_tap_is_given_to_villager_by_second_tap_only_if_wanted()
    {
        WorldNpcActor nina = GameDriver.Villager("Bu Nina");
        ItemData wish = WishOf(nina);
        QuestData quest = _driver.FastTravelTo("Warteg").Stage.Content.Get<QuestData>("Hidangan Sedekah"); // asks for fritters
        SystemLocator.QuestSystem.Load($$"""{ "progress": [{ "id": {{quest.id}} }] }""");
        GameEvents.RaiseGameplayStarted();
        _driver.TapVillager("Bu Nina").Tap(GLOBAL.LocalizeData.ngobrol).WaitFor<Widget>("talk");
        _driver.FinishDialog();
        _driver.AddToBag(wish.name, Fritter, Apple);
        GLOBAL.Player.Energy = 40;
        GLOBAL.Player.Position = nina.Position + new Vector2(0.3f, 0.3f); // so close that a tap could hit the player character

        foreach (string itemName in (string[])[wish.name, Fritter, Apple])
        {
            _driver.Wait(seconds: 1).Tap(_driver.BarSlotOf(itemName)).TapWorld(GameDriver.FaceOf(nina));
            _driver.WaitUntil(static () => IsSpeaking);
            _driver.FinishDialog();
        }

        Assert.Equal((0, 0, 1), (_driver.CountInBag(wish.name), _driver.CountInBag(Fritter), _driver.CountInBag(Apple)));
        Assert.Equal(40, GLOBAL.Player.Energy); // no food was eaten
    }

    [Theory]
    [InlineData(9, true)]
    [InlineData(11, false)]
    public void Item_stays_selected_by_tap_for_ten_seconds(float pauseSeconds, bool isSelected)
    {
        SelectWish().Wait(pauseSeconds);
        CheckSelection(isSelected);
    }

    [Theory]
    [InlineData(0.3f, true)] // a double click
    [InlineData(2, false)]
    public void Second_tap_on_selected_item_puts_it_back_unless_it_is_a_double_click(float pauseSeconds, bool isSelected)
    {
        SelectWish().Wait(pauseSeconds).PressPointer().Wait(seconds: 0.1f).ReleasePointer().Wait(seconds: 1);
        CheckSelection(isSelected);
    }

    /// <summary>Selects an item that Bu Nina wishes for, the only one in the bag, by a tap on the item bar.</summary>
    private GameDriver SelectWish() =>
        _driver.AddToBag(WishOf(GameDriver.Villager("Bu Nina")).name).FastTravelTo("Warteg").Wait(seconds: 1).Tap("bag1");

    /// <summary>
    /// Checks that a ring and a text show whether the item is selected, and that a tap on Bu Nina gives it to her only then.
    /// </summary>
    private void CheckSelection(bool isSelected)
    {
        Assert.Equal(isSelected, _driver.WaitFor<ItemSlotView>("bag1").IsHighlighted);
        Assert.Equal(isSelected, _driver.Find<Label>("overHead").Opacity > 0);

        _driver.TapWorld(GameDriver.FaceOf(GameDriver.Villager("Bu Nina"))).WaitUntil(static () => IsSpeaking);
        Assert.Equal(isSelected ? 0 : 1, SystemLocator.InventorySystem.BagSlots[0].Count);
    }

    /// <summary>An item that the villager wishes for as a gift.</summary>
    private static ItemData WishOf(WorldNpcActor villager) => SystemLocator.RelationSystem.Records[villager].ItemNeeds.At(1).itemData!;

    /// <summary>Drags an item from the item bar to a villager, and reads the answer.</summary>
    private void Give(string itemName, WorldNpcActor villager)
    {
        _driver.Drag(_driver.BarSlotOf(itemName), GameDriver.FaceOf(villager)).WaitFor<Widget>("talk");
        _driver.FinishDialog();
        _driver.Wait(seconds: 0.5f);
    }

    private static int RelationWith(string name) => SystemLocator.RelationSystem.Records[GameDriver.Villager(name)].Relation;
}
