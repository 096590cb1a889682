/*
 * Draws a grid with one pan for every cooking recipe, filled with up to the given number of
 * ingredients, and the icon of the finished dish on top. It uses the first variant of a recipe and
 * places everything under one background fill.
 */
using core;
using item;
using minigame;

namespace pictures;

/// <summary>Every dish in the pan, with this number of ingredients.</summary>
internal sealed class DishesPage(int ingredientCount) : Canvas
{
    private const int Columns = 6;
    private const float Scale = 0.52f;

    protected override void OnCreate()
    {
        Fill ground = Root.Add(new Fill(Color.Hex("#F3DFBD")));
        foreach ((int i, Recipe dish) in GLOBAL.CookingRecipes.Index())
        {
            // Six dishes make a row. Dish 7 is column 1 of row 1: x = 160 + 320 = 480 and y = 230
            // + 350 = 580.
            float x = 160 + i % Columns * 320, y = 230 + i / Columns * 350;
            Prop CreateProp(string name) => new(Stage.Pictures.Get("minigames/cooking/" + name), x, y, Scale);
            ItemData[] ingredients = [.. IngredientsOf(dish.allEntry[0])];
            Picture?[] pictures = [.. ingredients.Select(static itemData => itemData.inPan)];
            var panContents = new PanContents(Stage.Pictures, pictures, Scale) { X = x, Y = y };
            // The smaller number wins, so a dish with few ingredients is simply filled completely.
            for (int index = 0; index < Math.Min(ingredientCount, ingredients.Length); index++)
            {
                // The second argument is the share of ingredients added so far: the second of four
                // gives 0.5.
                panContents.Add(index, (index + 1) / (float)ingredients.Length);
            }
            // The order of adding is the order of drawing: the contents lie between the back and
            // the front of the pan.
            ground.Add(CreateProp("pan-back"));
            ground.Add(panContents);
            ground.Add(CreateProp("pan-front"));
            ground.Add(new Prop(dish.Icon, x - 32, y + 10));
        }
    }

    /// <summary>The ingredients of a recipe. Where it asks for a kind of item, different items of that kind.</summary>
    private IEnumerable<ItemData> IngredientsOf(Recipe.AllEntry variant) =>
    [
        .. variant.materials.SelectMany(static entry => Enumerable.Repeat(entry.Key, entry.Value)),
        .. variant.any.SelectMany(kind => Stage.Content.All<ItemData>().Where(itemData => itemData.type == kind.Key).Take(kind.Value)),
    ];
}
