using item;

namespace minigame;

/// <summary>What the player has on the hook: a fish or another object.</summary>
/// <param name="Item">A fish, or an object that was thrown into the water.</param>
/// <param name="Quality">Quality of a fish. Other objects always have the lowest.</param>
/// <param name="Tier">Size class, from 1 to 4.</param>
/// <param name="IsFish">Whether it is a fish, and not another object.</param>
public sealed record Catch(ItemData Item, ItemQuality Quality, int Tier, bool IsFish)
{
    // Highest tier of fish, and of other objects.
    private const int MaxFishTier = 4, MaxTreasureTier = 2;
    private const float FishProbability = 0.5f;

    // By fishing level: the random values from which on the quality of a fish rises by one step.
    private static readonly float[][] s_qualityThresholds =
        [[], [0.9f], [0.85f, 0.98f], [0.75f, 0.95f], [0.6f, 0.85f, 0.98f], [0.5f, 0.8f, 0.95f]];

    /// <summary>Picks a random catch. Half of the time it is a fish.</summary>
    /// <param name="water">Where the player fishes.</param>
    /// <param name="rodQuality">Quality of the fishing rod. A better one reaches more tiers.</param>
    /// <param name="level">Fishing level. It improves the quality of fish.</param>
    /// <param name="mustBeFish">Whether to return the first fish listed for this water: for the first game and the tutorial.</param>
    /// <param name="random">Decides on the kind and the quality.</param>
    public static Catch PickRandom(FishListContainer water, int rodQuality, int level, bool mustBeFish, RandomSource random)
    {
        bool isFish = random.Range(0f, 1) < FishProbability || mustBeFish;
        List<(ItemData Item, int Tier)> pool = isFish
            ? GetPool(water.GetFishTier, Math.Min(rodQuality + 1, MaxFishTier))
            : GetPool(water.GetTreasureTier, Math.Min(rodQuality + 1, MaxTreasureTier));
        (ItemData item, int tier) = mustBeFish ? pool[0] : random.Pick(pool);
        return new Catch(item, isFish ? RollFishQuality(level, random.Range(0f, 1)) : ItemQuality.Biasa, tier, isFish);
    }

    /// <param name="level">Fishing level.</param>
    /// <param name="luck">Random value from 0 to 1. Higher is better.</param>
    internal static ItemQuality RollFishQuality(int level, float luck)
    {
        float[] thresholds = s_qualityThresholds.ElementAtOrDefault(level) ?? [];
        return (ItemQuality)thresholds.Count(threshold => luck >= threshold);
    }

    private static List<(ItemData Item, int Tier)> GetPool(Func<int, IReadOnlyList<ItemData>> getTier, int tierCount) =>
        [.. Enumerable.Range(1, tierCount).SelectMany(tier => getTier(tier).Select(item => (item, tier)))];
}
