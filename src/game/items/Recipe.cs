using core;
using localization;

namespace item;

/// <summary>How something is cooked or crafted, as authors wrote it down: an entry of <c>content/recipes</c>.</summary>
public sealed class Recipe
{
    /// <summary>What the content calls it.</summary>
    public required string name { get; init; }

    /// <summary>What saves know it by.</summary>
    public required int id { get; init; }

    /// <summary>How good the stove or workbench must be.</summary>
    public int tier { get; init; } = 1;

    /// <summary>The ways to make it. One of them is enough.</summary>
    public required AllEntry[] allEntry { get; init; }

    /// <summary>What Ibu wrote beside it.</summary>
    public required Wording note { get; init; }

    /// <summary>What the player reads: it is called like the thing that it makes.</summary>
    public string Name => Result.Name;
    public Picture Icon => Result.icon;

    private ItemData Result => allEntry[0].outputs.Keys.First();

    public override string ToString() => name;

    /// <summary>What authors must mend in it.</summary>
    public static IEnumerable<(string Field, string Fault)> FaultsOf(Recipe recipe)
    {
        if (recipe.allEntry.Length == 0) yield return ("allEntry", "needs at least one way to make it");
        for (int i = 0; i < recipe.allEntry.Length; i++)
        {
            AllEntry way = recipe.allEntry[i];
            if (way.outputs.Count == 0) yield return ($"allEntry[{i}].outputs", "needs at least one thing");
            if (way.Counts.Any(static count => count < 1)) yield return ($"allEntry[{i}]", "must count at least 1 of each thing");
            if (!way.IsDish) continue;

            foreach (ItemData thing in way.materials.Keys.Where(static thing => thing.inPan is null))
            {
                yield return ($"allEntry[{i}].materials", $"\"{thing}\" has no inPan, and would not be seen there");
            }
        }
    }

    /// <summary>One way to make it: how many of each thing go in, and how many come out.</summary>
    public sealed class AllEntry
    {
        public Dictionary<ItemData, int> materials { get; init; } = [];

        /// <summary>Where anything of a kind will do: three vegetables, say.</summary>
        public Dictionary<ItemType, int> any { get; init; } = [];
        public required Dictionary<ItemData, int> outputs { get; init; }

        internal bool IsDish => outputs.Keys.Any(static thing => thing.type == ItemType.Makanan);
        internal IEnumerable<int> Counts => [.. materials.Values, .. any.Values, .. outputs.Values];
    }
}

/// <summary>A recipe book: what can be made at a stove, or at a workbench.</summary>
public sealed class RecipeCollection : DataCollection<Recipe>;
