using actor;
using core;
using outfit;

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
        _play.TapWorld(Play.MiddleOf(_play.Stage.Scenes.SelectMany(static scene => scene.Roots).Single(static thing => thing.Name == "DressUp")));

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

        _play.Tap("phone").Tap("clothes").Tap("hanger").Tap("takeOff");
        foreach (string tab in (string[])["Jacket", "Celana", "KaosKaki", "Sepatu"]) _play.Tap(tab).Tap("hanger");
        Assert.Equal("Kuncir Kuda", Worn); // nobody takes off her hair
    }

    private static string? FigureIn(SceneObject body) =>
        body.Get<Figure>()?.Limbs[0].Pictures[0].Name ?? body.Children.Select(FigureIn).FirstOrDefault(static name => name is not null);

    private void Own(params IEnumerable<string> names)
    {
        foreach (string name in names) Wardrobe.AddCostume(Costume(name));
    }

    private CostumeData Costume(string name) => _play.Stage.Content.Get<CostumeData>(name);
}
