/*
 * Lists the screenshot pages for training, stats, wardrobe, costume points, tailor and
 * hairdresser. An entry goes through Page, which wraps two actions: one prepares wallet and
 * costumes, the other opens the panel. They work on the global player, costume and panel systems
 * rather than on state of this class, so their order matters: start, reset, prepare, open.
 * Costumes and shops are found by name in the stage's content.
 */
using actor;
using core;
using economy;
using outfit;
using player;
using screens;
using userInterface;

namespace pictures;

/// <summary>Panels for training, stats and clothes, with the content of the reference pictures.</summary>
internal sealed class ClothesPages(Stage stage, Action<string, string> startAt)
{
    /// <summary>
    /// Reading the list only builds the page records. The game is first touched when the callback
    /// of a page runs.
    /// </summary>
    public ScreenshotPage[] All =>
    [
        Page("training", "Gym",
            () => Wear("Kaos Olahraga", "Celana Olahraga", "Kaus Kaki Putih", "Sepatu Lari"), () => OpenTraining(ActivityType.Gym)),
        Page("training-poor", "Salon", () =>
        {
            // Replaces the 410 coins and one ticket that Page has set just before.
            SetWallet(20, 0);
            GLOBAL.Player.Energy = 6;
            Wear("Blus Batik", "Kain Batik", "Selop", "Kaus Kaki Bebek", "Jaket Denim");
        }, () => OpenTraining(ActivityType.SalonKecantikan)),
        Page("training-card", "Perpus", () => SetWallet(640, 1), () => OpenTraining(ActivityType.PerpusPengetahuan)),
        Page("training-tutorial", "Gym", () => { },
            static () => SystemLocator.Get<IActivityPanels>()!.OpenTutorial(ActivityType.Gym, static () => { })),
        Page("stats", "Area 2", GainExperience, () => UISystem.Panels.Push<PlayerStatPanel>()),
        Page("dress", "Rumah Ibu", PrepareWardrobe, () => UISystem.Panels.Push<DressPanel>()),
        Page("dress-tutorial", "Rumah Ibu", PrepareWardrobe, () =>
            UISystem.Panels.Push<DressPanel>(panel => panel.SetTutorial(FindCostume("Daster Bunga"), static () => { }))),
        Page("dress-tutorial-done", "Rumah Ibu", PrepareWardrobe, () =>
        {
            // The panel has to be pushed before the clicks. Click steps frames until its target
            // exists, so the second click can wait for what the first one brings up.
            UISystem.Panels.Push<DressPanel>(panel => panel.SetTutorial(FindCostume("Daster Bunga"), static () => { }));
            Click("Baju");
            Click("Daster Bunga");
        }),
        Page("costume-points", "Area 2", () => { }, () =>
            UISystem.GetPopUp<PopUpCostumePoint>().Set(stage.Content.Get<CostumePoint>("Indra"))),
        Page("outfit-shop", "Tailor", () => SetWallet(410, 1), () => OpenShop("Jahit", "Kemeja Kafe")),
        Page("outfit-shop-tutorial", "Tailor", () => { }, () =>
            UISystem.Panels.Push<OutfitShopPanel>(panel =>
                panel.SetTutorial(stage.Content.Get<Shop>("Jahit"), FindCostume("Kaus Kaki Garis"), static () => { }))),
        Page("haircut", "Salon", () => SetWallet(410, 1), () => OpenShop("Salon", "Bob Pendek")),
    ];

    /// <summary>
    /// Wraps the two actions in one callback. The callback ignores its argument, because the
    /// content goes into the running game.
    /// </summary>
    private ScreenshotPage Page(string name, string place, Action prepare, Action open) => new(name, _ =>
    {
        startAt(place, "10:00");
        // Has to come before prepare, which adds and equips costumes on top of the new game's
        // state.
        SystemLocator.CostumeSystem.NewGame();
        SetWallet(410, 1);
        prepare();
        open();
    });

    private static void SetWallet(int coins, int tickets)
    {
        GLOBAL.Player.SetCurrency(Currency.Money, coins);
        GLOBAL.Player.SetCurrency(Currency.Ticket, tickets);
    }

    private static void OpenTraining(ActivityType activity) => SystemLocator.Get<IActivityPanels>()!.OpenActivity(activity);

    private static void GainExperience()
    {
        (int Stat, int Skill)[] gains = [(140, 280), (150, 470), (210, 112), (75, 0)];
        // The position of a row is its key: i is cast both to StatType and to SkillType. Row 1
        // adds 150 to stat 1 and 470 experience to skill 1, so a new order in either enum moves
        // the values to other entries.
        for (int i = 0; i < gains.Length; i++)
        {
            SystemLocator.StatSystem.AddStat((StatType)i, gains[i].Stat);
            SystemLocator.SkillSystem.AddExp((SkillType)i, gains[i].Skill);
        }
    }

    private void PrepareWardrobe()
    {
        // These costumes are only owned. Wear then adds and equips the four that the player has
        // on, of which "Kemeja Flanel" is in both lists.
        foreach (string owned in (string[])["Kemeja Flanel", "Kaos Olahraga", "Kaos Garis", "Kemeja Kafe", "Daster Bunga", "Jaket Denim"])
        {
            SystemLocator.CostumeSystem.AddCostume(FindCostume(owned));
        }
        Wear("Kemeja Flanel", "Celana Kebun", "Kaus Kaki Putih", "Sepatu Kanvas");
    }

    /// <summary>
    /// Adds a costume before equipping it, in the order of the arguments, so callers need not own
    /// it beforehand.
    /// </summary>
    private void Wear(params IEnumerable<string> costumes)
    {
        foreach (string costume in costumes)
        {
            SystemLocator.CostumeSystem.AddCostume(FindCostume(costume));
            SystemLocator.CostumeSystem.Loadout.Equip(FindCostume(costume));
        }
    }

    /// <summary>
    /// Opens the shop in the name of its owner, steps once, and then selects an item through Click,
    /// which waits for the item's button to appear.
    /// </summary>
    private void OpenShop(string shop, string chosen)
    {
        Shop shopData = stage.Content.Get<Shop>(shop);
        SystemLocator.Get<IShopPanels>()!.OpenShop(shopData, shopData.owner);
        stage.StepFrames();
        Click(chosen);
    }

    /// <summary>
    /// The name must belong to a Button that turns up sooner or later: the loop has no limit, and
    /// the cast throws for another kind of element.
    /// </summary>
    private void Click(string name)
    {
        while (stage.Canvases.Find(name) is null) stage.StepFrames(); // the shop opens when its pictures are ready
        ((Button)stage.Canvases.Find(name)!).OnTouch(new Touch(TouchKind.Click, default));
    }

    private CostumeData FindCostume(string name) => stage.Content.Get<CostumeData>(name);
}
