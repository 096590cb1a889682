using actor;
using core;
using cutscene;
using economy;
using outfit;
using screens;
using userInterface;

namespace journeys;

/// <summary>She dresses, and everybody sees it.</summary>
public sealed class ClothesTests : IDisposable
{
    private readonly Play _play = new();

    public ClothesTests() => _play.BeginGame();

    public void Dispose() => _play.Dispose();

    private static CostumeSystem Wardrobe => SystemLocator.CostumeSystem;
    private static string Worn => string.Join(", ", Wardrobe.Loadout.Equipped);

    /// <summary>What others see of her, and what she sees in her mirror.</summary>
    private string[] Looks => [FigureIn(GLOBAL.Player.SceneObject!)!, ((Image)_play.Stage.Canvases.Find("mirror")!).Piece!.Picture.Name];

    [Fact]
    public void At_her_mirror_she_puts_on_and_takes_off_each_kind_of_clothes()
    {
        Own("Daster Bunga", "Jaket Denim", "Kaus Kaki Bebek", "Sepatu Bot", "Rok Lipit");
        IEnumerable<SceneObject> things = _play.Stage.Scenes.SelectMany(static scene => scene.Roots);
        _play.TapWorld(Play.MiddleOf(things.Single(static thing => thing.Name == "DressUp")));

        _play.Tap("Daster Bunga");
        Assert.Equal("Kuncir Kuda, Daster Bunga, Sandal Jepit", Worn); // a dress takes the trousers off
        _play.Tap("Jacket").Tap("Jaket Denim").Tap("KaosKaki").Tap("Kaus Kaki Bebek").Tap("Sepatu").Tap("Sepatu Bot");
        Assert.Equal("Kuncir Kuda, Daster Bunga, Jaket Denim, Kaus Kaki Bebek, Sepatu Bot", Worn);
        _play.Tap("Celana").Tap("Rok Lipit").Tap("Baju").Tap("Kaos Polos");
        string dressed = Worn;
        Assert.Equal("Kuncir Kuda, Kaos Polos, Jaket Denim, Rok Lipit, Kaus Kaki Bebek, Sepatu Bot", dressed);
        Assert.All(Looks, static look => Assert.EndsWith("-53-64-47-11-33-1", look)); // their ids, the lowest layer first

        _play.Tap("close").Save("Local_0").Restart().Load("Local_0");
        Assert.Equal(dressed, Worn);

        _play.Tap("phone").Tap("clothes").Tap("Sepatu").Tap("takeOff");
        Assert.Equal("Kuncir Kuda, Kaos Polos, Jaket Denim, Rok Lipit, Kaus Kaki Bebek", Worn); // it means what she looks at
        _play.Tap("Baju").Tap("hanger").Tap("takeOff");
        foreach (string tab in (string[])["Jacket", "Celana", "KaosKaki", "Sepatu"]) _play.Tap(tab).Tap("hanger");
        Assert.Equal("Kuncir Kuda", Worn); // nobody takes off her hair
    }

    [Theory]
    [InlineData(CostumeType.Pants, "06:30", "Nak, yang keluar dari rumah ini dengan kaki telanjang cuma kursi.")]
    [InlineData(CostumeType.Dress, "12:00", "Kok adem, ya. ...Bajuku!")]
    public void Nobody_lets_her_out_without_trousers(CostumeType forgotten, string time, string words)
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
    public void At_the_tailors_she_pays_once_for_what_she_can_afford()
    {
        _play.RideTo("Tailor").At("10:00");
        Open("Jahit", coins: 89);
        _play.Tap("Kemeja Flanel").DoubleTap("price of Kemeja Flanel");
        Assert.Equal(("Harga bisa awak lipat. Digunting tak bisa.", 89, false), (Said, Coins, _play.Has("yes")));

        GLOBAL.Player.SetCurrency(Currency.Money, 90);
        _play.DoubleTap("price of Kemeja Flanel").DoubleTap("yes").DoubleTap("price of Kemeja Flanel");
        Assert.Equal((0, "Kemeja Flanel", false), (Coins, Wardrobe.OwnedCostumes[^1].name, _play.Has("yes")));
        Assert.DoesNotContain(Costume("Kemeja Flanel"), Wardrobe.Loadout.Equipped); // it waits in her wardrobe

        _play.Tap("price of Blus Batik"); // not before his first heart
        Assert.False(_play.Has("yes"));
    }

    [Fact]
    public void A_lesson_has_her_find_one_piece_and_wear_it()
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
    public void A_lesson_gives_her_what_she_has_found_in_a_shop_and_all_else_is_for_sale()
    {
        int done = 0;
        Shop shop = _play.Stage.Content.Get<Shop>("Jahit");
        UISystem.Panels.Push<OutfitShopPanel>(panel => panel.SetTutorial(shop, Costume("Sepatu Lari"), () => done++));

        GLOBAL.Player.SetCurrency(Currency.Money, 90);
        _play.Tap("Baju").Tap("Kemeja Flanel").Tap("price of Kemeja Flanel").Tap("yes");
        Assert.Equal((0, "Kemeja Flanel"), (Coins, Wardrobe.OwnedCostumes[^1].name));

        _play.Tap("Sepatu").Tap("price of Sepatu Lari");
        Assert.DoesNotContain(Costume("Sepatu Lari"), Wardrobe.OwnedCostumes); // first she is to look at it
        _play.Tap("price of Sepatu Lari").Tap("close");

        Assert.Equal((0, 1, true), (Coins, done, Wardrobe.OwnedCostumes.Contains(Costume("Sepatu Lari"))));
    }

    [Fact]
    public void Whoever_comes_to_the_tailor_for_the_first_time_leaves_with_his_socks()
    {
        SystemLocator.CutsceneSystem.TellsStory = true;
        Visit();
        _play.Tap("KaosKaki").Tap("Kaus Kaki Garis");
        Assert.Equal((true, "Gratis"), Price()); // she may have no coin yet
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
    public void She_is_told_what_somebody_likes_to_see_and_hair_is_all_the_same_to_him()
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
