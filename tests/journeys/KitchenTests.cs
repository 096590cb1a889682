using System.Numerics;
using actor;
using core;
using dialog;
using environment;
using gameEvent;
using item;
using minigame;
using player;
using rules;
using time;
using userInterface;

namespace journeys;

/// <summary>Cooking and crafting, from the recipe book to the finished item.</summary>
public sealed class KitchenTests : IDisposable
{
    private readonly Play _play = new Play().BeginGame();

    public void Dispose() => _play.Dispose();

    [Fact]
    public void Double_tap_on_cook_button_cooks_only_once()
    {
        Put("Telur", 1, ItemQuality.Biasa).Put("Telur", 3).Put("Bawang", 1);
        SystemLocator.InventorySystem.AddRecipe(Recipe("Telur Dadar"));
        Use("stove-front");
        Assert.True(SystemLocator.DialogSystem.Presenter.IsSpeaking); // the stove is out of gas
        _play.ReadUntil(static () => !SystemLocator.DialogSystem.Presenter.IsSpeaking);

        GLOBAL.AppBlackboard["Kompor"]!.Encounter = 1;
        Use("stove-front").Tap("Telur Dadar").DoubleTap("make").Strike(Key.Escape, Key.Space);
        _play.See<Widget>("play");
        Time before = Time.Now;
        _play.Wait(seconds: 5);
        Assert.Equal(before, Time.Now);
        Cook(Key.Space);
        _play.Tap("ok").See<Widget>("phone");

        Assert.Equal((2, 0, 1), (Count("Telur"), Count("Bawang"), Count("Telur Dadar"))); // taken from two stacks
        Assert.True(SystemLocator.SkillSystem.GetLevel(SkillType.Cooking).totalExp > 0);
        _play.GoTo("Area 1");
    }

    [Fact]
    public void Own_stove_and_best_ingredients_give_best_dish()
    {
        Put("Telur", 2, ItemQuality.Premium).Put("Bawang", 1, ItemQuality.Premium);
        SystemLocator.InventorySystem.AddRecipe(Recipe("Telur Dadar"));
        OwnHouse.MoveIn();
        _play.RideTo("Rumah Player").TapWorld(new Vector2(27.5f, 14.5f) * 0.64f).Stand().Tap("Telur Dadar").Tap("make");
        Cook(Key.Space);
        _play.Tap("ok").See<Widget>("phone");

        Assert.Equal((1, GLOBAL.PlayerHouseScene), (Count("Telur Dadar"), GLOBAL.CurrentScene));
        IItem dish = SystemLocator.InventorySystem.BagSlots.SelectMany(static slot => slot.Items).Single();
        Assert.InRange(dish.Quality, ItemQuality.Superior, ItemQuality.Premium); // sometimes one level lower
    }

    [Theory]
    [InlineData("Telur Dadar")]
    [InlineData("Keset Sandal")]
    public void Leaving_recipe_before_start_returns_all_ingredients(string name)
    {
        Put("Telur", 2).Put("Bawang", 1).Put("Sandal Sebelah", 2);
        Recipe recipe = Recipe(name);
        IReadOnlyList<IItem> pieces = SystemLocator.InventorySystem.CollectRecipeMaterials(recipe)[0].pieces;
        Assert.True(Making.Begin(recipe, recipe.allEntry[0], pieces));
        _play.See<Widget>("play");
        _play.Tap("back").See<Widget>("phone");

        Assert.Equal((2, 1, 2), (Count("Telur"), Count("Bawang"), Count("Sandal Sebelah")));
    }

    [Fact]
    public void Crafting_at_table_turns_old_sandals_into_doormat()
    {
        Put("Sandal Sebelah", 2);
        GLOBAL.AppBlackboard["Meja Rakit"]!.Encounter = 1;
        Use("craft-table").Tap("Keset Sandal");
        Vector2 standing = GLOBAL.Player.Position;
        _play.Tap("make");
        Answer(isRight: true);
        Answer(isRight: true);
        _play.Tap("ok").See<Widget>("phone");
        _play.Wait(seconds: 1);

        Assert.InRange(Vector2.Distance(standing, GLOBAL.Player.Position), 0, 0.1f);
        Assert.Equal((0, 1), (Count("Sandal Sebelah"), Count("Keset Sandal")));
    }

    [Theory]
    [InlineData("Warteg", "cooker", "Gado-Gado", "Opor Ayam")]
    [InlineData("Toko Furniture", "work-bench", "Kursi Ban", "Jam Velg")]
    public void Station_of_villager_offers_recipes_up_to_its_tier(string place, string picture, string open, string locked)
    {
        SystemLocator.InventorySystem.AddRecipe(Recipe("Gado-Gado"));
        SystemLocator.InventorySystem.AddRecipe(Recipe("Opor Ayam"));
        _play.At("10:00").RideTo(place);
        Use(picture).See<Widget>(open);
        if (_play.Has("nextPage")) _play.Tap("nextPage").Wait(seconds: 0.5f);

        Assert.False(_play.Has(locked));
        _play.Strike(Key.Escape).See<Widget>("phone");
    }

    [Fact]
    public void Cooking_tutorial_repeats_until_dish_succeeds_and_cannot_be_closed()
    {
        Put("Telur", 2).Put("Bawang", 1);
        SystemLocator.InventorySystem.AddRecipe(Recipe("Telur Dadar"));
        (int timesDone, string said) = (0, "");
        EVENT.Register<ShowMessageRequest>(message => said = message.info);
        UISystem.Panels.Push<RecipePanel>(book => book.SetTutorial(GLOBAL.CookingRecipes, () => timesDone++, missed: "Lagi."));
        _play.See<Widget>("make");
        Assert.False(_play.Has("close"));
        _play.Strike(Key.Escape).Tap("make").Tap("play").Tap("ok");
        Assert.Equal("Lagi.", said);
        Cook(Key.Space);
        _play.Tap("ok").WaitUntil(() => timesDone > 0 && !GLOBAL.App.IsInFlow);

        Assert.Equal((1, 1), (timesDone, Count("Telur Dadar")));
    }

    [Fact]
    public void Missed_ingredient_burns_dish_in_both_pans()
    {
        Put("Ayam", 2).Put("Kelapa", 1).Put("Bawang", 1);
        Begin("Opor Ayam");
        Cook(Key.F);
        _play.Tap("ok").See<Widget>("phone");

        Assert.Equal((0, 0, 1), (Count("Ayam"), Count("Opor Ayam"), Count("Masakan Gosong")));
    }

    [Fact]
    public void Fritters_come_in_pairs_and_burnt_ones_also_give_experience()
    {
        Put("Pisang", 4).Put("Tepung", 2).Begin("Pisang Goreng");
        Cook(Key.Space);
        _play.Tap("ok").See<Widget>("phone");
        Assert.Equal(2, Count("Pisang Goreng"));
        int learnt = SystemLocator.SkillSystem.GetLevel(SkillType.Cooking).totalExp;

        Begin("Pisang Goreng");
        _play.Tap("play");
        Main pan = Game<CookingExecutor>().Mains[0];
        _play.WaitUntil(() => pan.IsSliding).Strike(Key.Space);
        // Only in the first dish does a missed ingredient come again.
        Assert.False(pan.IsPlaying);
        _play.Tap("ok").See<Widget>("phone");
        Assert.Equal((0, 2, 2), (Count("Pisang"), Count("Pisang Goreng"), Count("Masakan Gosong")));
        Assert.True(SystemLocator.SkillSystem.GetLevel(SkillType.Cooking).totalExp > learnt);
    }

    [Fact]
    public void First_crafting_mistake_is_forgiven_and_next_one_wastes_material()
    {
        Put("Sandal Sebelah", 4);
        Begin("Keset Sandal");
        Answer(isRight: false);
        _play.Tap("ok");
        Answer(isRight: true);
        Answer(isRight: true);
        _play.Tap("ok").See<Widget>("phone");
        Assert.Equal((2, 1), (Count("Sandal Sebelah"), Count("Keset Sandal")));

        Begin("Keset Sandal");
        Answer(isRight: false);
        _play.Tap("ok").See<Widget>("phone");
        Assert.Equal((0, 1, 1), (Count("Sandal Sebelah"), Count("Keset Sandal"), Count("Barang Rusak")));
    }

    [Fact]
    public void Cooking_and_crafting_pause_while_quit_question_is_open()
    {
        Put("Telur", 2).Put("Bawang", 1).Put("Sandal Sebelah", 2).Begin("Telur Dadar");
        _play.Tap("play").Wait(seconds: 0.5f);
        Main pan = Game<CookingExecutor>().Mains[0];
        _play.AskMeanwhile(() => pan.X).WaitUntil(() => !pan.IsPlaying).Tap("ok").See<Widget>("phone");

        Begin("Keset Sandal");
        _play.See<Widget>("play");
        CraftingGameplay order = Game<CraftingExecutor>().Gameplay;
        _play.AskMeanwhile(() => order.CountdownLeft);
    }

    [Fact]
    public void Quitting_while_cooking_returns_ingredients_after_load()
    {
        Put("Telur", 2).Put("Bawang", 1);
        _play.Save("Local_0");
        Begin("Telur Dadar");
        _play.Tap("play").Wait(seconds: 0.5f).Restart().Load("Local_0");

        Assert.Equal((2, 1), (Count("Telur"), Count("Bawang")));
    }

    [Fact]
    public void Cooking_game_allocates_no_objects_per_frame_before_start()
    {
        Put("Telur", 2).Put("Bawang", 1);
        Begin("Telur Dadar");
        _play.See<Widget>("play");
        _play.Wait(seconds: 1);
        long before = GC.GetAllocatedBytesForCurrentThread();

        _play.Wait(seconds: 10);

        // One object a frame would be 14,000 bytes.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000);
    }

    private KitchenTests Put(string thing, int count, ItemQuality quality = ItemQuality.Bagus)
    {
        SystemLocator.InventorySystem.AddItem(_play.Stage.Content.Get<ItemData>(thing), quality, count);
        return this;
    }

    /// <summary>Walks up to an object of the current place and taps it.</summary>
    private Play Use(string picture)
    {
        PlaceObject thing = GLOBAL.CurrentScene.layout!.things.Single(thing => thing.picture.Name.EndsWith(picture));
        Vector2 middle = thing.at - thing.picture.Bounds.Middle * Vector2.UnitY;
        return _play.WalkTo(thing.front / WorldDrawable.DrawingUnits).TapWorld(middle / WorldDrawable.DrawingUnits).Wait(seconds: 1);
    }

    private Recipe Recipe(string name) => _play.Stage.Content.Get<Recipe>(name);

    private void Begin(string name)
    {
        _play.WaitUntil(static () => !GLOBAL.App.IsInFlow);
        Recipe recipe = Recipe(name);
        Assert.True(Making.Begin(recipe, recipe.allEntry[0], SystemLocator.InventorySystem.CollectRecipeMaterials(recipe)[0].pieces));
    }

    /// <summary>Drops each ingredient into the first pan at the right moment, and ignores the second pan.</summary>
    private void Cook(Key key)
    {
        _play.See<Widget>("play");
        Key[] ownKeys = key == Key.Space ? [Key.Space] : [Key.F, Key.J];
        // A double press starts the game only once, and drops nothing yet.
        _play.Strike(Key.Space).Strike(Key.Space);
        Main pan = Game<CookingExecutor>().Mains[0];
        _play.WaitUntil(() => pan.IsSliding).Strike([.. ((Key[])[Key.Space, Key.F, Key.J]).Except(ownKeys)]);
        Assert.True(pan.IsPlaying); // keys of hidden buttons do nothing
        while (pan.IsPlaying)
        {
            _play.WaitUntil(() => !pan.IsPlaying || (pan.IsSliding && pan.X <= pan.FirstTarget.MidPos));
            if (pan.IsPlaying) _play.Strike(key);
        }
    }

    /// <summary>Repeats the order of tools that was shown, or starts with a wrong one.</summary>
    private void Answer(bool isRight)
    {
        _play.Tap("play");
        CraftingGameplay order = Game<CraftingExecutor>().Gameplay;
        int[] tools = [.. order.AutoOrder];
        if (!isRight) tools[0] = (tools[0] + 1) % tools.Length;
        foreach (int tool in tools) _play.Tap($"tool{tool}");
    }

    private T Game<T>() where T : Component =>
        _play.Stage.Scenes.SelectMany(static scene => scene.Roots)
            .Select(static thing => thing.Get<T>()).Single(static game => game is not null)!;

    private static int Count(string thing) =>
        SystemLocator.InventorySystem.BagSlots.SelectMany(static slot => slot.Items).Count(piece => piece.Data.name == thing);
}
