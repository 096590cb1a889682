using item;

namespace minigame;

/// <summary>How good a thing gets: like what went into it, now and then a step better or worse. Practice shifts the odds.</summary>
public sealed record CalculateQuality
{
    private const int HighestRoll = 100;

    /// <summary>The odds for each level of her skill, from 0 on.</summary>
    public required Percent[] levels { get; init; } = [.. new Percent[6]];

    /// <summary>What it usually gets: the middle of what went in.</summary>
    public static ItemQuality GetBaseQuality(IReadOnlyList<ItemQuality> currentQuality)
    {
        if (currentQuality.Count == 0) return ItemQuality.Biasa;

        float sum = currentQuality.Sum(static quality => (float)quality);
        return (ItemQuality)(int)MathF.Round(sum / currentQuality.Count, MidpointRounding.ToEven);
    }

    /// <summary>What it gets this time.</summary>
    public ItemQuality GetQuality(IReadOnlyList<ItemQuality> currentQuality, int level, Chance chance)
    {
        ItemQuality usual = GetBaseQuality(currentQuality);
        int roll = chance.Range(0, HighestRoll + 1);
        Percent odds = levels[level];
        if (roll < odds.lower) return usual == ItemQuality.Biasa ? usual : usual - 1;
        if (roll > odds.lower + odds.same) return usual == ItemQuality.Premium ? usual : usual + 1;
        return usual;
    }

    /// <summary>In how many of a hundred cases it gets worse, and in how many it stays the same. In the others it gets better.</summary>
    public readonly record struct Percent(int lower, int same);
}
