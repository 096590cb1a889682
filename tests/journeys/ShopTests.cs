using System.Numerics;
using actor;
using audio;
using core;
using dialog;
using economy;
using environment;
using item;
using outfit;
using quest;
using relation;
using screens;
using time;
using userInterface;

namespace journeys;

/// <summary>Buying, selling and storing items.</summary>
public sealed class ShopTests : IDisposable
{
    private readonly GameDriver _driver = new();

    public ShopTests() => _driver.BeginGame();

    public void Dispose() => _driver.Dispose();

    private static InventorySystem Inventory => SystemLocator.InventorySystem;

    private static int Coins
    {
        get => GLOBAL.Player.GetCurrency(Currency.Money);
        set => GLOBAL.Player.SetCurrency(Currency.Money, value);
    }

    [Fact]
    public void Player_buys_larger_bag_sells_stack_and_stores_half_of_another_in_chest()
    {
        Coins = 900;
        _driver.FastTravelTo("Toserba").SetTime("10:00").TapVillager("Koh Afen").Tap("Belanja");
        string[] purchases =
            ["Tas Anyam", "Sabun Colek", "Senter", "Benang Jahit", "Buku Tulis", "Payung Lipat", "Pisang", "Pisang", "Pisang"];
        Array.ForEach(purchases, Buy);
        Assert.Equal(900 - purchases.Sum(PriceOf), Coins);
        Assert.Equal(6, Inventory.BagSlots.Count(static slot => slot.Count > 0));

        _driver.Tap("close").TapVillager("Koh Afen").Tap("Jual Barang").Wait(seconds: 0.2f);
        int before = Coins;
        _driver.Tap("sellButton");
        int shownPrice = _driver.Stage.Canvases.Find("sellButton") is TextButton button ? int.Parse(button.Text.Split(' ')[^1]) : 0;
        _driver.Tap("yes").Wait(seconds: 1);
        Assert.Equal((before + shownPrice, $"{before + shownPrice}"), (Coins, ((Chip)_driver.Stage.Canvases.Find("coins")!).Text));

        _driver.Tap("close").FastTravelTo("Rumah Ibu").TapWorld(GameDriver.CenterOf(ObjectNamed("Inventory"))).WaitUntilStanding();
        _driver.LongPress("slot6").Drag("leftPart", "chest1");
        Assert.Equal((2, 1), (Inventory.MomStorage.Slots[0].Count, Inventory.BagSlots[5].Count));
    }

    [Theory]
    [InlineData("Toserba", "Toserba")]
    [InlineData("Warteg", "Warteg")]
    [InlineData("Kafe", "Cafe")]
    [InlineData("Apotek", "Klinik")]
    [InlineData("Lapak Pancing", "Area 4")]
    [InlineData("Mebel", "Toko Furniture")]
    [InlineData("Jahit", "Tailor")]
    [InlineData("Salon", "Salon")]
    public void Each_shop_opens_at_its_counter_and_in_dialogue_with_its_keeper(string name, string place)
    {
        _driver.UnlockAllVillagers().FastTravelTo(place).SetTime("11:00").Wait(seconds: 1);
        PlaceObject counter = GLOBAL.CurrentScene.layout!.things.Single(placeObject => placeObject.shop?.name == name);

        GLOBAL.Player.Position = counter.front / WorldDrawable.DrawingUnits;
        GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
        _driver.Wait(seconds: 3); // until the place name is gone
        SceneObject sign = ObjectNamed($"counter of {name}").Children.Single(static child => child.Name == "Sign");
        _driver.TapWorld(sign.Children.Single().Position2D + new Vector2(0, 0.5f)).WaitUntilStanding();
        Assert.NotEqual("", _driver.KeeperText);
        _driver.Tap("close");

        _driver.TapVillager(counter.shop!.owner.name).Tap("Belanja").Tap("close");
    }

    [Fact]
    public void Too_few_coins_buy_nothing_with_reason_and_double_tap_pays_once()
    {
        int price = PriceOf("Nasi Bungkus");
        Coins = price - 1;
        KeeperLines keeperLines = Open("Warteg").says;
        _driver.DoubleTap("Nasi Bungkus");
        Assert.Equal((keeperLines.poor.Indonesia, price - 1, false), (_driver.KeeperText, Coins, _driver.CanUse("yes")));

        Coins = 2 * price;
        _driver.DoubleTap("Nasi Bungkus").DoubleTap("yes");
        Assert.Equal((keeperLines.thanks.Indonesia, price, 1), (_driver.KeeperText, Coins, Inventory.BagSlots[0].Count));
    }

    [Fact]
    public void Paid_item_without_room_in_bag_waits_in_overflow()
    {
        int price = PriceOf("Gorengan");
        Coins = 2 * price;
        Inventory.AddItem(Item("Gembor"), ItemQuality.Biasa, 4);
        Inventory.AddItem(Item("Gorengan"), ItemQuality.Biasa, 9);
        KeeperLines keeperLines = Open("Warteg").says;

        Buy("Gorengan");
        Assert.Equal((price, 10, true), (Coins, Inventory.BagSlots[4].Count, Inventory.Overflow.IsEmpty));
        Buy("Gorengan");
        _driver.Wait(seconds: 0.2f);
        Assert.Equal((0, 1, typeof(InventoryPanel)), (Coins, Inventory.Overflow.Slots[0].Count, UISystem.Panels.TopType));

        _driver.Drag("slot1", "sell").Tap("chest1").Tap("close");
        Assert.Equal((true, keeperLines.full.Indonesia), (Inventory.Overflow.IsEmpty, _driver.KeeperText));
    }

    [Fact]
    public void Shopkeeper_comments_on_leaving_without_purchase_or_after_sale()
    {
        Shop shop = Open("Warteg");
        _driver.Tap("close").Wait(seconds: 0.5f);
        Assert.Equal(shop.says.nothing.Indonesia, _driver.NotificationText);
        // The notification has to wait for the end of the dialogue, and is dropped because it is too old by then.
        _driver.TapVillager("Mama").Wait(seconds: 4);
        SystemLocator.DialogSystem.Abort();
        _driver.Wait(seconds: 2);
        Assert.Null(_driver.Stage.Canvases.Find("notification"));

        Inventory.AddItem(Item("Pisang"), ItemQuality.Biasa);
        UISystem.Panels.Push<DefaultShopPanel>(panel => panel.SetSell(shop.owner));
        _driver.Tap("sellButton").Tap("yes").Tap("close").Wait(seconds: 0.5f);
        Assert.Equal(shop.says.sells.Indonesia, _driver.NotificationText);
    }

    [Fact]
    public void Item_sold_from_bag_panel_disappears_from_sales_panel()
    {
        Inventory.AddItem(Item("Gorengan"), ItemQuality.Biasa, 50);
        UISystem.Panels.Push<DefaultShopPanel>(panel => panel.SetSell(_driver.Stage.Content.Get<Shop>("Warteg").owner));
        Assert.Equal(5, CountOffers());

        Inventory.AddItem(Item("Nasi Bungkus"), ItemQuality.Biasa);
        _driver.Drag("slot1", "sell").Drag("chest1", "sell").Tap("close");

        Assert.Equal(4, CountOffers());

        int CountOffers() => _driver.WaitFor<Widget>("sellButton").Parent!.Parent!.Children.Count(static card => card.IsVisible);
    }

    [Fact]
    public void Confirming_purchase_after_leaving_shop_buys_nothing()
    {
        Coins = 100;
        _driver.FastTravelTo("Warteg").SetTime("20:59");
        Assert.Equal(Open("Warteg").says.evening.Indonesia, _driver.KeeperText);
        _driver.Tap("Nasi Bungkus").Wait(seconds: 3);
        Assert.Equal("20:59", $"{Time.Now}"); // time stops while a shop is open

        GLOBAL.App.FastTravel(GLOBAL.MotherHouseScene);
        _driver.WaitForArrival("Rumah Ibu").Tap("yes");

        Assert.Equal((100, true), (Coins, Inventory.Bag.IsEmpty));
    }

    [Theory]
    [InlineData("Lemari Baju", true)]
    [InlineData("Kursi Rotan", false)]
    public void Furniture_with_function_is_marked_in_shop_and_sales_panel(string itemName, bool hasFunction)
    {
        Open("Mebel");
        Assert.Equal(hasFunction, _driver.WaitFor<Widget>(itemName).Find("use")!.IsVisible);
        _driver.Tap("close");

        Inventory.AddItem(Item(itemName), ItemQuality.Biasa);
        UISystem.Panels.Push<DefaultShopPanel>(panel => panel.SetSell(_driver.Stage.Content.Get<Shop>("Mebel").owner));
        _driver.Wait(seconds: 0.1f);
        Assert.Equal(hasFunction, _driver.WaitFor<Widget>("sellButton").Parent!.Find("use")!.IsVisible);
    }

    [Theory]
    [InlineData("Joran Bambu", "Joran Kayu", "Joran cuma satu")]
    [InlineData("Gembor", "Gembor", "Kebunmu masih butuh")]
    public void Only_tool_of_its_kind_cannot_be_sold_and_keeper_says_why(string tool, string replacement, string reason)
    {
        Inventory.AddItem(Item(tool), ItemQuality.Biasa);
        Shop shop = _driver.Stage.Content.Get<Shop>("Toserba");
        UISystem.Panels.Push<DefaultShopPanel>(panel => panel.SetSell(shop.owner));
        _driver.Tap("sellButton").Wait(seconds: 0.2f);
        Assert.Contains(reason, _driver.KeeperText);
        Assert.False(_driver.CanUse("yes"));

        Inventory.MomStorage.Add(ItemDatabase.CreateItem(Item(replacement), ItemQuality.Biasa)!);
        _driver.Tap("sellButton").Tap("yes").Wait(seconds: 0.2f);
        Assert.Equal((PriceOf(tool) / 2, true, false), (Coins, Inventory.Bag.IsEmpty, _driver.CanUse("sellButton")));
    }

    [Fact]
    public void Selling_last_item_wanted_by_villager_asks_first()
    {
        _driver.Stage.Content.Get<QuestData>("Belanjaan Ibu").Start();
        Inventory.AddItem(Item("Tempe"), ItemQuality.Biasa, 2);
        string mother = GameDriver.Villager("Mama").Name;
        _driver.Drag("bag1", "sell").WaitFor<Widget>("no");
        Assert.Contains(mother, _driver.PopUpText);
        _driver.Tap("no");

        UISystem.Panels.Push<DefaultShopPanel>(panel => panel.SetSell(_driver.Stage.Content.Get<Shop>("Toserba").owner));
        _driver.Tap("sellButton").WaitFor<Widget>("yes");
        Assert.DoesNotContain(mother, _driver.PopUpText);
        _driver.Tap("yes").Tap("sellButton").WaitFor<Widget>("no");
        Assert.Contains(mother, _driver.PopUpText);
        _driver.Tap("no");
        Assert.Equal(1, Inventory.CountInBag(Item("Tempe")));
    }

    [Fact]
    public void Focus_ring_of_shop_item_stays_on_its_own_shelf()
    {
        SystemLocator.Get<IShopPanels>()!.OpenShop(_driver.Stage.Content.Get<Shop>("Toserba"), keeper: null);
        _driver.Wait(seconds: 0.5f).PressKeys(Key.Down);
        Button focused = Assert.IsAssignableFrom<Button>(_driver.Stage.Input.Focused);
        Vector2 ring = (focused.Size + 2 * new Vector2(focused.Look.FocusRingGap)) * focused.Look.HoverScale;
        Assert.True(ring.X <= focused.Size.X && ring.Y <= focused.Size.Y);
    }

    [Fact]
    public void Unattended_shop_reports_missing_coins_and_still_buys_and_sells()
    {
        Coins = PriceOf("Tempe") - 1;
        Inventory.AddItem(Item("Gorengan"), ItemQuality.Biasa);
        _driver.FastTravelTo("Toserba");
        SystemLocator.GameClock.Set(Time.Parse("12:10"), Date.DayOne with { date = 5 }); // Friday lunch: the keeper is out
        GLOBAL.Player.Position = new Vector2(472, 136) / WorldDrawable.DrawingUnits;
        _driver.Wait(seconds: 1).PressKeys(Key.E).Tap("Tempe").Wait(seconds: 0.5f);
        Assert.Contains("Uangku kurang", _driver.NotificationText);

        _driver.Tap("sellItems").Tap("sellButton").Tap("yes").Tap("close").Tap("Tempe").Tap("yes");
        Assert.Equal((1, PriceOf("Gorengan") / 2 - 1), (Inventory.CountInBag(Item("Tempe")), Coins));
    }

    [Fact]
    public void Buying_clothes_plays_coin_sound()
    {
        Coins = 500;
        Open("Jahit");
        _driver.Tap("Kaos Garis").Tap("price of Kaos Garis").Tap("yes");
        Assert.Contains(_driver.Stage.Sounds.Playing, static source => source.Sound == GLOBAL.SoundLibrary.earnCoins);
    }

    [Fact]
    public void Shop_tutorial_ends_after_purchase_of_one_item()
    {
        Coins = PriceOf("Nasi Bungkus");
        int completions = 0;
        Shop shop = _driver.Stage.Content.Get<Shop>("Warteg");
        UISystem.Panels.Push<DefaultShopPanel>(panel => panel.SetTutorial(shop, Item("Nasi Bungkus"), () => completions++));

        Buy("Nasi Bungkus");

        Assert.Equal((1, typeof(HUD), 0), (completions, UISystem.Panels.TopType, Coins));
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void Haircut_costs_ticket_and_hour_but_no_ticket_during_quest_for_new_hair(bool isFree, int ticketsLeft)
    {
        if (isFree) _driver.Stage.Content.Get<QuestData>("Rambut Baru").Start();
        GLOBAL.Player.SetCurrency(Currency.Ticket, 1);
        _driver.UnlockAllVillagers().FastTravelTo("Salon").SetTime("11:00");
        GameDriver.Villager("Teh Lilis").AddRelation(1000);
        Open("Salon");

        _driver.Tap("Ikal Panjang").Tap("price of Ikal Panjang").Tap("yes");
        _driver.WaitFor<Widget>("phone");

        Assert.Equal(("Ikal Panjang", ticketsLeft, "12:00"),
            (GLOBAL.Player.GetCostume(CostumeType.Hair)!.name, GLOBAL.Player.GetCurrency(Currency.Ticket), $"{Time.Now}"));
    }

    private ItemData Item(string name) => _driver.Stage.Content.Get<ItemData>(name);
    private int PriceOf(string itemName) => Item(itemName).price.Money;
    private void Buy(string itemName) => _driver.Tap(itemName).Tap("yes");

    private Shop Open(string name)
    {
        Shop shop = _driver.Stage.Content.Get<Shop>(name);
        SystemLocator.Get<IShopPanels>()!.OpenShop(shop, shop.owner);
        _driver.Wait(seconds: 0.1f);
        return shop;
    }

    private SceneObject ObjectNamed(string name) =>
        _driver.Stage.Scenes.SelectMany(static scene => scene.Roots).Single(sceneObject => sceneObject.Name == name);
}
