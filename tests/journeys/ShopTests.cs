/*
 * Plays shopping journeys through the user interface and compares coins, bag, chest and the
 * keeper's words with values from the game's own content. Tests set Coins or fill the bag, then
 * open a shop by walking and talking, through Open, or by pushing a DefaultShopPanel directly.
 * After that they tap elements by name and mostly answer the confirmation with "yes" or "no".
 * Coins and Inventory read the running game through static access, so the constructor begins a
 * game before a test body runs. Expected amounts are computed with PriceOf, so the balance of a
 * test follows when a price changes.
 */
using System.Numerics;
using actor;
using audio;
using core;
using dialog;
using economy;
using environment;
using item;
using outfit;
using relation;
using screens;
using time;
using userInterface;
using static shared.ItemNames;

namespace journeys;

/// <summary>Buying, selling and storing items.</summary>
public sealed class ShopTests : IDisposable
{
    private readonly GameDriver _driver = new();

    /// <summary>
    /// xUnit constructs the class anew for every test and for every row of a theory, so each of
    /// them begins its own game.
    /// </summary>
    public ShopTests() => _driver.BeginGame();

    public void Dispose() => _driver.Dispose();

    /// <summary>
    /// Looked up at each access instead of being kept, so it is whatever system the locator holds
    /// at that moment.
    /// </summary>
    private static InventorySystem Inventory => SystemLocator.InventorySystem;

    /// <summary>
    /// Setting replaces the balance and does not add to it, which lets a test choose an exact
    /// amount such as one coin too few.
    /// </summary>
    private static int Coins
    {
        get => GLOBAL.Player.GetCurrency(Currency.Money);
        set => GLOBAL.Player.SetCurrency(Currency.Money, value);
    }

    [Fact]
    public void Larger_bag_makes_room_for_more_than_five_kinds_of_items()
    {
        Coins = 900;
        _driver.FastTravelTo("Toserba").SetTime("10:00").TapVillager("Koh Afen").Tap("Belanja");
        string[] purchases = [Basket, Soap, Flashlight, "Benang Jahit", Notebook, "Payung Lipat", Banana, Banana, Banana];
        Array.ForEach(purchases, Buy);

        // The sum runs over the list as it stands, so the banana's price is counted three times.
        Assert.Equal(900 - purchases.Sum(PriceOf), Coins);
        // Nine purchases of seven kinds fill six slots, so one kind takes up no slot of the bag.
        Assert.Equal(6, Inventory.BagSlots.Count(static slot => slot.Count > 0)); // the bananas share a slot
    }

    [Fact]
    public void Sold_item_pays_its_displayed_price()
    {
        _driver.AddToBag(Soap).FastTravelTo("Toserba").SetTime("10:00").TapVillager("Koh Afen").Tap("Jual Barang").Wait(seconds: 0.2f);
        _driver.Tap("sellButton");
        var sellButton = (TextButton)_driver.Stage.Canvases.Find("sellButton")!;
        // The price is the last word on the button: a text that ends in " 12" gives 12. It is read
        // before the sale is confirmed, because the card may be gone afterwards.
        int displayedPrice = int.Parse(sellButton.Text.Split(' ')[^1]);
        _driver.Tap("yes").Wait(seconds: 1);

        // No coins were set here, so this also relies on a new game starting with none.
        Assert.Equal(displayedPrice, Coins);
        Assert.Equal($"{displayedPrice}", ((Chip)_driver.Stage.Canvases.Find("coins")!).Text);
        Assert.Equal(0, _driver.CountInBag(Soap));
    }

    [Fact]
    public void Long_press_splits_stack_and_one_part_can_be_put_into_chest()
    {
        _driver.AddToBag(Banana, 3).TapWorld(GameDriver.CenterOf(ObjectNamed("Inventory"))).WaitUntilStanding();
        // An odd stack shows which part is larger: of three bananas the left part takes two into
        // the chest, and one stays in the bag.
        _driver.LongPress("slot1").Drag("leftPart", "chest1");

        // Names on the screen count from one and slots from zero, so "chest1" is Slots[0].
        Assert.Equal((2, 1), (Inventory.MomStorage.Slots[0].Count, _driver.CountInBag(Banana)));
    }

    /// <summary>
    /// The first value is the shop's name and the second the place to travel to. They may differ:
    /// "Kafe" is found in "Cafe".
    /// </summary>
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
        // Single also checks the layout: it throws if the scene has no counter for this shop, or
        // two.
        PlaceObject counter = GLOBAL.CurrentScene.layout!.things.Single(placeObject => placeObject.shop?.name == name);

        // The layout measures in drawing units, the player's position in world units, hence the
        // division.
        GLOBAL.Player.Position = counter.front / WorldDrawable.DrawingUnits;
        // The player was put there without walking, so the camera is activated on her again to
        // bring the counter into view for the tap.
        GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
        _driver.Wait(seconds: 3); // until the place name is gone
        SceneObject sign = ObjectNamed($"counter of {name}").Children.Single(static child => child.Name == "Sign");
        // Y points up in the world, so the tap lands half a unit above the position of the sign's
        // child.
        _driver.TapWorld(sign.Children.Single().Position2D + new Vector2(0, 0.5f)).WaitUntilStanding();
        Assert.NotEqual("", _driver.KeeperText);
        _driver.Tap("close");

        // The second way in: the same shop must open from the keeper's dialogue as well.
        _driver.TapVillager(counter.shop!.owner.name).Tap("Belanja").Tap("close");
    }

    [Fact]
    public void Too_few_coins_buy_nothing_and_keeper_says_why()
    {
        // One coin less than the price is the highest balance that must still be refused.
        Coins = PriceOf(PackedRice) - 1;
        Shop shop = Open("Warteg");
        _driver.DoubleTap(PackedRice);

        Assert.Equal(shop.says.poor.Indonesia, _driver.KeeperText);
        Assert.Equal(PriceOf(PackedRice) - 1, Coins);
        // The refusal comes at the first step, before there is a "yes" to tap.
        Assert.False(_driver.IsConfirmationOpen);
    }

    [Fact]
    public void Double_taps_buy_only_one_item()
    {
        // Enough for two, so that a second purchase would succeed and show: the balance would be 0
        // instead of one price.
        Coins = 2 * PriceOf(PackedRice);
        Shop shop = Open("Warteg");
        _driver.DoubleTap(PackedRice).DoubleTap("yes");

        Assert.Equal(shop.says.thanks.Indonesia, _driver.KeeperText);
        Assert.Equal(PriceOf(PackedRice), Coins);
        Assert.Equal(1, _driver.CountInBag(PackedRice));
    }

    [Fact]
    public void Paid_item_without_room_in_bag_waits_in_overflow()
    {
        int maxStack = Item(Fritter).maxStack;
        Coins = 2 * PriceOf(Fritter);
        // The cans take the other slots, so only the gap in the fritter stack is left. With a
        // maximum of 10, the bag starts with 9, the first purchase makes 10 and the second finds
        // no room.
        _driver.AddToBag(WateringCan, 4).AddToBag(Fritter, maxStack - 1); // room for only one more
        Shop shop = Open("Warteg");

        // The first fritter fills the bag.
        Buy(Fritter);
        Assert.Equal(maxStack, _driver.CountInBag(Fritter));
        Assert.True(Inventory.Overflow.IsEmpty);

        // The second one is paid, and the bag opens.
        Buy(Fritter);
        _driver.Wait(seconds: 0.2f);
        // Both fritters are paid for, 2 prices minus 2 prices, though only one of them reached the
        // bag.
        Assert.Equal((0, 1), (Coins, Inventory.Overflow.Slots[0].Count));
        Assert.Equal(typeof(InventoryPanel), UISystem.Panels.TopType);

        // When the player has sold something, the fritter fits, and the shopkeeper comments on the full bag.
        _driver.Drag("slot1", "sell").Tap("chest1").Tap("close");
        Assert.True(Inventory.Overflow.IsEmpty);
        Assert.Equal(shop.says.full.Indonesia, _driver.KeeperText);
    }

    [Fact]
    public void Shopkeeper_comments_on_leaving_without_purchase()
    {
        Shop shop = Open("Warteg");
        _driver.Tap("close").Wait(seconds: 0.5f);
        // The shop is closed by now, so the words arrive as a notification and not as KeeperText.
        Assert.Equal(shop.says.nothing.Indonesia, _driver.NotificationText);
    }

    [Fact]
    public void Comment_of_shopkeeper_is_dropped_after_a_long_dialogue()
    {
        Open("Warteg");
        // The dialogue starts before the comment is shown and lasts longer than the comment may
        // wait.
        _driver.Tap("close").TapVillager("Mama").Wait(seconds: 4);
        SystemLocator.DialogSystem.Abort();
        // Time enough for a late comment to appear: without a dialogue it is there after half a
        // second.
        _driver.Wait(seconds: 2);
        Assert.Null(_driver.Stage.Canvases.Find("notification"));
    }

    [Fact]
    public void Shopkeeper_comments_on_sale()
    {
        Shop shop = _driver.Stage.Content.Get<Shop>("Warteg");
        _driver.AddToBag(Banana);
        // The sales panel needs only the owner, so the test neither travels nor depends on opening
        // hours.
        UISystem.Panels.Push<DefaultShopPanel>(panel => panel.SetSell(shop.owner));
        _driver.Tap("sellButton").Tap("yes").Tap("close").Wait(seconds: 0.5f);
        Assert.Equal(shop.says.sells.Indonesia, _driver.NotificationText);
    }

    [Fact]
    public void Item_sold_from_bag_panel_disappears_from_sales_panel()
    {
        _driver.AddToBag(Fritter, 50);
        UISystem.Panels.Push<DefaultShopPanel>(panel => panel.SetSell(_driver.Stage.Content.Get<Shop>("Warteg").owner));
        // There is one card for each stack, not for each item: fifty fritters make five.
        Assert.Equal(5, CountOffers());

        _driver.AddToBag(PackedRice);
        _driver.Drag("slot1", "sell").Drag("chest1", "sell").Tap("close");

        // One stack of fritters is gone, and the rice, sold as well, has left no card behind.
        Assert.Equal(4, CountOffers());

        // Climbs from the button to its card and on to the container of the cards. Hidden children
        // are left out, so a card counts only while it is offered.
        int CountOffers() => _driver.WaitFor<Widget>("sellButton").Parent!.Parent!.Children.Count(static card => card.IsVisible);
    }

    [Fact]
    public void Confirming_purchase_after_leaving_shop_buys_nothing()
    {
        Coins = 100;
        // One minute before nine, so the keeper greets with the evening line, and a running clock
        // would soon show another hour.
        _driver.FastTravelTo("Warteg").SetTime("20:59");
        Assert.Equal(Open("Warteg").says.evening.Indonesia, _driver.KeeperText);
        _driver.Tap(PackedRice).Wait(seconds: 3);
        Assert.Equal("20:59", $"{Time.Now}"); // time stops while a shop is open

        // She leaves while the question is still open. It is answered only after the arrival, when
        // "yes" must no longer lead to a sale.
        GLOBAL.App.FastTravel(GLOBAL.MotherHouseScene);
        _driver.WaitForArrival("Rumah Ibu").Tap("yes");

        Assert.Equal(100, Coins);
        Assert.True(Inventory.Bag.IsEmpty);
    }

    [Theory]
    [InlineData("Lemari Baju", true)]
    [InlineData("Kursi Rotan", false)]
    public void Furniture_with_function_is_marked_in_shop_and_sales_panel(string itemName, bool hasFunction)
    {
        Open("Mebel");
        // The mark exists on both kinds of furniture, and only its visibility tells them apart.
        Assert.Equal(hasFunction, _driver.WaitFor<Widget>(itemName).Find("use")!.IsVisible);
        _driver.Tap("close");

        _driver.AddToBag(itemName);
        UISystem.Panels.Push<DefaultShopPanel>(panel => panel.SetSell(_driver.Stage.Content.Get<Shop>("Mebel").owner));
        _driver.Wait(seconds: 0.1f);
        // The item is the only thing in the bag, so the sell button that is found belongs to its
        // card.
        Assert.Equal(hasFunction, _driver.WaitFor<Widget>("sellButton").Parent!.Find("use")!.IsVisible);
    }

    [Theory]
    [InlineData(BambooRod, WoodenRod, "Joran cuma satu")] // "Your only rod"
    [InlineData(WateringCan, WateringCan, "Kebunmu masih butuh")] // "Your garden still needs it"
    public void Only_tool_of_its_kind_cannot_be_sold_and_keeper_says_why(string tool, string replacement, string reason)
    {
        _driver.AddToBag(tool);
        Shop shop = _driver.Stage.Content.Get<Shop>("Toserba");
        UISystem.Panels.Push<DefaultShopPanel>(panel => panel.SetSell(shop.owner));
        _driver.Tap("sellButton").Wait(seconds: 0.2f);
        Assert.Contains(reason, _driver.KeeperText);
        Assert.False(_driver.IsConfirmationOpen);

        // The replacement goes into the chest, which shows that tools at home count too and leaves
        // the bag with nothing but the tool to be sold.
        Inventory.MomStorage.Add(ItemDatabase.CreateItem(Item(replacement), ItemQuality.Biasa)!);
        _driver.Tap("sellButton").Tap("yes").Wait(seconds: 0.2f);
        // A sale pays half the price, rounded down: 25 would give 12. The balance was zero before.
        Assert.Equal(PriceOf(tool) / 2, Coins);
        Assert.True(Inventory.Bag.IsEmpty);
        Assert.False(_driver.CanUse("sellButton")); // nothing is left to sell
    }

    [Fact]
    public void Selling_whole_stack_wanted_by_villager_asks_first()
    {
        _driver.StartQuest("Belanjaan Ibu"); // asks for one tempeh
        // Selling the whole stack would leave none for the quest, though one of the two could be
        // spared.
        _driver.AddToBag(Tempeh, 2).Drag(_driver.BarSlotOf(Tempeh), "sell").WaitFor<Widget>("no");

        Assert.Contains(GameDriver.Villager("Mama").Name, _driver.PopUpText);
        _driver.Tap("no");
        Assert.Equal(2, _driver.CountInBag(Tempeh));
    }

    [Fact]
    public void Sales_panel_names_villager_only_before_last_wanted_item_is_sold()
    {
        _driver.StartQuest("Belanjaan Ibu"); // asks for one tempeh
        _driver.AddToBag(Tempeh, 2);
        string mother = GameDriver.Villager("Mama").Name;
        UISystem.Panels.Push<DefaultShopPanel>(panel => panel.SetSell(_driver.Stage.Content.Get<Shop>("Toserba").owner));

        // This panel sells one at a time: the first sale leaves the tempeh that is wanted, so the
        // question names nobody. The second would take the last one.
        _driver.Tap("sellButton").WaitFor<Widget>("yes");
        Assert.DoesNotContain(mother, _driver.PopUpText);

        _driver.Tap("yes").Tap("sellButton").WaitFor<Widget>("no");
        Assert.Contains(mother, _driver.PopUpText);
    }

    [Fact]
    public void Focus_ring_of_shop_item_stays_on_its_own_shelf()
    {
        SystemLocator.Get<IShopPanels>()!.OpenShop(_driver.Stage.Content.Get<Shop>("Toserba"), keeper: null);
        _driver.Wait(seconds: 0.5f).PressKeys(Key.Down);
        Button focused = Assert.IsAssignableFrom<Button>(_driver.Stage.Input.Focused);
        // The gap is added on both sides, then the whole is scaled. A button 100 wide with a gap
        // of -4 and a scale of 1.05 gives 96.6, which fits; a gap of 4 would give 113.4 and reach
        // the neighbours.
        Vector2 ring = (focused.Size + 2 * new Vector2(focused.Look.FocusRingGap)) * focused.Look.HoverScale;
        Assert.True(ring.X <= focused.Size.X && ring.Y <= focused.Size.Y);
    }

    [Fact]
    public void Unattended_shop_reports_missing_coins_and_still_buys_and_sells()
    {
        Coins = PriceOf(Tempeh) - 1;
        _driver.AddToBag(Fritter);
        _driver.FastTravelTo("Toserba");
        // Set after the journey, so that travelling cannot move the clock out of the lunch break.
        SystemLocator.GameClock.Set(Time.Parse("12:10"), Date.DayOne with { date = 5 }); // Friday lunch: the keeper is out
        Vector2 counter = new Vector2(472, 136) / WorldDrawable.DrawingUnits;
        GLOBAL.Player.Position = counter;
        _driver.Wait(seconds: 1).PressKeys(Key.E).Tap(Tempeh).Wait(seconds: 0.5f);
        Assert.Contains("Uangku kurang", _driver.NotificationText); // "I haven't got enough"

        _driver.Tap("sellItems").Tap("sellButton").Tap("yes").Tap("close").Tap(Tempeh).Tap("yes");
        // She had one coin less than the tempeh costs and got half the fritter's price, so after
        // paying she has that half minus one.
        Assert.Equal((1, PriceOf(Fritter) / 2 - 1), (_driver.CountInBag(Tempeh), Coins));
    }

    [Fact]
    public void Buying_clothes_plays_coin_sound()
    {
        Coins = 500;
        Open("Jahit");
        _driver.Tap("Kaos Garis").Tap("price of Kaos Garis").Tap("yes");
        // Checked right after the tap, while the sound can still be playing.
        Assert.Contains(_driver.Stage.Sounds.Playing, static source => source.Sound == GLOBAL.SoundLibrary.earnCoins);
    }

    [Fact]
    public void Shop_tutorial_ends_after_purchase_of_one_item()
    {
        Coins = PriceOf(PackedRice);
        int completions = 0;
        Shop shop = _driver.Stage.Content.Get<Shop>("Warteg");
        // The callback counts instead of setting a flag, so a tutorial that completes twice fails
        // too.
        UISystem.Panels.Push<DefaultShopPanel>(panel => panel.SetTutorial(shop, Item(PackedRice), () => completions++));

        Buy(PackedRice);

        // The HUD on top shows that the panel went away without a tap on "close".
        Assert.Equal((1, typeof(HUD), 0), (completions, UISystem.Panels.TopType, Coins));
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void Haircut_costs_ticket_and_hour_but_no_ticket_during_quest_for_new_hair(bool isFree, int ticketsLeft)
    {
        // The quest must be running before the haircut is chosen, as it decides whether the ticket
        // is taken.
        if (isFree) _driver.StartQuest("Rambut Baru");
        GLOBAL.Player.SetCurrency(Currency.Ticket, 1);
        _driver.UnlockAllVillagers().FastTravelTo("Salon").SetTime("11:00");
        GameDriver.Villager("Teh Lilis").AddRelation(1000);
        Open("Salon");

        _driver.Tap("Ikal Panjang").Tap("price of Ikal Panjang").Tap("yes");
        _driver.WaitForVillage();

        // The hour passes in both cases, 11:00 to 12:00; only the ticket depends on the quest.
        Assert.Equal(("Ikal Panjang", ticketsLeft, "12:00"),
            (GLOBAL.Player.GetCostume(CostumeType.Hair)!.name, GLOBAL.Player.GetCurrency(Currency.Ticket), $"{Time.Now}"));
    }

    private ItemData Item(string name) => _driver.Stage.Content.Get<ItemData>(name);
    private int PriceOf(string itemName) => Item(itemName).price.Money;
    /// <summary>
    /// Needs an open shop that shows the item. It does not check that the purchase succeeded, so
    /// the callers look at coins or bag.
    /// </summary>
    private void Buy(string itemName) => _driver.Tap(itemName).Tap("yes");

    /// <summary>
    /// Opens the shop with its owner as keeper, wherever the player is, and returns it so that the
    /// test can compare the keeper's lines.
    /// </summary>
    private Shop Open(string name)
    {
        Shop shop = _driver.Stage.Content.Get<Shop>(name);
        SystemLocator.Get<IShopPanels>()!.OpenShop(shop, shop.owner);
        _driver.Wait(seconds: 0.1f);
        return shop;
    }

    /// <summary>
    /// Looks at the roots of all scenes on the stage, not at their children, and throws if the name
    /// is missing or used twice.
    /// </summary>
    private SceneObject ObjectNamed(string name) =>
        _driver.Stage.Scenes.SelectMany(static scene => scene.Roots).Single(sceneObject => sceneObject.Name == name);
}
