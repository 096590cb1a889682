using actor;
using core;
using economy;
using outfit;
using player;
using screens;
using userInterface;

namespace pictures;

/// <summary>Panels for training, stats and clothes, with the content of the reference pictures.</summary>
internal sealed class ClothesPages(Stage stage, Action<string, string> walk)
{
    public ScreenshotPage[] All =>
    [
        Page("training", "Gym",
            () => Wear("Kaos Olahraga", "Celana Olahraga", "Kaus Kaki Putih", "Sepatu Lari"), () => Train(ActivityType.Gym)),
        Page("training-poor", "Salon", () =>
        {
            Own(20, 0);
            GLOBAL.Player.Energy = 6;
            Wear("Blus Batik", "Kain Batik", "Selop", "Kaus Kaki Bebek", "Jaket Denim");
        }, () => Train(ActivityType.SalonKecantikan)),
        Page("training-card", "Perpus", () => Own(640, 1), () => Train(ActivityType.PerpusPengetahuan)),
        Page("training-tutorial", "Gym", () => { },
            static () => SystemLocator.Get<IActivityPanels>()!.OpenLesson(ActivityType.Gym, static () => { })),
        Page("stats", "Area 2", Learn, () => UISystem.Panels.Push<PlayerStatPanel>()),
        Page("dress", "Rumah Ibu", Dress, () => UISystem.Panels.Push<DressPanel>()),
        Page("dress-tutorial", "Rumah Ibu", Dress, () =>
            UISystem.Panels.Push<DressPanel>(panel => panel.SetTutorial(Costume("Daster Bunga"), static () => { }))),
        Page("dress-tutorial-done", "Rumah Ibu", Dress, () =>
        {
            UISystem.Panels.Push<DressPanel>(panel => panel.SetTutorial(Costume("Daster Bunga"), static () => { }));
            Click("Baju");
            Click("Daster Bunga");
        }),
        Page("costume-points", "Area 2", () => { }, () =>
            UISystem.GetPopUp<PopUpCostumePoint>().Set(stage.Content.Get<CostumePoint>("Indra"))),
        Page("outfit-shop", "Tailor", () => Own(410, 1), () => Open("Jahit", "Kemeja Kafe")),
        Page("outfit-shop-tutorial", "Tailor", () => { }, () =>
            UISystem.Panels.Push<OutfitShopPanel>(panel =>
                panel.SetTutorial(stage.Content.Get<Shop>("Jahit"), Costume("Kaus Kaki Garis"), static () => { }))),
        Page("haircut", "Salon", () => Own(410, 1), () => Open("Salon", "Bob Pendek")),
    ];

    private ScreenshotPage Page(string name, string place, Action prepare, Action open) => new(name, _ =>
    {
        walk(place, "10:00");
        SystemLocator.CostumeSystem.NewGame();
        Own(410, 1);
        prepare();
        open();
    });

    private static void Own(int coins, int tickets)
    {
        GLOBAL.Player.SetCurrency(Currency.Money, coins);
        GLOBAL.Player.SetCurrency(Currency.Ticket, tickets);
    }

    private static void Train(ActivityType activity) => SystemLocator.Get<IActivityPanels>()!.OpenActivity(activity);

    private static void Learn()
    {
        (int Stat, int Skill)[] learnt = [(140, 280), (150, 470), (210, 112), (75, 0)];
        for (int i = 0; i < learnt.Length; i++)
        {
            SystemLocator.StatSystem.AddStat((StatType)i, learnt[i].Stat);
            SystemLocator.SkillSystem.AddExp((SkillType)i, learnt[i].Skill);
        }
    }

    private void Dress()
    {
        foreach (string owned in (string[])["Kemeja Flanel", "Kaos Olahraga", "Kaos Garis", "Kemeja Kafe", "Daster Bunga", "Jaket Denim"])
        {
            SystemLocator.CostumeSystem.AddCostume(Costume(owned));
        }
        Wear("Kemeja Flanel", "Celana Kebun", "Kaus Kaki Putih", "Sepatu Kanvas");
    }

    private void Wear(params IEnumerable<string> pieces)
    {
        foreach (string piece in pieces)
        {
            SystemLocator.CostumeSystem.AddCostume(Costume(piece));
            SystemLocator.CostumeSystem.Loadout.Equip(Costume(piece));
        }
    }

    private void Open(string shop, string chosen)
    {
        Shop goods = stage.Content.Get<Shop>(shop);
        SystemLocator.Get<IShopPanels>()!.OpenShop(goods, goods.owner);
        stage.Step(1 / 60f);
        Click(chosen);
    }

    private void Click(string name)
    {
        while (stage.Canvases.Find(name) is null) stage.Step(1 / 60f); // it opens when its pictures are ready
        ((Button)stage.Canvases.Find(name)!).OnTouch(new Touch(TouchKind.Click, default));
    }

    private CostumeData Costume(string name) => stage.Content.Get<CostumeData>(name);
}
