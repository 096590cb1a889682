using System.Diagnostics.CodeAnalysis;
using core;
using item;
using minigame;
using rules;

namespace pictures;

/// <summary>The mini-games for cooking, with one pan and with two, and for crafting.</summary>
internal sealed class MakingPages(Stage stage, GamePages game)
{
    private const float Frame = 1 / 60f;

    public ScreenshotPage[] All =>
    [
        new("cooking-tutorial", scene => Cook(scene, "Telur Dadar", "Rumah Ibu", isFirst: true), Seconds: 0.5f),
        new("cooking-tutorial-two-pans", scene => Cook(scene, "Opor Ayam", "Rumah Ibu", isFirst: true), Seconds: 0.5f),
        new("cooking-start", scene => Cook(scene, "Nasi Goreng", "Warteg"), Seconds: 0.5f),
        new("cooking", scene => Drop(Cook(scene, "Tumis Kangkung", "Rumah Ibu"), 2), Seconds: 0.3f),
        new("cooking-at-night", scene => Drop(Cook(scene, "Tumis Kangkung", "Rumah Ibu", hour: "21:00"), 2), Seconds: 0.3f),
        new("cooking-two-pans", scene => Drop(Cook(scene, "Opor Ayam", "Rumah Ibu"), 3), Seconds: 0.2f),
        new("cooking-done", scene => Drop(Cook(scene, "Tumis Kangkung", "Rumah Ibu"), 3), Seconds: 2),
        new("cooking-burnt", scene => Miss(Cook(scene, "Tumis Kangkung", "Rumah Ibu")), Seconds: 2),
        new("cooking-missed", scene => Miss(Cook(scene, "Tumis Kangkung", "Rumah Ibu")), Seconds: 0.3f),
        new("crafting", scene => Craft(scene, "Pot Kaleng", "Rumah Ibu"), Seconds: 2.5f),
        new("crafting-at-night", scene => Craft(scene, "Pot Kaleng", "Rumah Ibu", hour: "21:00"), Seconds: 2.5f),
        new("crafting-repeat", scene => Answer(Craft(scene, "Kursi Ban", "Toko Furniture"), 2), Seconds: 0.4f),
        new("crafting-done", scene => Answer(Craft(scene, "Pot Kaleng", "Rumah Ibu"), 6), Seconds: 2.2f),
        new("crafting-broken", scene => Answer(Craft(scene, "Pot Kaleng", "Rumah Ibu"), 3, isRight: false), Seconds: 2.2f),
    ];

    private CookingExecutor Cook(Scene scene, string dish, string place, bool isFirst = false, string hour = "12:00")
    {
        game.Walk(place, hour);
        foreach (string lesson in (string[])["Satu Wajan", "Dua Wajan"]) GLOBAL.AppBlackboard[lesson]!.Encounter = isFirst ? 0 : 1;
        CookingExecutor kitchen = scene.Add(dish).Add(new CookingExecutor(stage.Content.Get<CookingData>("Cooking")));
        kitchen.SetRecipe(RecipeFor(dish));
        return kitchen;
    }

    private CraftingExecutor Craft(Scene scene, string thing, string place, string hour = "12:00")
    {
        game.Walk(place, hour);
        CraftingExecutor bench = scene.Add(thing).Add(new CraftingExecutor(stage.Content.Get<CraftingData>("Crafting")));
        bench.SetRecipe(RecipeFor(thing));
        return bench;
    }

    /// <summary>Picks this number of tools, over as many orders as it takes.</summary>
    private void Answer(CraftingExecutor bench, int count, bool isRight = true)
    {
        while (count > 0)
        {
            stage.Step(Frame);
            if (Has("play", out Button? play)) play.Clicked!();
            if (!bench.Gameplay.IsAnswering) continue;

            int tool = bench.Gameplay.AutoOrder[bench.Gameplay.Answers];
            if (!Has($"tool{(isRight ? tool : (tool + 1) % 3)}", out Button? answer)) continue;
            answer.Clicked!();
            count--;
        }
    }

    private bool Has(string name, [NotNullWhen(true)] out Button? button) =>
        (button = stage.Canvases.Find(name) as Button) is not null && stage.Canvases.CanReach(button);

    private IRecipe RecipeFor(string name)
    {
        Recipe recipe = stage.Content.Get<Recipe>(name);
        Recipe.AllEntry way = recipe.allEntry[0];
        return IRecipe.Of(recipe, way,
            [
                .. way.materials.SelectMany(static entry =>
                    Enumerable.Range(0, entry.Value).Select(_ => ItemDatabase.CreateItem(entry.Key, ItemQuality.Bagus)!)),
            ]);
    }

    /// <summary>Position at which an ingredient is dropped. Every second one misses the middle a little.</summary>
    private static float Goal(Main pan) => pan.FirstTarget.MidPos + (pan.CurrentIndex % 2) * 60;

    /// <summary>Drops this number of ingredients into the pans.</summary>
    private void Drop(CookingExecutor kitchen, int count)
    {
        Begin();
        while (count > 0)
        {
            stage.Step(Frame);
            foreach (Main pan in kitchen.Mains.Where(static pan => pan.IsSliding && pan.X <= Goal(pan)))
            {
                if (count-- > 0) pan.Drop();
            }
        }
    }

    private void Miss(CookingExecutor kitchen)
    {
        Begin();
        while (!kitchen.Mains[0].IsSliding) stage.Step(Frame);
        for (int i = 0; i < 20; i++) stage.Step(Frame);
        kitchen.Mains[0].Drop();
    }

    private void Begin()
    {
        stage.Step(Frame);
        ((Button)stage.Canvases.Find("play")!).Clicked!();
    }
}
