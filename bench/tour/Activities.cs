using System.Collections;
using core;
using cutscene;
using economy;
using environment;
using item;
using minigame;
using player;
using screens;
using time;
using userInterface;

namespace bench;

/// <summary>Everything that the player can do besides walking, each activity once and to its end.</summary>
internal sealed class Outings(Stage stage)
{
    // How long the simulated player looks at a panel, and waits between two actions.
    private const float LookSeconds = 0.7f;
    private const float WordSeconds = 0.3f;

    private const int Sofa = 152;

    // Panels that can't be opened without data, which are opened separately below, and the HUD, which is always open.
    private static readonly Type[] s_notAlone =
    [
        typeof(HUD), typeof(RoomEditorUI), typeof(DefaultShopPanel), typeof(OutfitShopPanel), typeof(WorkShopPanel), typeof(SkillActivity),
        typeof(RecipePanel), typeof(GoToMinigamePanel),
    ];

    private static readonly string[] s_made = ["Telur Dadar", "Opor Ayam", "Pot Kaleng"];

    public IEnumerable<(string Name, IEnumerator Play)> All =>
    [
        ("her phone", OpenPhone()),
        .. ViewTemplates.Panels.Keys.Except(s_notAlone).Select(panel => Look(panel.Name, () => UISystem.Panels.Push(panel))),
        .. stage.Content.All<Shop>().Select(shop => Look($"{shop}", () => SystemLocator.Get<IShopPanels>()!.OpenShop(shop, shop.owner))),
        .. stage.Content.All<WorkShop>().Select(jobs => Look($"{jobs}", () => SystemLocator.Get<IWorkPanels>()!.OpenWorkShop(jobs))),
        .. Enum.GetValues<ActivityType>().Select(what => Look($"{what}", () => SystemLocator.Get<IActivityPanels>()!.OpenActivity(what))),
        Look("the cookery book", () => RecipePanel.Open(GLOBAL.CookingRecipes, stationTier: 3)),
        Look("the basket", () => GoToMinigamePanel.Open(GLOBAL.CookingRecipes, stationTier: 3)),
        .. s_made.Select(thing => ($"making {thing}", Make(stage.Content.Get<Recipe>(thing)))),
        ("fishing", Fish()),
        ("work", Work()),
        ("furnishing", Furnish()),
        ("a scene", Watch(stage.Content.Get<CutsceneGraph>("Reza Crush"))),
    ];

    private IEnumerator OpenPhone()
    {
        yield return Press("phone");
        yield return Wait.Seconds(LookSeconds);
        yield return Press("close");
    }

    private static (string Name, IEnumerator Play) Look(string name, Action open) => (name, Look(open));

    private static IEnumerator Look(Action open)
    {
        open();
        yield return Wait.Seconds(LookSeconds);
        UISystem.Panels.Pop();
        yield return Wait.Seconds(WordSeconds);
    }

    private IEnumerator Make(Recipe recipe)
    {
        Recipe.AllEntry way = recipe.allEntry[0];
        yield return Wait.Until(() => Making.Begin(recipe, way,
            [.. way.materials.Keys.Select(static thing => ItemDatabase.CreateItem(thing, ItemQuality.Biasa)!)]));
        yield return PlayToTheEnd();
    }

    private IEnumerator Fish()
    {
        FishListContainer water = stage.Content.Get<FishListContainer>("Muara");
        void Begin(FishingMiniGame game) => game.Init(water, rodQuality: 3);
        yield return Wait.Until(() => GLOBAL.App.LoadMiniGame<FishingMiniGame>(GLOBAL.FishingScene, Begin));
        yield return PlayToTheEnd();
        stage.Input.KeyUp(Key.Space);
    }

    private IEnumerator Work()
    {
        Work job = stage.Content.All<Work>()[0];
        yield return Wait.Until(() => GLOBAL.App.LoadMiniGame<WorkMiniGameUI>(GLOBAL.WorkScene, shift => shift.Set(job)));
        yield return Press("work");
        yield return Wait.Seconds(2);
        yield return Press("back");
        yield return Wait.Until(static () => !GLOBAL.App.IsInFlow);
    }

    private IEnumerator Furnish()
    {
        SceneData home = stage.Content.Get<SceneData>("so_Scene - Rumah Player");
        yield return Wait.Until(() => GLOBAL.App.FastTravel(home));
        yield return Wait.Until(static () => !GLOBAL.App.IsInFlow);
        WorldGridMapHandler house = SystemLocator.EnvironmentSystem.MapHandler!;
        FurnishedHouse.MoveIn(house);
        yield return Wait.Seconds(LookSeconds);
        RoomEditorUI.Open((HouseItem)house.World.Objects.First(static thing => thing.DataId == Sofa));
        for (int turns = 0; turns < 4; turns++)
        {
            yield return Wait.Seconds(WordSeconds);
            yield return Press("rotate");
        }
        yield return Wait.Seconds(LookSeconds);
        UISystem.Panels.Pop();
    }

    /// <summary>Plays a cutscene, and chooses the first answer to everything.</summary>
    private IEnumerator Watch(CutsceneGraph scene)
    {
        SystemLocator.GameClock.Set(Time._10AM, Date.Now);
        Coroutine played = SystemLocator.CutsceneSystem.DirectPlay(scene);
        while (!played.IsDone)
        {
            Strike(Key.Enter);
            Strike(Key.D1);
            yield return Wait.Seconds(WordSeconds);
        }
        yield return Wait.Until(static () => !GLOBAL.App.IsInFlow);
    }

    private IEnumerator PlayToTheEnd()
    {
        while (GLOBAL.App.IsInFlow)
        {
            string? offered = Array.Find(["ok", "next", "play"], name => Find(name) is not null);
            if (offered is not null) yield return Press(offered);
            MoveOn();
            yield return null;
        }
    }

    /// <summary>Makes the right move in the current mini-game.</summary>
    private void MoveOn()
    {
        foreach (Main pan in Seek<CookingExecutor>()?.Mains ?? [])
        {
            if (pan.IsSliding && pan.X <= pan.FirstTarget.MidPos) pan.Drop();
        }
        if (Seek<CraftingExecutor>()?.Gameplay is { IsAnswering: true } bench) Find($"tool{bench.AutoOrder[bench.Answers]}")?.Click();
        if (Seek<FishingMiniGame>() is not { IsBegun: true, Bar: var bar }) return;

        if (bar.HookMiddle > bar.FishPosition) stage.Input.KeyDown(Key.Space);
        else stage.Input.KeyUp(Key.Space);
    }

    private T? Seek<T>() where T : Component =>
        stage.Scenes.SelectMany(static scene => scene.Roots)
            .Select(static root => root.Get<T>()).FirstOrDefault(static found => found is not null);

    private IEnumerator Press(string name)
    {
        yield return Wait.Until(() => Find(name) is not null);
        Find(name)!.Click();
    }

    private UIButton? Find(string name) =>
        stage.Canvases.Find(name) is UIButton button && stage.Canvases.CanReach(button) ? button : null;

    private void Strike(Key key)
    {
        stage.Input.KeyDown(key);
        stage.Input.KeyUp(key);
    }
}
