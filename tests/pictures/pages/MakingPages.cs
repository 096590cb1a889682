/*
 * Plays the cooking game up to a chosen moment for each picture. Cook loads the place, adds the
 * executor to the page's scene and gives it a recipe; Drop or Miss then starts the game and steps
 * it by hand. The Seconds of a page add to the time already stepped, which is how one setup gives
 * two different pictures.
 */
using environment;
using item;
using minigame;

namespace pictures;

/// <summary>She cooks with one pan and with two, and makes something at the workbench.</summary>
internal sealed class MakingPages(Stage stage, GamePages game)
{
    private const float Frame = 1 / 60f;

    public GalleryPage[] All =>
    [
        new("cooking-start", scene => Cook(scene, "Nasi Goreng", "Warteg"), Seconds: 0.5f),
        new("cooking", scene => Drop(Cook(scene, "Tumis Kangkung", "Rumah Ibu"), 2), Seconds: 0.3f),
        new("cooking-two-pans", scene => Drop(Cook(scene, "Opor Ayam", "Rumah Ibu"), 3), Seconds: 0.2f),
        new("cooking-done", scene => Drop(Cook(scene, "Tumis Kangkung", "Rumah Ibu"), 3), Seconds: 2),
        new("cooking-burnt", scene => Miss(Cook(scene, "Tumis Kangkung", "Rumah Ibu")), Seconds: 2),
        new("cooking-missed", scene => Miss(Cook(scene, "Tumis Kangkung", "Rumah Ibu")), Seconds: 0.3f),
    ];

    private CookingExecutor Cook(Scene scene, string dish, string place)
    {
        // The place is loaded before the kitchen is added to the scene.
        game.Walk(place, "12:00");
        CookingExecutor kitchen = scene.Add(dish).Add(new CookingExecutor(stage.Content.Get<CookingData>("Cooking")));
        kitchen.SetRecipe(RecipeFor(dish));
        return kitchen;
    }

    private IRecipe RecipeFor(string name)
    {
        Recipe recipe = stage.Content.Get<Recipe>(name);
        // Takes the first way to make the dish, so the recipe needs at least one entry.
        Recipe.AllEntry way = recipe.allEntry[0];
        // Amounts become single items: a material with the value 3 gives three of them.
        return IRecipe.Of(recipe, way,
            [.. way.materials.SelectMany(static entry => Enumerable.Range(0, entry.Value).Select(_ => ItemDatabase.CreateItem(entry.Key, ItemQuality.Bagus)!))]);
    }

    /// <summary>Gets so many things into the pans.</summary>
    private void Drop(CookingExecutor kitchen, int count)
    {
        Begin();
        // Drops a piece once it has slid down to its target, or up to 60 before it when its index
        // is odd. The count falls with each drop, and at zero a second pan ready in the same frame
        // is passed over. The dish has to offer at least this many pieces, as the loop waits for
        // them.
        while (count > 0)
        {
            stage.Step(Frame);
            foreach (Main pan in kitchen.Mains.Where(static pan => pan.IsSliding && pan.X <= pan.FirstTarget.MidPos + (pan.CurrentIndex % 2) * 60))
            {
                if (count-- > 0) pan.Drop();
            }
        }
    }

    private void Miss(CookingExecutor kitchen)
    {
        Begin();
        while (!kitchen.Mains[0].IsSliding) stage.Step(Frame);
        // Twenty frames, a third of a second, pass after the first pan starts to slide. The drop
        // is timed by this alone, without looking at the target.
        for (int i = 0; i < 20; i++) stage.Step(Frame);
        kitchen.Mains[0].Drop();
    }

    private void Begin()
    {
        // One step comes first, so the "play" button is there to be found. Its handler is called
        // directly, without the pointer.
        stage.Step(Frame);
        ((Button)stage.Canvases.Find("play")!).Clicked!();
    }
}
