using core;
using item;
using minigame;

namespace pictures;

/// <summary>Every dish in the pan, with this number of ingredients.</summary>
internal sealed class PansPage(int things) : Canvas
{
    private const int Columns = 6;
    private const float Scale = 0.52f;

    protected override void OnCreate()
    {
        Fill ground = Root.Add(new Fill(Color.Hex("#F3DFBD")));
        foreach ((int i, Recipe dish) in GLOBAL.CookingRecipes.Index())
        {
            float x = 160 + i % Columns * 320, y = 230 + i / Columns * 350;
            Prop Part(string name) => new(Stage.Pictures.Get("minigames/cooking/" + name), x, y, Scale);
            ItemData[] all = [.. ThingsFor(dish.allEntry[0])];
            var food = new Food(Stage.Pictures, [.. all.Select(static thing => thing.inPan)], Scale) { X = x, Y = y };
            for (int thing = 0; thing < Math.Min(things, all.Length); thing++) food.Add(thing, (thing + 1) / (float)all.Length);
            ground.Children = [.. ground.Children, Part("pan-back"), food, Part("pan-front"), new Prop(dish.Icon, x - 32, y + 10)];
        }
    }

    /// <summary>The ingredients of a recipe. Where it asks for a kind of item, different items of that kind.</summary>
    private IEnumerable<ItemData> ThingsFor(Recipe.AllEntry way) =>
    [
        .. way.materials.SelectMany(static entry => Enumerable.Repeat(entry.Key, entry.Value)),
        .. way.any.SelectMany(kind => Stage.Content.All<ItemData>().Where(thing => thing.type == kind.Key).Take(kind.Value)),
    ];
}
