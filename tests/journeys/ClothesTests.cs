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
    private readonly Play _play = new();

    public ClothesTests() => _play.BeginGame();

    public void Dispose() => _play.Dispose();

    private static CostumeSystem Wardrobe => SystemLocator.CostumeSystem;
    private static string Worn => string.Join(", ", Wardrobe.Loadout.Equipped);

    /// <summary>Pictures of the player character in the world and in the mirror.</summary>
    private string[] Looks => [FigureIn(GLOBAL.Player.SceneObject!)!, ((Image)_play.Stage.Canvases.Find("mirror")!).Source!.Picture.Name];

    [Fact]
    public void Wardrobe_puts_on_and_takes_off_each_type_of_clothes_but_not_hair()
    {
        Own("Daster Bunga", "Jaket Denim", "Kaus Kaki Bebek", "Sepatu Bot", "Rok Lipit");
        IEnumerable<SceneObject> things = _play.Stage.Scenes.SelectMany(static scene => scene.Roots);
        _play.TapWorld(Play.MiddleOf(things.Single(static thing => thing.Name == "DressUp")));

        _play.Tap("Daster Bunga");
        Assert.Equal("Kuncir Kuda, Daster Bunga, Sandal Jepit", Worn); // a dress replaces the trousers
        _play.Tap("Jacket").Tap("Jaket Denim").Tap("KaosKaki").Tap("Kaus Kaki Bebek").Tap("Sepatu").Tap("Sepatu Bot");
        Assert.Equal("Kuncir Kuda, Daster Bunga, Jaket Denim, Kaus Kaki Bebek, Sepatu Bot", Worn);
        _play.Tap("Celana").Tap("Rok Lipit").Tap("Baju").Tap("Kaos Polos");
        string dressed = Worn;
        Assert.Equal("Kuncir Kuda, Kaos Polos, Jaket Denim, Rok Lipit, Kaus Kaki Bebek, Sepatu Bot", dressed);
        Assert.All(Looks, static look => Assert.EndsWith("-53-64-47-11-33-1", look)); // ids, the lowest layer first

        _play.Tap("close").Save("Local_0").Restart().Load("Local_0");
        Assert.Equal(dressed, Worn);

        _play.Tap("phone").Tap("clothes").Tap("Sepatu").Tap("takeOff");
        Assert.Equal("Kuncir Kuda, Kaos Polos, Jaket Denim, Rok Lipit, Kaus Kaki Bebek", Worn); // the button applies to the open tab
        _play.Tap("Baju").Tap("hanger").Tap("takeOff");
        foreach (string tab in (string[])["Jacket", "Celana", "KaosKaki", "Sepatu"]) _play.Tap(tab).Tap("hanger");
        Assert.Equal("Kuncir Kuda", Worn); // hair can't be taken off
    }

    [Theory]
    [InlineData(CostumeType.Pants, "06:30", "Nak, yang keluar dari rumah ini dengan kaki telanjang cuma kursi.")]
    [InlineData(CostumeType.Dress, "12:00", "Kok adem, ya. ...Bajuku!")]
    public void Leaving_house_half_dressed_is_refused_and_opens_wardrobe(CostumeType forgotten, string time, string words)
    {
        CostumeData piece = Wardrobe.GetEquipped(forgotten)!;
        Wardrobe.SetSlot(forgotten, null);
        _play.At(time).Wait(seconds: 1).Knock("Area 1");
        Assert.Equal(words, _play.Hear());

        _play.See<Widget>("hanger");
        Wardrobe.SetSlot(forgotten, piece);
        _play.Tap("close").GoTo("Area 1");
    }

    [Fact]
    public void Tailor_charges_once_and_sells_nothing_without_enough_coins()
    {
        _play.RideTo("Tailor").At("10:00");
        Open("Jahit", coins: 89);
        _play.Tap("Kemeja Flanel").DoubleTap("price of Kemeja Flanel");
        Assert.Equal(("Harga bisa awak lipat. Digunting tak bisa.", 89, false), (Said, Coins, _play.Has("yes")));

        GLOBAL.Player.SetCurrency(Currency.Money, 90);
        _play.DoubleTap("price of Kemeja Flanel").DoubleTap("yes").DoubleTap("price of Kemeja Flanel");
        Assert.Equal((0, "Kemeja Flanel", false), (Coins, Wardrobe.OwnedCostumes[^1].name, _play.Has("yes")));
        Assert.DoesNotContain(Costume("Kemeja Flanel"), Wardrobe.Loadout.Equipped); // bought clothes aren't put on

        _play.Tap("price of Blus Batik"); // locked until the tailor's first heart
        Assert.False(_play.Has("yes"));
    }

    [Fact]
    public void Wardrobe_tutorial_accepts_only_one_piece_and_ends_when_it_is_worn()
    {
        Own("Daster Bunga");
        int done = 0;
        UISystem.Panels.Push<DressPanel>(panel => panel.SetTutorial(Costume("Daster Bunga"), () => done++));

        _play.Tap("Baju");
        Assert.Equal((false, false, false), (_play.Has("close"), _play.Has("Kaos Polos"), _play.Has("takeOff")));
        _play.Tap("Daster Bunga").Tap("close");

        Assert.Equal(("Kuncir Kuda, Daster Bunga, Sandal Jepit", 1), (Worn, done));
    }

    [Fact]
    public void Clothes_shop_tutorial_gives_one_piece_for_free_and_sells_the_others()
    {
        int done = 0;
        Shop shop = _play.Stage.Content.Get<Shop>("Jahit");
        UISystem.Panels.Push<OutfitShopPanel>(panel => panel.SetTutorial(shop, Costume("Sepatu Lari"), () => done++));

        GLOBAL.Player.SetCurrency(Currency.Money, 90);
        _play.Tap("Baju").Tap("Kemeja Flanel").Tap("price of Kemeja Flanel").Tap("yes");
        Assert.Equal((0, "Kemeja Flanel"), (Coins, Wardrobe.OwnedCostumes[^1].name));

        _play.Tap("Sepatu").Tap("price of Sepatu Lari");
        Assert.DoesNotContain(Costume("Sepatu Lari"), Wardrobe.OwnedCostumes); // the first tap only selects it
        _play.Tap("price of Sepatu Lari").Tap("close");

        Assert.Equal((0, 1, true), (Coins, done, Wardrobe.OwnedCostumes.Contains(Costume("Sepatu Lari"))));
    }

    [Fact]
    public void Striped_socks_are_free_only_on_first_visit_to_tailor()
    {
        SystemLocator.CutsceneSystem.IsStoryEnabled = true;
        Visit();
        _play.Tap("KaosKaki").Tap("Kaus Kaki Garis");
        Assert.Equal((true, "Gratis"), Price()); // the player may have no coins yet
        _play.Tap("price of Kaus Kaki Garis").Tap("close");
        Assert.Equal((0, true), (Coins, Wardrobe.OwnedCostumes.Contains(Costume("Kaus Kaki Garis"))));

        Visit();
        _play.Tap("KaosKaki");
        Assert.NotEqual((true, "Gratis"), Price());

        void Visit()
        {
            SystemLocator.Get<IShopPanels>()!.OpenShop(_play.Stage.Content.Get<Shop>("Jahit"), keeper: null);
            _play.Wait(seconds: 0.2f);
        }
        (bool, string) Price()
        {
            Tag price = _play.See<Widget>("price of Kaus Kaki Garis").Children.OfType<Tag>().Single();
            return (price.IsVisible, price.Text);
        }
    }

    [Fact]
    public void Taste_pop_up_shows_points_for_clothes_on_their_cards_and_leaves_out_hair()
    {
        var taste = new CostumePoint
        {
            name = "Taste",
            entry = new() { [Costume("Bob Pendek")] = 9, [Costume("Selop")] = 1, [Costume("Kaos Polos")] = -2 },
        };
        UISystem.GetPopUp<PopUpCostumePoint>().Set(taste);
        _play.Wait(seconds: 0.2f);

        Assert.Equal(("–2", "+1", null), (PointsOf("Kaos Polos"), PointsOf("Selop"), PointsOf("Bob Pendek")));
        _play.Tap("close").Wait(seconds: 0.5f);

        foreach (CostumePoint man in _play.Stage.Content.All<CostumePoint>())
        {
            PopUpCostumePoint paper = UISystem.GetPopUp<PopUpCostumePoint>().Set(man);
            _play.Wait(seconds: 0.5f);
            Assert.All(man.entry.Keys, piece => Assert.True(LiesOn(_play.Stage.Canvases.Find(piece.name)!.Parent!), piece.name));
            _play.Tap("close").Wait(seconds: 0.5f);

            bool LiesOn(Element card) => card.Children.All(one => new Rect(default, card.Size).Contains(one.Place.Corner + one.Size));
        }

        string? PointsOf(string piece) => (_play.Stage.Canvases.Find(piece)?.Find("points") as Label)?.Text;
    }

    private static int Coins => GLOBAL.Player.GetCurrency(Currency.Money);
    private string Said => ((Label)_play.Stage.Canvases.Find("keeperSays")!).Text;

    private void Open(string name, int coins)
    {
        GLOBAL.Player.SetCurrency(Currency.Money, coins);
        Shop shop = _play.Stage.Content.Get<Shop>(name);
        SystemLocator.Get<IShopPanels>()!.OpenShop(shop, shop.owner);
        _play.Wait(seconds: 0.1f);
    }

    private static string? FigureIn(SceneObject body) =>
        body.Get<Figure>()?.Limbs[0].Pictures[0].Name ?? body.Children.Select(FigureIn).FirstOrDefault(static name => name is not null);

    private void Own(params IEnumerable<string> names)
    {
        foreach (string name in names) Wardrobe.AddCostume(Costume(name));
    }

    private CostumeData Costume(string name) => _play.Stage.Content.Get<CostumeData>(name);
}
