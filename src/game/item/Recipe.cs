using core;
using localization;

namespace item;

/// <summary>A recipe for cooking or crafting, as authored in <c>content/recipes</c>.</summary>
public sealed class Recipe
{
    /// <summary>Name used in content files.</summary>
    public required string name { get; init; }

    /// <summary>Id used in saves.</summary>
    public required int id { get; init; }

    /// <summary>Required level of the stove or workbench.</summary>
    public int tier { get; init; } = 1;

    /// <summary>Variants of the recipe, each with its own ingredients.</summary>
    public required AllEntry[] allEntry { get; init; }

    /// <summary>Note by the player's mother.</summary>
    public required BilingualText note { get; init; }

    /// <summary>Name shown to the player: that of the resulting item.</summary>
    public string Name => Result.Name;
    public Picture Icon => Result.icon;

    private ItemData Result => allEntry[0].outputs.Keys.First();

    public override string ToString() => name;

    /// <summary>Content check.</summary>
    public static IEnumerable<(string Field, string Fault)> Validate(Recipe recipe)
    {
        if (recipe.allEntry.Length == 0) yield return ("allEntry", "needs at least one variant");
        for (int i = 0; i < recipe.allEntry.Length; i++)
        {
            AllEntry variant = recipe.allEntry[i];
            if (variant.outputs.Count == 0) yield return ($"allEntry[{i}].outputs", "needs at least one item");
            if (variant.Counts.Any(static count => count < 1)) yield return ($"allEntry[{i}]", "needs at least 1 of each item");
            if (!variant.IsDish) continue;

            foreach (ItemData material in variant.materials.Keys.Where(static material => material.inPan is null))
            {
                yield return ($"allEntry[{i}].materials", $"\"{material}\" has no inPan, and would be invisible in the pan");
            }
        }
    }

    /// <summary>A variant of the recipe: ingredients and results, each with its count.</summary>
    public sealed class AllEntry
    {
        public Dictionary<ItemData, int> materials { get; init; } = [];

        /// <summary>Ingredients for which any item of a type will do, such as three vegetables.</summary>
        public Dictionary<ItemType, int> any { get; init; } = [];
        public required Dictionary<ItemData, int> outputs { get; init; }

        internal bool IsDish => outputs.Keys.Any(static output => output.type == ItemType.Makanan);
        internal IEnumerable<int> Counts => [.. materials.Values, .. any.Values, .. outputs.Values];
    }
}

/// <summary>A recipe book, for the stove or for the workbench.</summary>
public sealed class RecipeCollection : DataCollection<Recipe>;
