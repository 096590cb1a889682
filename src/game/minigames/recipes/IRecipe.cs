using item;

namespace minigame;

/// <summary>
/// Something that she begins to make, with all that has gone into it. It lasts as long as the game in which she makes it.
/// </summary>
public sealed record IRecipe
{
    public required ItemData output { get; init; }

    /// <summary>How hard it is: 1, 2 or 3.</summary>
    public int tierRecipe { get; init; } = 1;

    /// <summary>How many pieces of it there will be, also when it goes wrong.</summary>
    public int countOutput { get; init; } = 1;

    /// <summary>Piece by piece, as she put them in.</summary>
    public IReadOnlyList<ItemData> materials { get; init; } = [];

    /// <summary>How good each of the <see cref="materials"/> was.</summary>
    public IReadOnlyList<ItemQuality> qualitys { get; init; } = [];

    /// <summary>One way of a recipe, made of these pieces.</summary>
    public static IRecipe Of(Recipe recipe, Recipe.AllEntry way, IReadOnlyList<IItem> pieces)
    {
        (ItemData output, int count) = way.outputs.First();
        return new IRecipe
        {
            output = output,
            tierRecipe = recipe.tier,
            countOutput = count,
            materials = [.. pieces.Select(static piece => piece.Data)],
            qualitys = [.. pieces.Select(static piece => piece.Quality)],
        };
    }
}
