/*
 * Cooks and crafts in a running game, and checks the bag, the experience and the open screens
 * afterwards. A test usually fills the bag, starts a recipe at a station with WalkToAndTap or
 * directly with StartRecipe, plays with Cook or RepeatTools, and calls CloseResult before it
 * counts items. The ingredients must be in the bag before the recipe starts, because starting
 * takes them out. Cook and RepeatTools reach into the mini-game through Game, which finds it only
 * while its scene is loaded. Each test instance begins its own game and disposes of it.
 */
using System.Numerics;
using actor;
using core;
using environment;
using gameEvent;
using item;
using minigame;
using player;
using time;
using userInterface;
using static shared.ItemNames;

namespace journeys;

/// <summary>Cooking and crafting, from the recipe book to the finished item.</summary>
public sealed class KitchenTests : IDisposable
{
    private readonly GameDriver _driver = new GameDriver().BeginGame();

    public void Dispose() => _driver.Dispose();

    private static int CookingExperience => SystemLocator.SkillSystem.GetLevel(SkillType.Cooking).totalExp;

    [Fact]
    public void Stove_without_gas_shows_text_instead_of_recipes()
    {
        WalkToAndTap("stove-front");
        _driver.ReadDialog();
        _driver.Wait(seconds: 1);
        // After the text has been read, no recipe book may open behind it.
        Assert.False(_driver.Stage.Canvases.HasOpenScreen);
    }

    [Fact]
    public void Double_tap_on_cook_button_cooks_only_once()
    {
        // Without gas, the stove would show only a text, and there would be no recipe to tap.
        FillGas();
        // One egg and three of another quality make two stacks. The omelette takes two of the
        // four, so two must remain.
        _driver.AddToBag(Egg).AddToBag(Egg, 3, ItemQuality.Bagus).AddToBag(Onion);
        SystemLocator.InventorySystem.AddRecipe(Recipe(Omelette));
        WalkToAndTap("stove-front").Tap(Omelette).DoubleTap("make");
        _driver.PressKeys(Key.Escape, Key.Space).Wait(seconds: 2); // neither key does anything while the mini-game opens
        Cook();
        CloseResult();

        Assert.Equal((2, 0), (_driver.CountInBag(Egg), _driver.CountInBag(Onion))); // the eggs came from two stacks
        Assert.Equal(1, _driver.CountInBag(Omelette));
        _driver.GoTo("Area 1"); // the player character can walk again
    }

    [Fact]
    public void Clock_stands_still_until_cooking_starts()
    {
        _driver.AddToBag(Egg, 2).AddToBag(Onion);
        StartRecipe(Omelette);
        _driver.WaitFor<Widget>("play");
        // Taken when the play button is there but not yet pressed, so the mini-game is open while
        // cooking has not begun.
        Time before = Time.Now;
        _driver.Wait(seconds: 5);
        Assert.Equal(before, Time.Now);
    }

    [Fact]
    public void Finished_dish_gives_experience()
    {
        _driver.AddToBag(Egg, 2).AddToBag(Onion);
        StartRecipe(Omelette);
        Cook();
        CloseResult();
        Assert.True(CookingExperience > 0);
    }

    [Fact]
    public void Best_ingredients_on_own_stove_give_dish_of_high_quality()
    {
        _driver.AddToBag(Egg, 2, ItemQuality.Premium).AddToBag(Onion, 1, ItemQuality.Premium);
        SystemLocator.InventorySystem.AddRecipe(Recipe(Omelette));
        OwnHouse.MoveIn();
        _driver.FastTravelTo("Rumah Player");
        GridPoint stove = new(27, 14);
        // The stove is given as a cell of the house grid, and CenterOf turns it into the world
        // position to tap.
        _driver.TapWorld(SystemLocator.EnvironmentSystem.GetGrid(GLOBAL.PlayerHouseScene)!.CenterOf(stove)).WaitUntilStanding();
        _driver.Tap(Omelette).Tap("make");
        Cook();
        CloseResult();

        Assert.Equal(GLOBAL.PlayerHouseScene, GLOBAL.CurrentScene);
        // Single also shows that the ingredients are used up, since the dish must be the only item
        // in the bag.
        IItem dish = SystemLocator.InventorySystem.BagSlots.SelectMany(static slot => slot.Items).Single();
        Assert.Equal(Omelette, dish.Data.name);
        Assert.InRange(dish.Quality, ItemQuality.Superior, ItemQuality.Premium); // sometimes one level below the ingredients
    }

    [Theory]
    [InlineData(Omelette)]
    [InlineData(SandalDoormat)]
    public void Leaving_recipe_before_start_returns_all_ingredients(string name)
    {
        // The bag holds the ingredients of both recipes, so the same counts are expected whichever
        // recipe is started and left.
        _driver.AddToBag(Egg, 2).AddToBag(Onion).AddToBag(OldSandal, 2);
        Recipe recipe = Recipe(name);
        IReadOnlyList<IItem> ingredients = SystemLocator.InventorySystem.CollectRecipeMaterials(recipe)[0].items;
        // Begin takes the entry and its ingredients separately, so both use index 0 to belong
        // together.
        Assert.True(Making.Begin(recipe, recipe.allEntry[0], ingredients));
        _driver.WaitFor<Widget>("play");
        _driver.Tap("back").WaitForVillage();

        Assert.Equal((2, 1, 2), (_driver.CountInBag(Egg), _driver.CountInBag(Onion), _driver.CountInBag(OldSandal)));
    }

    [Fact]
    public void Crafting_at_table_turns_old_sandals_into_doormat()
    {
        _driver.AddToBag(OldSandal, 2);
        _driver.SetFact("Meja Rakit", 1); // unlocks the mother's crafting table
        WalkToAndTap("craft-table").Tap(SandalDoormat);
        // Taken after the walk to the table, so that only movement caused by the crafting counts.
        Vector2 positionAtTable = GLOBAL.Player.Position;
        _driver.Tap("make");
        // The doormat needs two rounds, and each has its own play button and order of tools.
        // RepeatTools reads the order anew, so it has to be called once for each round.
        RepeatTools(isCorrect: true);
        RepeatTools(isCorrect: true);
        CloseResult().Wait(seconds: 1);

        Assert.Equal((0, 1), (_driver.CountInBag(OldSandal), _driver.CountInBag(SandalDoormat)));
        Assert.Equal(0, Vector2.Distance(positionAtTable, GLOBAL.Player.Position), tolerance: 0.1f); // the player character stays there
    }

    [Theory]
    [InlineData("Warteg", "cooker", "Gado-Gado", ChickenCurry)]
    [InlineData("Toko Furniture", "work-bench", "Kursi Ban", "Jam Velg")]
    public void Station_of_villager_offers_recipes_up_to_its_tier(string place, string picture, string available, string locked)
    {
        SystemLocator.InventorySystem.AddRecipe(Recipe("Gado-Gado"));
        // The player knows this recipe as well, so if it is missing at the stove, the station is
        // the reason and not the recipe book.
        SystemLocator.InventorySystem.AddRecipe(Recipe(ChickenCurry));
        _driver.SetTime("10:00").FastTravelTo(place);
        WalkToAndTap(picture).WaitFor<Widget>(available);
        if (_driver.CanUse("nextPage")) _driver.Tap("nextPage").Wait(seconds: 0.5f);

        Assert.False(_driver.CanUse(locked));
        _driver.PressKeys(Key.Escape).WaitForVillage();
    }

    [Fact]
    public void Cooking_tutorial_repeats_until_dish_succeeds()
    {
        int completions = 0;
        string shownText = "";
        // Registered before the tutorial opens, so the text of the failed try is caught. A later
        // message replaces an earlier one.
        EVENT.Register<ShowMessageRequest>(message => shownText = message.info);
        OpenCookingTutorial(onComplete: () => completions++, failureText: "Lagi.");
        _driver.Tap("make").Tap("play").Tap("ok"); // drops no ingredient, so the first try fails
        Assert.Equal("Lagi.", shownText);
        Cook();
        // Waits for the callback and for the end of the flow, so the dish is counted only when
        // nothing is running any more.
        _driver.Tap("ok").WaitUntil(() => completions > 0 && !GLOBAL.App.IsInFlow);

        // Two tries were made, but the callback must have run exactly once.
        Assert.Equal((1, 1), (completions, _driver.CountInBag(Omelette)));
    }

    [Fact]
    public void Recipe_book_cannot_be_closed_in_tutorial()
    {
        OpenCookingTutorial(onComplete: static () => { }, failureText: "");
        Assert.False(_driver.CanUse("close"));
        _driver.PressKeys(Key.Escape).Wait(seconds: 1);
        // A usable make button shows that the book is still open after Escape.
        Assert.True(_driver.CanUse("make"));
    }

    [Fact]
    public void Missed_ingredients_in_second_pan_burn_whole_dish()
    {
        _driver.AddToBag(Chicken, 2).AddToBag(Coconut).AddToBag(Onion);
        StartRecipe(ChickenCurry);
        // Cook serves only the first pan, so the second one misses its ingredients although the
        // first is perfect.
        Cook(panCount: 2);
        CloseResult();

        Assert.Equal((0, 0, 1), (_driver.CountInBag(Chicken), _driver.CountInBag(ChickenCurry), _driver.CountInBag(BurntDish)));
    }

    [Fact]
    public void Fried_bananas_come_in_pairs()
    {
        _driver.AddToBag(Banana, 4).AddToBag(Flour, 2);
        StartRecipe(FriedBanana);
        Cook();
        CloseResult();
        // Both bananas come from a single run: the bag had enough for two runs, and only one was
        // started.
        Assert.Equal(2, _driver.CountInBag(FriedBanana));
    }

    [Fact]
    public void First_mistake_in_second_dish_burns_it_and_still_gives_experience()
    {
        _driver.AddToBag(Banana, 4).AddToBag(Flour, 2);
        StartRecipe(FriedBanana);
        Cook();
        CloseResult();
        // Kept from after the successful dish, so that the comparison at the end measures only
        // what the burnt one adds.
        int experience = CookingExperience;

        StartRecipe(FriedBanana);
        _driver.Tap("play");
        Main pan = Game<CookingExecutor>().Pans[0];
        // The press comes as soon as the pan starts to slide, when it is still far from the
        // perfect zone.
        _driver.WaitUntil(() => pan.IsSliding).PressKeys(Key.Space); // much too early
        Assert.False(pan.IsPlaying); // only in the first dish does a missed ingredient come again
        CloseResult();
        // Each run takes two of the four bananas. The first gives two fried bananas and the second
        // two burnt dishes, so failures come in pairs too.
        Assert.Equal((0, 2, 2), (_driver.CountInBag(Banana), _driver.CountInBag(FriedBanana), _driver.CountInBag(BurntDish)));
        Assert.True(CookingExperience > experience);
    }

    [Fact]
    public void First_crafting_mistake_is_forgiven_and_next_one_wastes_material()
    {
        _driver.AddToBag(OldSandal, 4);
        StartRecipe(SandalDoormat);
        RepeatTools(isCorrect: false);
        _driver.Tap("ok"); // to another try
        RepeatTools(isCorrect: true);
        RepeatTools(isCorrect: true);
        CloseResult();
        // Three rounds were played, but only two of the four sandals are gone: the forgiven
        // mistake cost no material.
        Assert.Equal((2, 1), (_driver.CountInBag(OldSandal), _driver.CountInBag(SandalDoormat)));

        StartRecipe(SandalDoormat);
        RepeatTools(isCorrect: false);
        CloseResult();
        // The second doormat gets no further try. Its two sandals are lost and leave one broken
        // item.
        Assert.Equal((0, 1, 1), (_driver.CountInBag(OldSandal), _driver.CountInBag(SandalDoormat), _driver.CountInBag(BrokenItem)));
    }

    [Fact]
    public void Cooking_pauses_while_quit_question_is_open()
    {
        _driver.AddToBag(Egg, 2).AddToBag(Onion);
        StartRecipe(Omelette);
        _driver.Tap("play").Wait(seconds: 0.5f);
        Main pan = Game<CookingExecutor>().Pans[0];
        // A function is passed instead of a number, so the position can be read again while the
        // question is open and after it.
        _driver.CheckQuitQuestionPauses(() => pan.X);
    }

    [Fact]
    public void Crafting_pauses_while_quit_question_is_open()
    {
        _driver.AddToBag(OldSandal, 2);
        StartRecipe(SandalDoormat);
        _driver.WaitFor<Widget>("play");
        CraftingGameplay crafting = Game<CraftingExecutor>().Gameplay;
        // Crafting has no sliding pan, so the time left shows whether the game stands still.
        _driver.CheckQuitQuestionPauses(() => crafting.SecondsLeft);
    }

    [Fact]
    public void Game_quit_while_cooking_continues_from_last_save()
    {
        _driver.AddToBag(Egg, 2).AddToBag(Onion);
        // Saved before the recipe takes the ingredients. Loading must therefore bring back two
        // eggs and one onion, although they had left the bag when the game was quit.
        _driver.Save("Local_0");
        StartRecipe(Omelette);
        _driver.Tap("play").Wait(seconds: 0.5f).Restart().Load("Local_0");

        Assert.Equal((2, 1), (_driver.CountInBag(Egg), _driver.CountInBag(Onion)));
    }

    [Fact]
    public void Cooking_game_allocates_no_objects_per_frame_before_start()
    {
        _driver.AddToBag(Egg, 2).AddToBag(Onion);
        StartRecipe(Omelette);
        _driver.WaitFor<Widget>("play");
        // Gives the mini-game a second to finish opening, so that only its steady frames are
        // measured.
        _driver.Wait(seconds: 1);
        long before = GC.GetAllocatedBytesForCurrentThread();

        _driver.Wait(seconds: 10);

        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000); // one object a frame would be 14,000 bytes
    }

    /// <summary>Gives the mother's stove gas, as the cutscene about the first dish does.</summary>
    private void FillGas() => _driver.SetFact("Kompor", 1);

    /// <summary>Opens the recipe book in a tutorial that teaches the omelette.</summary>
    private void OpenCookingTutorial(Action onComplete, string failureText)
    {
        _driver.AddToBag(Egg, 2).AddToBag(Onion);
        SystemLocator.InventorySystem.AddRecipe(Recipe(Omelette));
        // The panel is set up as a tutorial while it is pushed. The callback runs when the dish
        // succeeds, and failureText is shown after a failed try.
        UISystem.Panels.Push<RecipePanel>(panel => panel.SetTutorial(GLOBAL.CookingRecipes, onComplete, failureText: failureText));
        _driver.WaitFor<Widget>("make");
    }

    /// <summary>Walks up to an object of the current place and taps it.</summary>
    private GameDriver WalkToAndTap(string picture)
    {
        // The name is compared only at its end, so the given part must fit exactly one object of
        // the place; otherwise Single throws.
        PlaceObject placeObject = GLOBAL.CurrentScene.layout!.things.Single(placeObject => placeObject.picture.Name.EndsWith(picture));
        // Multiplying by UnitY keeps only the height of the picture's center. An object at (200,
        // 60) whose bounds have their center at (16, -20) is tapped at (200, 80).
        Vector2 center = placeObject.at - placeObject.picture.Bounds.Center * Vector2.UnitY;
        // The character walks to the front of the object first, so the tap starts from the right
        // place and needs no long way.
        _driver.WalkTo(placeObject.front / WorldDrawable.DrawingUnits);
        return _driver.TapWorld(center / WorldDrawable.DrawingUnits).Wait(seconds: 1);
    }

    private Recipe Recipe(string name) => _driver.Stage.Content.Get<Recipe>(name);

    private void StartRecipe(string name)
    {
        // An earlier recipe may still be returning to the village, and a new one must not start
        // within that flow.
        _driver.WaitUntil(static () => !GLOBAL.App.IsInFlow);
        Recipe recipe = Recipe(name);
        // The bag must already hold enough for the recipe, because the first set of collected
        // materials is used without looking whether there is one. The check on Begin stops the
        // test here instead of in a later wait.
        Assert.True(Making.Begin(recipe, recipe.allEntry[0], SystemLocator.InventorySystem.CollectRecipeMaterials(recipe)[0].items));
    }

    /// <summary>Drops each ingredient into the first pan at the right moment. A second pan gets none.</summary>
    private void Cook(int panCount = 1)
    {
        // With one pan, its key is Space. With two, they have the keys F and J.
        Key firstPanKey = panCount == 1 ? Key.Space : Key.F;
        Key[] keysWithoutPan = panCount == 1 ? [Key.F, Key.J] : [Key.Space];
        _driver.WaitFor<Widget>("play");
        // A double press starts the game only once, and drops nothing yet.
        _driver.PressKeys(Key.Space).PressKeys(Key.Space);
        Main pan = Game<CookingExecutor>().Pans[0];
        // The other keys are pressed only when the pan slides, because before that even the right
        // key would drop nothing and the check would prove little.
        _driver.WaitUntil(() => pan.IsSliding).PressKeys(keysWithoutPan);
        Assert.True(pan.IsPlaying); // these keys do nothing
        while (pan.IsPlaying)
        {
            // X falls while the pan slides, so the wait ends in the first frame at or past the
            // middle of the perfect zone: with the middle at 100, an X of 104 still waits and 99
            // does not. It also ends when the game is over, or the loop would hang after the last
            // ingredient.
            _driver.WaitUntil(() => !pan.IsPlaying || (pan.IsSliding && pan.X <= pan.PerfectZone.MidPos));
            // The wait may have ended because the game is over, and then the key must not be
            // pressed any more.
            if (pan.IsPlaying) _driver.PressKeys(firstPanKey);
        }
    }

    /// <summary>Repeats the order of tools that was shown, or starts with a wrong one.</summary>
    private void RepeatTools(bool isCorrect)
    {
        _driver.Tap("play");
        CraftingGameplay crafting = Game<CraftingExecutor>().Gameplay;
        // Copies the order, so that changing the first tool does not change the order the game
        // compares with.
        int[] tools = [.. crafting.Sequence];
        // Takes the next number and wraps around at the end: with four tools, 3 becomes (3 + 1) %
        // 4 = 0. The result differs from the right tool whenever the order has more than one
        // entry.
        if (!isCorrect) tools[0] = (tools[0] + 1) % tools.Length;
        foreach (int tool in tools) _driver.Tap($"tool{tool}");
    }

    /// <summary>Closes the pop-up that shows what has been made, and returns to the village.</summary>
    private GameDriver CloseResult() => _driver.Tap("ok").WaitForVillage();

    /// <summary>
    /// Looks at the root objects of all loaded scenes, not at their children. Exactly one may have
    /// the component, so the call throws before the mini-game is loaded, and callers wait for its
    /// play button first.
    /// </summary>
    private T Game<T>() where T : Component =>
        _driver.Stage.Scenes.SelectMany(static scene => scene.Roots)
            .Select(static sceneObject => sceneObject.Get<T>()).Single(static game => game is not null)!;
}
