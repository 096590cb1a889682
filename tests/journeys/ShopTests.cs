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
    private readonly Play _play = new();

    public ShopTests() => _play.BeginGame();

    public void Dispose() => _play.Dispose();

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
        _play.RideTo("Toserba").At("10:00").TapVillager("Koh Afen").Tap("Belanja");
        string[] things =
            ["Tas Anyam", "Sabun Colek", "Senter", "Benang Jahit", "Buku Tulis", "Payung Lipat", "Pisang", "Pisang", "Pisang"];
        Array.ForEach(things, Buy);
        Assert.Equal(900 - things.Sum(PriceOf), Coins);
        Assert.Equal(6, Inventory.BagSlots.Count(static slot => slot.Count > 0));

        _play.Tap("close").TapVillager("Koh Afen").Tap("Jual Barang").Wait(seconds: 0.2f);
        int before = Coins;
        _play.Tap("sellIt");
        int shown = _play.Stage.Canvases.Find("sellIt") is TextButton button ? int.Parse(button.Text.Split(' ')[^1]) : 0;
        _play.Tap("yes").Wait(seconds: 1);
        Assert.Equal((before + shown, $"{before + shown}"), (Coins, ((Chip)_play.Stage.Canvases.Find("coins")!).Text));

        _play.Tap("close").RideTo("Rumah Ibu").TapWorld(Play.MiddleOf(InPlace("Inventory"))).Stand();
        _play.Hold("slot6").Drag("leftPart", "chest1");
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
        _play.LetEverybodyCome().RideTo(place).At("11:00").Wait(seconds: 1);
        PlaceObject counter = GLOBAL.CurrentScene.layout!.things.Single(thing => thing.shop?.name == name);

        GLOBAL.Player.Position = counter.front / WorldDrawable.DrawingUnits;
        GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
        _play.Wait(seconds: 3); // until the place name is gone
        Vector3 sign = InPlace($"counter of {name}").Children.Single(static part => part.Name == "Sign").Children.Single().Position;
        _play.TapWorld(new Vector2(sign.X, sign.Y + 0.5f)).Stand();
        Assert.NotEqual("", Said);
        _play.Tap("close");

        _play.TapVillager(counter.shop!.owner.name).Tap("Belanja").Tap("close");
    }

    [Fact]
    public void Too_few_coins_buy_nothing_with_reason_and_double_tap_pays_once()
    {
        int price = PriceOf("Nasi Bungkus");
        Coins = price - 1;
        KeeperLines says = Open("Warteg").says;
        _play.DoubleTap("Nasi Bungkus");
        Assert.Equal((says.poor.Indonesia, price - 1, false), (Said, Coins, _play.Has("yes")));

        Coins = 2 * price;
        _play.DoubleTap("Nasi Bungkus").DoubleTap("yes");
        Assert.Equal((says.thanks.Indonesia, price, 1), (Said, Coins, Inventory.BagSlots[0].Count));
    }

    [Fact]
    public void Paid_item_without_room_in_bag_waits_in_overflow()
    {
        int price = PriceOf("Gorengan");
        Coins = 2 * price;
        Inventory.AddItem(Item("Gembor"), ItemQuality.Biasa, 4);
        Inventory.AddItem(Item("Gorengan"), ItemQuality.Biasa, 9);
        KeeperLines says = Open("Warteg").says;

        Buy("Gorengan");
        Assert.Equal((price, 10, true), (Coins, Inventory.BagSlots[4].Count, Inventory.Overflow.IsEmpty));
        Buy("Gorengan");
        _play.Wait(seconds: 0.2f);
        Assert.Equal((0, 1, typeof(InventoryPanel)), (Coins, Inventory.Overflow.Slots[0].Count, UISystem.Panels.TopType));

        _play.Drag("slot1", "sell").Tap("chest1").Tap("close");
        Assert.Equal((true, says.full.Indonesia), (Inventory.Overflow.IsEmpty, Said));
    }

    [Fact]
    public void Shopkeeper_comments_on_leaving_without_purchase_or_after_sale()
    {
        Shop shop = Open("Warteg");
        _play.Tap("close").Wait(seconds: 0.5f);
        Assert.Equal(shop.says.nothing.Indonesia, _play.News);
        // The notification has to wait for the end of the dialogue, and is dropped because it is too old by then.
        _play.TapVillager("Mama").Wait(seconds: 4);
        SystemLocator.DialogSystem.Abort();
        _play.Wait(seconds: 2);
        Assert.Null(_play.Stage.Canvases.Find("notification"));

        Inventory.AddItem(Item("Pisang"), ItemQuality.Biasa);
        UISystem.Panels.Push<DefaultShopPanel>(panel => panel.SetSell(shop.owner));
        _play.Tap("sellIt").Tap("yes").Tap("close").Wait(seconds: 0.5f);
        Assert.Equal(shop.says.sells.Indonesia, _play.News);
    }

    [Fact]
    public void Item_sold_from_bag_panel_disappears_from_sales_panel()
    {
        Inventory.AddItem(Item("Gorengan"), ItemQuality.Biasa, 50);
        UISystem.Panels.Push<DefaultShopPanel>(panel => panel.SetSell(_play.Stage.Content.Get<Shop>("Warteg").owner));
        Assert.Equal(5, OnTable());

        Inventory.AddItem(Item("Nasi Bungkus"), ItemQuality.Biasa);
        _play.Drag("slot1", "sell").Drag("chest1", "sell").Tap("close");

        Assert.Equal(4, OnTable());

        int OnTable() => _play.See<Widget>("sellIt").Parent!.Parent!.Children.Count(static card => card.IsVisible);
    }

    [Fact]
    public void Confirming_purchase_after_leaving_shop_buys_nothing()
    {
        Coins = 100;
        _play.RideTo("Warteg").At("20:59");
        Assert.Equal(Open("Warteg").says.evening.Indonesia, Said);
        _play.Tap("Nasi Bungkus").Wait(seconds: 3);
        Assert.Equal("20:59", $"{Time.Now}"); // time stops while a shop is open

        GLOBAL.App.FastTravel(GLOBAL.MotherHouseScene);
        _play.Arrive("Rumah Ibu").Tap("yes");

        Assert.Equal((100, true), (Coins, Inventory.Bag.IsEmpty));
    }

    [Theory]
    [InlineData("Lemari Baju", true)]
    [InlineData("Kursi Rotan", false)]
    public void Furniture_with_function_is_marked_in_shop_and_sales_panel(string thing, bool isOfUse)
    {
        Open("Mebel");
        Assert.Equal(isOfUse, _play.See<Widget>(thing).Find("use")!.IsVisible);
        _play.Tap("close");

        Inventory.AddItem(Item(thing), ItemQuality.Biasa);
        UISystem.Panels.Push<DefaultShopPanel>(panel => panel.SetSell(_play.Stage.Content.Get<Shop>("Mebel").owner));
        _play.Wait(seconds: 0.1f);
        Assert.Equal(isOfUse, _play.See<Widget>("sellIt").Parent!.Find("use")!.IsVisible);
    }

    [Theory]
    [InlineData("Joran Bambu", "Joran Kayu", "Joran cuma satu")]
    [InlineData("Gembor", "Gembor", "Kebunmu masih butuh")]
    public void Only_tool_of_its_kind_cannot_be_sold_and_keeper_says_why(string tool, string another, string why)
    {
        Inventory.AddItem(Item(tool), ItemQuality.Biasa);
        Shop shop = _play.Stage.Content.Get<Shop>("Toserba");
        UISystem.Panels.Push<DefaultShopPanel>(panel => panel.SetSell(shop.owner));
        _play.Tap("sellIt").Wait(seconds: 0.2f);
        Assert.Contains(why, Said);
        Assert.False(_play.Has("yes"));

        Inventory.MomStorage.Add(ItemDatabase.CreateItem(Item(another), ItemQuality.Biasa)!);
        _play.Tap("sellIt").Tap("yes").Wait(seconds: 0.2f);
        Assert.Equal((PriceOf(tool) / 2, true, false), (Coins, Inventory.Bag.IsEmpty, _play.Has("sellIt")));
    }

    [Fact]
    public void Selling_last_item_wanted_by_villager_asks_first()
    {
        _play.Stage.Content.Get<QuestData>("Belanjaan Ibu").Start();
        Inventory.AddItem(Item("Tempe"), ItemQuality.Biasa, 2);
        string mother = Play.Villager("Mama").Name;
        _play.Drag("bag1", "sell").See<Widget>("no");
        Assert.Contains(mother, Question());
        _play.Tap("no");

        UISystem.Panels.Push<DefaultShopPanel>(panel => panel.SetSell(_play.Stage.Content.Get<Shop>("Toserba").owner));
        _play.Tap("sellIt").See<Widget>("yes");
        Assert.DoesNotContain(mother, Question());
        _play.Tap("yes").Tap("sellIt").See<Widget>("no");
        Assert.Contains(mother, Question());
        _play.Tap("no");
        Assert.Equal(1, Inventory.CountInBag(Item("Tempe")));

        string Question() => ((Label)_play.Stage.Canvases.Find("words")!).Text;
    }

    [Fact]
    public void Focus_ring_of_shop_item_stays_on_its_own_shelf()
    {
        SystemLocator.Get<IShopPanels>()!.OpenShop(_play.Stage.Content.Get<Shop>("Toserba"), keeper: null);
        _play.Wait(seconds: 0.5f).Strike(Key.Down);
        Button chosen = Assert.IsAssignableFrom<Button>(_play.Stage.Input.Focused);
        Vector2 ring = (chosen.Size + 2 * new Vector2(chosen.Look.RingGap)) * chosen.Look.HoverScale;
        Assert.True(ring.X <= chosen.Size.X && ring.Y <= chosen.Size.Y);
    }

    [Fact]
    public void Unattended_shop_reports_missing_coins_and_still_buys_and_sells()
    {
        Coins = PriceOf("Tempe") - 1;
        Inventory.AddItem(Item("Gorengan"), ItemQuality.Biasa);
        _play.RideTo("Toserba");
        SystemLocator.GameClock.Set(Time.Parse("12:10"), Date.DayOne with { date = 5 }); // Friday lunch: the keeper is out
        GLOBAL.Player.Position = new Vector2(472, 136) / WorldDrawable.DrawingUnits;
        _play.Wait(seconds: 1).Strike(Key.E).Tap("Tempe").Wait(seconds: 0.5f);
        Assert.Contains("Uangku kurang", _play.News);

        _play.Tap("sellThings").Tap("sellIt").Tap("yes").Tap("close").Tap("Tempe").Tap("yes");
        Assert.Equal((1, PriceOf("Gorengan") / 2 - 1), (Inventory.CountInBag(Item("Tempe")), Coins));
    }

    [Fact]
    public void Buying_clothes_plays_coin_sound()
    {
        Coins = 500;
        Open("Jahit");
        _play.Tap("Kaos Garis").Tap("price of Kaos Garis").Tap("yes");
        Assert.Contains(_play.Stage.Sounds.Playing, static one => one.Sound == GLOBAL.SoundLibrary.earnCoins);
    }

    [Fact]
    public void Shop_tutorial_ends_after_purchase_of_one_item()
    {
        Coins = PriceOf("Nasi Bungkus");
        int done = 0;
        Shop shop = _play.Stage.Content.Get<Shop>("Warteg");
        UISystem.Panels.Push<DefaultShopPanel>(panel => panel.SetTutorial(shop, Item("Nasi Bungkus"), () => done++));

        Buy("Nasi Bungkus");

        Assert.Equal((1, typeof(HUD), 0), (done, UISystem.Panels.TopType, Coins));
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void Haircut_costs_ticket_and_hour_but_no_ticket_during_quest_for_new_hair(bool isTreat, int left)
    {
        if (isTreat) _play.Stage.Content.Get<QuestData>("Rambut Baru").Start();
        GLOBAL.Player.SetCurrency(Currency.Ticket, 1);
        _play.LetEverybodyCome().RideTo("Salon").At("11:00");
        Play.Villager("Teh Lilis").AddRelation(1000);
        Open("Salon");

        _play.Tap("Ikal Panjang").Tap("price of Ikal Panjang").Tap("yes");
        _play.See<Widget>("phone");

        Assert.Equal(("Ikal Panjang", left, "12:00"),
            (GLOBAL.Player.GetCostume(CostumeType.Hair)!.name, GLOBAL.Player.GetCurrency(Currency.Ticket), $"{Time.Now}"));
    }

    private string Said => ((Label)_play.Stage.Canvases.Find("keeperSays")!).Text;

    private ItemData Item(string name) => _play.Stage.Content.Get<ItemData>(name);
    private int PriceOf(string thing) => Item(thing).price.Money;
    private void Buy(string thing) => _play.Tap(thing).Tap("yes");

    private Shop Open(string name)
    {
        Shop shop = _play.Stage.Content.Get<Shop>(name);
        SystemLocator.Get<IShopPanels>()!.OpenShop(shop, shop.owner);
        _play.Wait(seconds: 0.1f);
        return shop;
    }

    private SceneObject InPlace(string name) =>
        _play.Stage.Scenes.SelectMany(static scene => scene.Roots).Single(thing => thing.Name == name);
}
