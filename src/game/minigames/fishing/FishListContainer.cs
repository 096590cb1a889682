using core;
using item;
using time;

namespace minigame;

/// <summary>A water of the village: what lives in it, what people have thrown into it, and how it looks from its edge.</summary>
public sealed record FishListContainer
{
    public required string name { get; init; }

    // From the small ones that any rod brings up to those that only the best does.
    public required ItemData[] fishTier1 { get; init; }
    public ItemData[] fishTier2 { get; init; } = [];
    public ItemData[] fishTier3 { get; init; } = [];
    public ItemData[] fishTier4 { get; init; } = [];
    public required ItemData[] treasureTier1 { get; init; }
    public ItemData[] treasureTier2 { get; init; } = [];

    /// <summary>How it looks from its edge, from which hour on. In the morning the last one goes on until the first.</summary>
    public required View[] views { get; init; }

    /// <summary>The same in the rain, by day. Its light is that of <see cref="outside"/>.</summary>
    public required Picture rainy { get; init; }
    public required Gradient outside { get; init; }

    /// <summary>Who else fishes here, if anybody, and between which hours.</summary>
    public Picture? neighbour { get; init; }
    public Time from { get; init; }
    public Time until { get; init; }

    /// <summary>Nothing for a tier that there is not.</summary>
    public IReadOnlyList<ItemData> GetFishTier(int tier) => tier switch
    {
        1 => fishTier1,
        2 => fishTier2,
        3 => fishTier3,
        4 => fishTier4,
        _ => [],
    };

    /// <summary>Whether it comes up on this rod, if that is one.</summary>
    public bool Gives(ItemData thing, ToolData rod) => rod.toolType == ToolType.Fisher && Enumerable.Range(1, (int)rod.quality + 1)
        .Any(tier => GetFishTier(tier).Contains(thing) || GetTreasureTier(tier).Contains(thing));

    /// <summary>How it looks now, lowest picture first, and the light of each: clouds come and go slowly.</summary>
    public IEnumerable<(Picture Picture, Color Light)> Look()
    {
        float clouds = SystemLocator.RainState.Clouds;
        View fair = views.LastOrDefault(static view => Time.Now.IsAtOrAfter(view.from)) ?? views[^1];
        if (clouds < 1) yield return (fair.picture, Color.White);
        if (clouds > 0) yield return (rainy, outside.At(Time.Now).Fade(clouds));
    }

    /// <inheritdoc cref="GetFishTier"/>
    public IReadOnlyList<ItemData> GetTreasureTier(int tier) => tier switch
    {
        1 => treasureTier1,
        2 => treasureTier2,
        _ => [],
    };

    internal static IEnumerable<(string Field, string Fault)> FaultsOf(FishListContainer water)
    {
        if (water.fishTier1.Length == 0) yield return (nameof(fishTier1), "is empty: the first rod would catch nothing");
        if (water.treasureTier1.Length == 0) yield return (nameof(treasureTier1), "is empty: the first rod would find nothing");
        if (water.views.Length == 0) yield return (nameof(views), "is empty: she would see nothing");
    }

    public override string ToString() => name;

    public sealed record View(Time from, Picture picture);
}
