using item;

namespace minigame;

/// <summary>What has bitten.</summary>
/// <param name="Item">A fish, or something that people have thrown away.</param>
/// <param name="Quality">Only fish can be better than others.</param>
/// <param name="Tier">How big it is: 1 to 4.</param>
/// <param name="IsFish">Whether it is one.</param>
public sealed record Catch(ItemData Item, ItemQuality Quality, int Tier, bool IsFish)
{
    private const int MostFishTiers = 4, MostTreasureTiers = 2;
    private const float FishShare = 0.5f;

    // By her level: how much luck it takes for each better quality.
    private static readonly float[][] s_betterFrom =
        [[], [0.9f], [0.85f, 0.98f], [0.75f, 0.95f], [0.6f, 0.85f, 0.98f], [0.5f, 0.8f, 0.95f]];

    /// <summary>Draws it: half of the time it is a fish.</summary>
    /// <param name="water">Where she fishes.</param>
    /// <param name="rodQuality">A better rod reaches more tiers.</param>
    /// <param name="level">How well she fishes: the better she gets, the better are they.</param>
    /// <param name="mustBeFish">She has never seen one yet: then it is the first that is written down for this water.</param>
    /// <param name="chance">Decides all this.</param>
    public static Catch Draw(FishListContainer water, int rodQuality, int level, bool mustBeFish, Chance chance)
    {
        bool isFish = chance.Range(0f, 1) < FishShare || mustBeFish;
        List<(ItemData Item, int Tier)> pool = isFish
            ? PoolOf(water.GetFishTier, Math.Min(rodQuality + 1, MostFishTiers))
            : PoolOf(water.GetTreasureTier, Math.Min(rodQuality + 1, MostTreasureTiers));
        (ItemData item, int tier) = mustBeFish ? pool[0] : chance.Pick(pool);
        return new Catch(item, isFish ? RollFishQuality(level, chance.Range(0f, 1)) : ItemQuality.Biasa, tier, isFish);
    }

    /// <param name="level">How well she fishes.</param>
    /// <param name="luck">From 0 to 1. The more, the better.</param>
    internal static ItemQuality RollFishQuality(int level, float luck)
    {
        float[] bounds = s_betterFrom.ElementAtOrDefault(level) ?? [];
        return (ItemQuality)bounds.Count(bound => luck >= bound);
    }

    private static List<(ItemData Item, int Tier)> PoolOf(Func<int, IReadOnlyList<ItemData>> tierOf, int tiers) =>
        [.. Enumerable.Range(1, tiers).SelectMany(tier => tierOf(tier).Select(item => (item, tier)))];
}
