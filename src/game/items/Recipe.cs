namespace item;

/// <summary>How something is cooked or crafted, as authors wrote it down: an entry of <c>content/recipes</c>.</summary>
public sealed class Recipe
{
    /// <summary>What the player reads.</summary>
    public required string name { get; init; }

    /// <summary>What saves know it by.</summary>
    public required int id { get; init; }

    /// <summary>How good the stove or workbench must be.</summary>
    public int tier { get; init; } = 1;

    /// <summary>The ways to make it. One of them is enough.</summary>
    public required AllEntry[] allEntry { get; init; }

    public Picture Icon => allEntry[0].outputs[0].item.icon;

    public override string ToString() => name;

    /// <summary>One way to make it.</summary>
    public sealed class AllEntry
    {
        /// <summary>All of them are needed.</summary>
        public required Entry[] materials { get; init; }
        public required Result[] outputs { get; init; }

        /// <summary>The best pieces for it that lie there, and whether they are all it takes.</summary>
        public (IReadOnlyList<IItem> pieces, bool isComplete) PickFrom(Inventory bag)
        {
            List<IItem> picked = [], fitting = [];
            // Who needs a chilli picks before who takes any vegetable: no piece can serve both.
            foreach (Entry material in materials.OrderBy(static material => material.item is null))
            {
                material.Find(bag, fitting);
                picked.AddRange(fitting.Except(picked).OrderByDescending(static piece => piece.Quality).Take(material.count));
            }
            return (picked, picked.Count == materials.Sum(static material => material.count));
        }
    }

    /// <summary>So many pieces of one thing, or of anything of one kind.</summary>
    public readonly record struct Entry(ItemData? item = null, ItemType itemType = ItemType.None, int count = 1)
    {
        internal void Find(Inventory bag, List<IItem> pieces)
        {
            if (item is not null) bag.CollectItems(pieces, item);
            else bag.CollectItems(pieces, itemType);
        }
    }

    public readonly record struct Result(ItemData item, int count = 1);
}
