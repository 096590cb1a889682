/*
 * Plays with clothes in the wardrobe, the tailor's shop and the pop-up about a bachelor's taste.
 * Tests put pieces into the wardrobe or coins into the purse, tap tabs, pictures and price tags by
 * name, and compare what is worn, owned and paid. Tabs have to be opened before their pieces can
 * be tapped. The wardrobe and the player are reached through static systems, which belong to the
 * game that the constructor begins.
 */
using actor;
using core;
using cutscene;
using economy;
using outfit;
using screens;
using userInterface;

namespace journeys;

/// <summary>Clothes: the wardrobe, the tailor's shop, and what villagers like.</summary>
public sealed class ClothesTests : IDisposable
{
    private const string Shirt = "Kemeja Flanel", StripedSocks = "Kaus Kaki Garis";

    // Picture of an empty hanger among the clothes, which takes off the piece that is worn.
    private const string NoClothes = "hanger";

    /// <summary>
    /// Tops and dresses exclude each other, so the type of a dress also finds or removes a top.
    /// </summary>
    private const CostumeType TopOrDress = CostumeType.Dress;

    private readonly GameDriver _driver = new();

    public ClothesTests() => _driver.BeginGame();

    public void Dispose() => _driver.Dispose();

    private static CostumeSystem Wardrobe => SystemLocator.CostumeSystem;
    /// <summary>
    /// Names in the order of the loadout, not in the order of tapping, so tests can compare one
    /// text.
    /// </summary>
    private static string WornClothes => string.Join(", ", Wardrobe.Loadout.Equipped);

    /// <summary>Pictures of the player character in the world and in the mirror.</summary>
    private string[] ShownPictures =>
    [
        FigureIn(GLOBAL.Player.SceneObject!)!,
        ((Image)_driver.Stage.Canvases.Find("mirror")!).Source!.Picture.Name,
    ];

    [Fact]
    public void Wardrobe_puts_on_one_piece_of_each_type()
    {
        AddToWardrobe("Daster Bunga", "Jaket Denim", "Kaus Kaki Bebek", "Sepatu Bot", "Rok Lipit");
        IEnumerable<SceneObject> roots = _driver.Stage.Scenes.SelectMany(static scene => scene.Roots);
        // Opens the wardrobe by the object in the room. Other tests use the phone. Single fails if
        // the room has none or two.
        _driver.TapWorld(GameDriver.CenterOf(roots.Single(static sceneObject => sceneObject.Name == "DressUp")));

        // A dress replaces top and trousers.
        _driver.Tap("Daster Bunga");
        // Hair and sandals stay, since a dress concerns neither.
        Assert.Equal("Kuncir Kuda, Daster Bunga, Sandal Jepit", WornClothes);

        // A skirt and a top replace the dress.
        _driver.Tap("Jacket").Tap("Jaket Denim").Tap("KaosKaki").Tap("Kaus Kaki Bebek").Tap("Sepatu").Tap("Sepatu Bot");
        _driver.Tap("Celana").Tap("Rok Lipit").Tap("Baju").Tap("Kaos Polos");
        // The jacket was put on before the top but is listed after it: the type decides the place.
        Assert.Equal("Kuncir Kuda, Kaos Polos, Jaket Denim, Rok Lipit, Kaus Kaki Bebek, Sepatu Bot", WornClothes);
        // Both pictures must end with the same ids, so the world and the mirror can't differ.
        Assert.All(ShownPictures, static picture => Assert.EndsWith("-53-64-47-11-33-1", picture)); // ids, the lowest layer first
    }

    [Fact]
    public void Chosen_clothes_are_worn_after_load()
    {
        AddToWardrobe("Daster Bunga", "Sepatu Bot");
        _driver.Tap("phone").Tap("clothes").Tap("Daster Bunga").Tap("Sepatu").Tap("Sepatu Bot").Tap("close");

        // The restart drops the running game, so the clothes can only come from the save.
        _driver.Save("Local_0").Restart().Load("Local_0");
        Assert.Equal("Kuncir Kuda, Daster Bunga, Sepatu Bot", WornClothes);
    }

    [Fact]
    public void Everything_but_hair_can_be_taken_off()
    {
        AddToWardrobe("Jaket Denim", "Kaus Kaki Bebek");
        _driver.Tap("phone").Tap("clothes").Tap("Jacket").Tap("Jaket Denim").Tap("KaosKaki").Tap("Kaus Kaki Bebek");

        _driver.Tap("Sepatu").Tap("takeOff"); // takes off what the open tab shows
        Assert.Equal("Kuncir Kuda, Kaos Polos, Jaket Denim, Jins Lama, Kaus Kaki Bebek", WornClothes);

        // Shoes are off already, so their tab is left out.
        foreach (string tab in (string[])["Baju", "Jacket", "Celana", "KaosKaki"]) _driver.Tap(tab).Tap(NoClothes);
        // Hair is what remains when every other piece is off.
        Assert.Equal("Kuncir Kuda", WornClothes);
    }

    [Fact]
    public void Double_click_takes_off_only_one_piece()
    {
        // The second tap finds no shoes to take off and must not go on to another type.
        _driver.Tap("phone").Tap("clothes").Tap("Sepatu").DoubleTap("takeOff");
        Assert.Equal("Kuncir Kuda, Kaos Polos, Jins Lama", WornClothes);
    }

    [Theory]
    // The mother is at home: "Darling, the only ones who leave this house with bare legs are the chairs."
    [InlineData(CostumeType.Pants, "06:30", "Nak, yang keluar dari rumah ini dengan kaki telanjang cuma kursi.")]
    // She is out: "There's a draught. ...My top!"
    [InlineData(TopOrDress, "12:00", "Kok adem, ya. ...Bajuku!")]
    public void Leaving_house_half_dressed_is_refused_and_opens_wardrobe(CostumeType missingType, string time, string refusal)
    {
        // Kept, so that the same piece can be put on again below.
        CostumeData clothing = Wardrobe.GetEquipped(missingType)!;
        // Taken off directly, without the panel, so that the wardrobe is closed when she goes to
        // the door.
        Wardrobe.SetSlot(missingType, null);
        // The hour decides whether the mother is at home to speak. The short wait lets her come or
        // go before the door is tapped.
        _driver.SetTime(time).Wait(seconds: 1).TapDoor("Area 1");
        Assert.Equal(refusal, _driver.ReadDialog());

        _driver.WaitFor<Widget>(NoClothes);
        // Fully dressed again, she must get through the same door.
        Wardrobe.SetSlot(missingType, clothing);
        _driver.Tap("close").GoTo("Area 1");
    }

    [Fact]
    public void Tailor_sells_nothing_without_enough_coins()
    {
        // One coin too few, the nearest case to a purchase that is possible.
        OpenShop("Jahit", coins: ShirtPrice - 1);
        _driver.Tap(Shirt).DoubleTap($"price of {Shirt}");

        Assert.Equal("Harga bisa awak lipat. Digunting tak bisa.", _driver.KeeperText); // "I can fold a price. I can't cut it."
        Assert.Equal(ShirtPrice - 1, Coins);
        // The refusal comes before the question, so even two taps open no confirmation.
        Assert.False(_driver.IsConfirmationOpen);
    }

    [Fact]
    public void Tailor_charges_once_however_often_the_price_is_tapped()
    {
        // Enough for two shirts, so a second charge would succeed and be noticed.
        OpenShop("Jahit", coins: 2 * ShirtPrice);
        _driver.Tap(Shirt).DoubleTap($"price of {Shirt}").DoubleTap("yes").DoubleTap($"price of {Shirt}");

        Assert.Equal(ShirtPrice, Coins);
        // New clothes are added at the end, so the last one is the purchase.
        Assert.Equal(Shirt, Wardrobe.OwnedCostumes[^1].name);
        Assert.False(_driver.IsConfirmationOpen);
        Assert.DoesNotContain(Costume(Shirt), Wardrobe.Loadout.Equipped); // bought clothes aren't put on
    }

    [Fact]
    public void Clothes_for_friends_of_the_tailor_cannot_be_bought_at_first()
    {
        // Far more than needed, so that the price can't be the reason for the refusal.
        OpenShop("Jahit", coins: 1000);
        _driver.Tap("price of Blus Batik");
        Assert.False(_driver.IsConfirmationOpen);
    }

    [Fact]
    public void Wardrobe_tutorial_accepts_only_one_piece_and_ends_when_it_is_worn()
    {
        AddToWardrobe("Daster Bunga");
        int completions = 0;
        // Counts the calls, because the tutorial must report its end exactly once.
        UISystem.Panels.Push<DressPanel>(panel => panel.SetTutorial(Costume("Daster Bunga"), () => completions++));

        _driver.Tap("Baju");
        // None of these may be usable before the piece is worn. Otherwise the tutorial could be
        // left early or with the wrong clothes.
        Assert.DoesNotContain((string[])["close", "Kaos Polos", "takeOff"], _driver.CanUse);
        _driver.Tap("Daster Bunga").Tap("close");

        Assert.Equal(("Kuncir Kuda, Daster Bunga, Sandal Jepit", 1), (WornClothes, completions));
    }

    [Fact]
    public void Clothes_shop_tutorial_gives_one_piece_for_free_and_sells_the_others()
    {
        int completions = 0;
        Shop shop = _driver.Stage.Content.Get<Shop>("Jahit");
        UISystem.Panels.Push<OutfitShopPanel>(panel => panel.SetTutorial(shop, Costume("Sepatu Lari"), () => completions++));

        // Exactly the price of the shirt. After buying it she has 0 coins, so the shoes can only
        // be had for free.
        GLOBAL.Player.SetCurrency(Currency.Money, ShirtPrice);
        _driver.Tap("Baju").Tap(Shirt).Tap($"price of {Shirt}").Tap("yes");
        Assert.Equal((0, Shirt), (Coins, Wardrobe.OwnedCostumes[^1].name));

        _driver.Tap("Sepatu").Tap("price of Sepatu Lari");
        Assert.DoesNotContain(Costume("Sepatu Lari"), Wardrobe.OwnedCostumes); // the first tap only selects it
        // The second tap takes the shoes without a confirmation, and the panel can then be closed.
        _driver.Tap("price of Sepatu Lari").Tap("close");

        Assert.Contains(Costume("Sepatu Lari"), Wardrobe.OwnedCostumes);
        Assert.Equal((0, 1), (Coins, completions));
    }

    [Fact]
    public void Striped_socks_of_tailor_are_free_until_player_takes_them()
    {
        SystemLocator.CutsceneSystem.IsStoryEnabled = true;
        // Without a single coin, she can get the socks only if they cost nothing.
        OpenShop("Jahit", coins: 0);
        _driver.Tap("KaosKaki").Tap(StripedSocks);
        Assert.Equal("Gratis", PriceTag()); // "free"

        _driver.Tap($"price of {StripedSocks}").Tap("close");
        Assert.Contains(Costume(StripedSocks), Wardrobe.OwnedCostumes);

        // Opened anew, so the tag is built from what she owns now.
        OpenShop("Jahit", coins: 0);
        _driver.Tap("KaosKaki");
        Assert.Equal("Dimiliki", PriceTag()); // "owned"

        string PriceTag() => _driver.WaitFor<Widget>($"price of {StripedSocks}").Children.OfType<Tag>().Single().Text;
    }

    [Fact]
    public void Taste_pop_up_shows_points_for_clothes_and_leaves_out_hair()
    {
        // Hair has the highest value here, so it is left out because of its type and not because
        // it has no points.
        var taste = new CostumePoint
        {
            name = "Taste",
            entry = new() { [Costume("Bob Pendek")] = 9, [Costume("Selop")] = 1, [Costume("Kaos Polos")] = -2 },
        };
        UISystem.GetPopUp<PopUpCostumePoint>().Set(taste);
        _driver.Wait(seconds: 0.2f);

        // Negative points are written with a dash, not with the hyphen that a plain number would
        // have.
        Assert.Equal(("–2", "+1", null), (PointsOf("Kaos Polos"), PointsOf("Selop"), PointsOf("Bob Pendek")));

        // Null when the clothing has no card or its card has no points.
        string? PointsOf(string clothing) => (_driver.Stage.Canvases.Find(clothing)?.Find("points") as Label)?.Text;
    }

    [Fact]
    public void Clothes_in_taste_pop_up_fit_their_cards_for_every_bachelor()
    {
        // Goes through every taste in the game's content, so one added later is checked too.
        foreach (CostumePoint bachelorTaste in _driver.Stage.Content.All<CostumePoint>())
        {
            PopUpCostumePoint popUp = UISystem.GetPopUp<PopUpCostumePoint>().Set(bachelorTaste);
            _driver.Wait(seconds: 0.5f);
            Assert.All(bachelorTaste.entry.Keys, clothing => Assert.True(FitsCard(clothing.name), clothing.name));
            _driver.Tap("close").Wait(seconds: 0.5f);
        }

        bool FitsCard(string clothing)
        {
            // The picture is found by the name of the clothing, and the card is the element around
            // it.
            Element card = _driver.Stage.Canvases.Find(clothing)!.Parent!;
            // Bounds are relative to the card, whose own rectangle therefore starts at 0. The
            // corner plus the size gives the far corner of each element, which must lie inside.
            return card.Children.All(element => new Rect(default, card.Size).Contains(element.Bounds.Corner + element.Size));
        }
    }

    /// <summary>
    /// Read from the content, so a new price doesn't break the tests.
    /// </summary>
    private int ShirtPrice => Costume(Shirt).price.Coin;
    private static int Coins => GLOBAL.Player.GetCurrency(Currency.Money);

    private void OpenShop(string name, int coins)
    {
        // Replaces the coins she had instead of adding to them, so tests can compare exact amounts
        // afterwards.
        GLOBAL.Player.SetCurrency(Currency.Money, coins);
        Shop shop = _driver.Stage.Content.Get<Shop>(name);
        SystemLocator.Get<IShopPanels>()!.OpenShop(shop, shop.owner);
        _driver.Wait(seconds: 0.1f);
    }

    /// <summary>
    /// Takes the first picture of the first limb of the body's own figure, or else searches the
    /// children depth first and stops at the first name found. Null if there is no figure at all.
    /// </summary>
    private static string? FigureIn(SceneObject body) =>
        body.Get<Figure>()?.Limbs[0].Pictures[0].Name ?? body.Children.Select(FigureIn).FirstOrDefault(static name => name is not null);

    private void AddToWardrobe(params IEnumerable<string> names)
    {
        // Only makes her the owner: the pieces still have to be put on.
        foreach (string name in names) Wardrobe.AddCostume(Costume(name));
    }

    private CostumeData Costume(string name) => _driver.Stage.Content.Get<CostumeData>(name);
}
