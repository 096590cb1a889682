using System.Numerics;
using actor;
using core;
using dialog;
using economy;
using environment;
using item;
using minigame;
using player;
using screens;
using userInterface;

namespace journeys;

/// <summary>Screens and dialogues must appear complete, and only once, although pictures are prepared in the background.</summary>
public sealed class FlickerTests : IDisposable
{
    // The HUD, which is always open, and panels that need arguments.
    private static readonly Type[] s_panelsNotOpenedByType =
    [
        typeof(HUD), typeof(RoomEditorUI), typeof(DefaultShopPanel), typeof(OutfitShopPanel), typeof(WorkShopPanel), typeof(SkillActivity),
        typeof(RecipePanel), typeof(GoToMinigamePanel),
    ];

    private readonly GameDriver _driver = new GameDriver().EnableRendering();
    private readonly FlickerDetector _flickerDetector = new();

    public FlickerTests()
    {
        _driver.WaitFor<Widget>("newGame");
        _driver.Stage.Persistent.Add("viewer").Add(_flickerDetector);
        _driver.BeginGame().Wait(seconds: 1);
        // `BeginGame` answers the question for the name so quickly that it counts as a blink.
        _flickerDetector.ScreenBlinks.Clear();
    }

    private IEnumerable<(string Name, Action Open)> Panels =>
    [
        .. ViewFactories.Panels.Keys.Except(s_panelsNotOpenedByType)
            .Select(panel => (panel.Name, (Action)(() => UISystem.Panels.Push(panel)))),
        ("a shop", () => OpenShop("Toserba")),
        ("a shop with clothes", () => OpenShop("Jahit")),
        ("jobs", () => SystemLocator.Get<IWorkPanels>()!.OpenWorkShop(_driver.Stage.Content.All<WorkShop>()[0])),
        ("a course", static () => SystemLocator.Get<IActivityPanels>()!.OpenActivity(ActivityType.Gym)),
        ("the cookery book", static () => RecipePanel.Open(GLOBAL.CookingRecipes, stationTier: 3)),
        ("the basket", static () => GoToMinigamePanel.Open(GLOBAL.CookingRecipes, stationTier: 3)),
    ];

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void No_flicker_in_dialogue_scene_change_night_or_any_panel()
    {
        foreach (Expression expression in Enum.GetValues<Expression>()) ShowText("Bu Nina", expression);
        SystemLocator.DialogSystem.Abort();
        Run("end of a dialogue", () => _driver.Wait(seconds: 1));
        Run("a door", () => _driver.GoTo("Area 1"));
        Run("a ride", () => _driver.FastTravelTo("Rumah Ibu"));
        Run("bedtime", () => _driver.SetTime("21:00").TapBed().WaitUntil(() => _driver.CanUse("Tidur")).Wait(seconds: 0.5f));
        Run("a night", () => _driver.Tap("Tidur").Wait(seconds: 0.5f).Tap("yes").Wait(seconds: 3));
        foreach ((string name, Action open) in Panels)
        {
            Run(name, () => OpenAndClose(open));
            Run($"{name} again", () => OpenAndClose(open));
        }

        Assert.Empty(_flickerDetector.ScreenBlinks.Concat(_flickerDetector.WorldBlinks));
    }

    [Fact]
    public void No_flicker_in_world_while_walking_past_villagers_or_moving_furniture()
    {
        Run("people", () => _driver.FastTravelTo("Warteg").SetTime("12:00").TapWorld(new(8, 4)).WaitUntilStanding().TapWorld(new(22, 4))
            .WaitUntilStanding());
        OwnHouse.MoveIn();
        _driver.FastTravelTo("Rumah Player").Tap("furnish").Wait(seconds: 1);
        Vector2 wardrobe = SystemLocator.EnvironmentSystem.GetGrid(GLOBAL.PlayerHouseScene)!.area[new(8, 14)].position;
        Run("picking up furniture", () => _driver.TapWorld(wardrobe).Wait(seconds: 0.5f));
        for (int turns = 0; turns < 4; turns++) Run("rotating furniture", () => _driver.Tap("rotate").Wait(seconds: 0.5f));
        Run("placing furniture", () => _driver.Tap("confirm").Wait(seconds: 0.5f));

        Assert.Empty(_flickerDetector.WorldBlinks);
    }

    private void Run(string description, Action action)
    {
        _flickerDetector.CurrentAction = description;
        action();
    }

    private void ShowText(string villager, Expression expression)
    {
        _flickerDetector.CurrentAction = $"{villager}, {expression}";
        IActor speaker = SystemLocator.ActorSystem.FindActor(_driver.Stage.Content.Get<NPCData>(villager))!;
        IDialogPresenter presenter = SystemLocator.DialogSystem.Presenter;
        while (presenter.IsSpeaking) presenter.Next();
        presenter.ShowText("Makan dulu, Nduk.", speaker.GetSpeakerInfo(expression));
        _driver.Wait(seconds: 0.5f);
    }

    private void OpenShop(string name)
    {
        Shop shop = _driver.Stage.Content.Get<Shop>(name);
        SystemLocator.Get<IShopPanels>()!.OpenShop(shop, shop.owner);
    }

    private void OpenAndClose(Action open)
    {
        open();
        _driver.Wait(seconds: 0.8f);
        UISystem.Panels.Pop();
        _driver.Wait(seconds: 0.4f);
    }
}
