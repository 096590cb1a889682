/*
 * Provides scripted play for the tour, as named coroutines that are to run one after another while
 * a game is in progress. Panels are opened, shown for a moment and popped; mini-games are begun
 * and then played by a loop that presses whichever button leads on and makes the right move each
 * frame. Everything acts through the stage: buttons are clicked only when they can be reached, and
 * keys go through its input.
 */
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
internal sealed class Activities(Stage stage)
{
    // How long the simulated player looks at a panel, and waits between two actions.
    private const float PanelSeconds = 0.7f;
    private const float PauseSeconds = 0.3f;

    /// <summary>
    /// Furnish looks for a grid object with this DataId, and First throws if the furnished house
    /// has none.
    /// </summary>
    private const int Sofa = 152;

    // Panels that can't be opened without data, which are opened separately below, and the HUD, which is always open.
    private static readonly Type[] s_excludedPanels =
    [
        typeof(HUD), typeof(RoomEditorUI), typeof(DefaultShopPanel), typeof(OutfitShopPanel), typeof(WorkShopPanel), typeof(SkillActivity),
        typeof(RecipePanel), typeof(GoToMinigamePanel),
    ];

    private static readonly string[] s_recipes = ["Telur Dadar", "Opor Ayam", "Pot Kaleng"];

    /// <summary>
    /// The list is built at once, including all content lookups, but the body of each coroutine
    /// starts only when the caller runs it. Each access makes new coroutines, as one can't be
    /// played twice.
    /// </summary>
    public IEnumerable<(string Name, IEnumerator Play)> All =>
    [
        ("the phone", OpenPhone()),
        .. ViewFactories.Panels.Keys.Except(s_excludedPanels).Select(panel => ShowPanel(panel.Name, () => UISystem.Panels.Push(panel))),
        .. stage.Content.All<Shop>()
            .Select(shop => ShowPanel($"{shop}", () => SystemLocator.Get<IShopPanels>()!.OpenShop(shop, shop.owner))),
        .. stage.Content.All<WorkShop>().Select(jobs => ShowPanel($"{jobs}", () => SystemLocator.Get<IWorkPanels>()!.OpenWorkShop(jobs))),
        .. Enum.GetValues<ActivityType>()
            .Select(activity => ShowPanel($"{activity}", () => SystemLocator.Get<IActivityPanels>()!.OpenActivity(activity))),
        ShowPanel("the cookery book", () => RecipePanel.Open(GLOBAL.CookingRecipes, stationTier: 3)),
        ShowPanel("the basket", () => GoToMinigamePanel.Open(GLOBAL.CookingRecipes, stationTier: 3)),
        .. s_recipes.Select(recipe => ($"making {recipe}", Make(stage.Content.Get<Recipe>(recipe)))),
        ("fishing", Fish()),
        ("work", Work()),
        ("furnishing", Furnish()),
        ("a cutscene", PlayCutscene(stage.Content.Get<CutsceneGraph>("Reza Crush"))),
    ];

    private IEnumerator OpenPhone()
    {
        yield return Press("phone");
        yield return Wait.Seconds(PanelSeconds);
        yield return Press("close");
    }

    private static (string Name, IEnumerator Play) ShowPanel(string name, Action open) => (name, ShowPanel(open));

    /// <summary>
    /// The pop takes whatever panel is on top, so the action has to leave its own panel there.
    /// </summary>
    private static IEnumerator ShowPanel(Action open)
    {
        open();
        yield return Wait.Seconds(PanelSeconds);
        UISystem.Panels.Pop();
        yield return Wait.Seconds(PauseSeconds);
    }

    private IEnumerator Make(Recipe recipe)
    {
        Recipe.AllEntry variant = recipe.allEntry[0];
        // Takes one item of normal quality for each kind of material, whatever amount the recipe
        // states. The items are created anew at each attempt, until Begin returns true.
        yield return Wait.Until(() => Making.Begin(recipe, variant,
            [.. variant.materials.Keys.Select(static itemData => ItemDatabase.CreateItem(itemData, ItemQuality.Biasa)!)]));
        yield return PlayMiniGame();
    }

    private IEnumerator Fish()
    {
        FishListContainer water = stage.Content.Get<FishListContainer>("Muara");
        void Begin(FishingMiniGame game) => game.Init(water, rodQuality: 3);
        yield return Wait.Until(() => GLOBAL.App.LoadMiniGame<FishingMiniGame>(GLOBAL.FishingScene, Begin));
        yield return PlayMiniGame();
        // The last move may have left the key down, and the next activity must not start with it
        // held.
        stage.Input.KeyUp(Key.Space);
    }

    private IEnumerator Work()
    {
        Work job = stage.Content.All<Work>()[0];
        yield return Wait.Until(() => GLOBAL.App.LoadMiniGame<WorkMiniGameUI>(GLOBAL.WorkScene, shift => shift.Set(job)));
        yield return Press("work");
        // Works for two seconds and leaves by the button, instead of playing the shift to its end
        // as PlayMiniGame would.
        yield return Wait.Seconds(2);
        yield return Press("back");
        yield return Wait.Until(static () => !GLOBAL.App.IsInFlow);
    }

    private IEnumerator Furnish()
    {
        SceneData home = stage.Content.Get<SceneData>("Rumah Player");
        yield return Wait.Until(() => GLOBAL.App.FastTravel(home));
        // The map handler below must be that of the home, so the journey has to be over before it
        // is read.
        yield return Wait.Until(static () => !GLOBAL.App.IsInFlow);
        WorldGridMapHandler house = SystemLocator.EnvironmentSystem.MapHandler!;
        FurnishedHouse.Furnish(house);
        yield return Wait.Seconds(PanelSeconds);
        RoomEditorUI.Open((HouseItem)house.World.Objects.First(static gridObject => gridObject.DataId == Sofa));
        for (int turns = 0; turns < 4; turns++)
        {
            yield return Wait.Seconds(PauseSeconds);
            yield return Press("rotate");
        }
        yield return Wait.Seconds(PanelSeconds);
        UISystem.Panels.Pop();
    }

    /// <summary>Plays a cutscene, and chooses the first answer to everything.</summary>
    private IEnumerator PlayCutscene(CutsceneGraph cutscene)
    {
        SystemLocator.GameClock.Set(Time._10AM, Date.Now);
        Coroutine playback = SystemLocator.CutsceneSystem.DirectPlay(cutscene);
        while (!playback.IsDone)
        {
            // Presses both keys each time, without checking whether the cutscene waits for a line
            // to be read or for an answer.
            PressKey(Key.Enter);
            PressKey(Key.D1);
            yield return Wait.Seconds(PauseSeconds);
        }
        yield return Wait.Until(static () => !GLOBAL.App.IsInFlow);
    }

    private IEnumerator PlayMiniGame()
    {
        // Must be called once the mini-game's flow has begun, or the loop ends before the first
        // move. The flow's end is the only way out.
        while (GLOBAL.App.IsInFlow)
        {
            // The order decides if several of these buttons can be reached: "ok" comes before
            // "next", and "next" before "play".
            string? buttonName = Array.Find(["ok", "next", "play"], name => Find(name) is not null);
            if (buttonName is not null) yield return Press(buttonName);
            MakeMove();
            yield return null;
        }
    }

    /// <summary>Makes the right move in the current mini-game.</summary>
    private void MakeMove()
    {
        // All three checks run in each frame. Those whose mini-game isn't open find no executor
        // and do nothing.
        foreach (Main pan in FindExecutor<CookingExecutor>()?.Pans ?? [])
        {
            // Drops the pan in the first frame that finds it at or below the middle of the perfect
            // zone. With the middle at 5, a pan at 5.2 slides on and one at 4.9 drops.
            if (pan.IsSliding && pan.X <= pan.PerfectZone.MidPos) pan.Drop();
        }
        if (FindExecutor<CraftingExecutor>()?.Gameplay is { IsAnswering: true } crafting)
        {
            // The number of answers given so far is the index of the next one: after two answers,
            // Sequence[2] names the tool. If its button can't be reached yet, the next frame tries
            // again.
            Find($"tool{crafting.Sequence[crafting.Answer.Count]}")?.Click();
        }
        if (FindExecutor<FishingMiniGame>() is { HasBegun: true } fishing)
        {
            // Compares anew in each frame, so that the net keeps following the fish: the key is
            // held while the net's centre has the greater position, and released otherwise.
            if (fishing.Bar.NetCenter > fishing.Bar.FishPosition) stage.Input.KeyDown(Key.Space);
            else stage.Input.KeyUp(Key.Space);
        }
    }

    /// <summary>
    /// Looks only at the root objects of the scenes, not at their children, and takes the first
    /// match.
    /// </summary>
    private T? FindExecutor<T>() where T : Component =>
        stage.Scenes.SelectMany(static scene => scene.Roots)
            .Select(static root => root.Get<T>()).FirstOrDefault(static executor => executor is not null);

    private IEnumerator Press(string name)
    {
        yield return Wait.Until(() => Find(name) is not null);
        Find(name)!.Click();
    }

    /// <summary>
    /// A button that is covered or otherwise out of reach counts as missing, so Press waits for it
    /// instead of clicking through what covers it.
    /// </summary>
    private UIButton? Find(string name) =>
        stage.Canvases.Find(name) is UIButton button && stage.Canvases.CanReach(button) ? button : null;

    private void PressKey(Key key)
    {
        stage.Input.KeyDown(key);
        stage.Input.KeyUp(key);
    }
}
