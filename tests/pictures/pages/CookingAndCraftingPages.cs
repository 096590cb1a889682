/*
 * Sets up the cooking and crafting mini-games and plays them to the moment a picture needs. Cook
 * and Craft start the game at a place and hour, add an executor to the page's scene and give it a
 * recipe with real items. Drop, Miss and Answer then take that executor and play by stepping
 * frames, reading the game's own state to decide when to act. They return as soon as their moves
 * are made, and the Seconds of the page let the result play on.
 */
using System.Diagnostics.CodeAnalysis;
using core;
using item;
using minigame;
using rules;

namespace pictures;

/// <summary>The mini-games for cooking, with one pan and with two, and for crafting.</summary>
internal sealed class CookingAndCraftingPages(Stage stage, GamePages game)
{
    /// <summary>
    /// Some pages differ in time alone: "cooking-burnt" and "cooking-missed" make the same bad
    /// drop, but one is taken after 2 seconds and the other after 0.3.
    /// </summary>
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

    /// <summary>
    /// The tutorial facts are written on every call, 0 for a first time and 1 otherwise, so a
    /// tutorial page does not influence the pages after it. Both are set because the recipe decides
    /// how many pans are used.
    /// </summary>
    private CookingExecutor Cook(Scene scene, string dish, string place, bool isFirst = false, string hour = "12:00")
    {
        game.StartAt(place, hour);
        // Facts that count the tutorials for one pan and for two.
        foreach (string fact in (string[])["Satu Wajan", "Dua Wajan"]) GLOBAL.AppBlackboard[fact]!.Encounter = isFirst ? 0 : 1;
        // Comes after the facts are set, so that the executor and its recipe start with the right
        // tutorial state.
        CookingExecutor cooking = scene.Add(dish).Add(new CookingExecutor(stage.Content.Get<CookingData>("Cooking")));
        cooking.SetRecipe(RecipeFor(dish));
        return cooking;
    }

    /// <summary>
    /// Unlike Cook, this sets no tutorial facts and leaves them as they are.
    /// </summary>
    private CraftingExecutor Craft(Scene scene, string product, string place, string hour = "12:00")
    {
        game.StartAt(place, hour);
        CraftingExecutor crafting = scene.Add(product).Add(new CraftingExecutor(stage.Content.Get<CraftingData>("Crafting")));
        crafting.SetRecipe(RecipeFor(product));
        return crafting;
    }

    /// <summary>Picks this number of tools, over as many orders as it takes.</summary>
    private void Answer(CraftingExecutor crafting, int count, bool isRight = true)
    {
        // The count falls only when a tool has been clicked. Frames spent on the play button, on
        // waiting or on a tool out of reach do not use it up.
        while (count > 0)
        {
            stage.StepFrames();
            if (Has("play", out Button? play)) play.Clicked!();
            if (!crafting.Gameplay.IsAnswering) continue;

            // The number of answers given so far is the index of the tool expected next. For a
            // wrong answer the following tool is taken, wrapping at three: 0 becomes 1, and 2
            // becomes 0.
            int tool = crafting.Gameplay.Sequence[crafting.Gameplay.Answer.Count];
            if (!Has($"tool{(isRight ? tool : (tool + 1) % 3)}", out Button? answer)) continue;
            answer.Clicked!();
            count--;
        }
    }

    /// <summary>
    /// False if nothing has this name, if it is not a Button, or if the button cannot be reached at
    /// the moment.
    /// </summary>
    private bool Has(string name, [NotNullWhen(true)] out Button? button) =>
        (button = stage.Canvases.Find(name) as Button) is not null && stage.Canvases.CanReach(button);

    /// <summary>
    /// Uses the first variant of the recipe and turns its amounts into single items: a material
    /// with the value 3 gives three separate items of quality Bagus.
    /// </summary>
    private IRecipe RecipeFor(string name)
    {
        Recipe recipe = stage.Content.Get<Recipe>(name);
        Recipe.AllEntry variant = recipe.allEntry[0];
        return IRecipe.Of(recipe, variant,
            [
                .. variant.materials.SelectMany(static entry =>
                    Enumerable.Range(0, entry.Value).Select(_ => ItemDatabase.CreateItem(entry.Key, ItemQuality.Bagus)!)),
            ]);
    }

    /// <summary>Position at which an ingredient is dropped. Every second one misses the middle a little.</summary>
    private static float TargetX(Main pan) => pan.PerfectZone.MidPos + (pan.CurrentIndex % 2) * 60;

    /// <summary>Drops this number of ingredients into the pans.</summary>
    private void Drop(CookingExecutor cooking, int count)
    {
        PressPlay();
        while (count > 0)
        {
            stage.StepFrames();
            // X falls while an ingredient slides, so a pan is due once X is at or below its
            // target. With a middle of 300 the target is 300 for ingredient 0 and 360 for
            // ingredient 1.
            foreach (Main pan in cooking.Pans.Where(static pan => pan.IsSliding && pan.X <= TargetX(pan)))
            {
                // Two pans can be due in the same frame. With one drop left, the first pan takes
                // it and the second finds 0, and the count of -1 then ends the outer loop.
                if (count-- > 0) pan.Drop();
            }
        }
    }

    private void Miss(CookingExecutor cooking)
    {
        PressPlay();
        while (!cooking.Pans[0].IsSliding) stage.StepFrames();
        // Lets the ingredient slide for a fixed number of frames and drops it without looking at
        // the target. Only the first pan is played.
        stage.StepFrames(20);
        cooking.Pans[0].Drop();
    }

    /// <summary>
    /// Steps once before pressing, so that the game just added can bring up its play button.
    /// </summary>
    private void PressPlay()
    {
        stage.StepFrames();
        stage.Press("play");
    }
}
