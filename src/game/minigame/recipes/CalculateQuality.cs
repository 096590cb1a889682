using item;

namespace minigame;

/// <summary>
/// Odds that the quality of a cooked or crafted item differs from the average of its ingredients, as authored in
/// <c>content/minigames</c>.
/// </summary>
public sealed record CalculateQuality
{
    private const int HighestRoll = 100;

    /// <summary>Odds by skill level, from 0 to 5. They improve with the skill.</summary>
    public required Percent[] levels { get; init; }

    /// <summary>Average quality of the ingredients, rounded.</summary>
    public static ItemQuality GetBaseQuality(IReadOnlyList<ItemQuality> currentQuality)
    {
        if (currentQuality.Count == 0) return ItemQuality.Biasa;

        float sum = currentQuality.Sum(static quality => (float)quality);
        return (ItemQuality)(int)MathF.Round(sum / currentQuality.Count, MidpointRounding.ToEven);
    }

    /// <summary>Rolls the quality of a new item: the average of its ingredients, or one step lower or higher.</summary>
    public ItemQuality GetQuality(IReadOnlyList<ItemQuality> currentQuality, int level, RandomSource random)
    {
        ItemQuality baseQuality = GetBaseQuality(currentQuality);
        int roll = random.Range(0, HighestRoll + 1);
        Percent odds = levels[level];
        if (roll < odds.lower) return baseQuality == ItemQuality.Biasa ? baseQuality : baseQuality - 1;
        if (roll > odds.lower + odds.same) return baseQuality == ItemQuality.Premium ? baseQuality : baseQuality + 1;
        return baseQuality;
    }

    /// <summary>Odds in percent that the quality is lower than the average, or equal to it. Otherwise it is higher.</summary>
    public readonly record struct Percent(int lower, int same);
}
