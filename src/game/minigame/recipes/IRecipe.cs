using item;

namespace minigame;

/// <summary>
/// What the player makes in one game of cooking or crafting, and the items used for it. Despite its name, this is no interface.
/// </summary>
public sealed record IRecipe
{
    /// <summary>The item that the player makes.</summary>
    public required ItemData output { get; init; }

    /// <summary>Difficulty, from 1 to 3.</summary>
    public int tierRecipe { get; init; } = 1;

    /// <summary>Number of items that result, also from a failure.</summary>
    public int countOutput { get; init; } = 1;

    /// <summary>Kinds of the items used, with one entry for each item.</summary>
    public IReadOnlyList<ItemData> materials { get; init; } = [];

    /// <summary>Quality of each item in <see cref="materials"/>.</summary>
    public IReadOnlyList<ItemQuality> qualitys { get; init; } = [];

    /// <summary>Describes the game for a variant of a recipe and the items to use.</summary>
    public static IRecipe Of(Recipe recipe, Recipe.AllEntry variant, IReadOnlyList<IItem> items)
    {
        (ItemData output, int count) = variant.outputs.First();
        return new IRecipe
        {
            output = output,
            tierRecipe = recipe.tier,
            countOutput = count,
            materials = [.. items.Select(static item => item.Data)],
            qualitys = [.. items.Select(static item => item.Quality)],
        };
    }
}
