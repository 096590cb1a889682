using core;
using item;
using time;

namespace minigame;

/// <summary>
/// A body of water, as authored in <c>content/waters</c>: the fish and objects that can be caught there, and its background.
/// </summary>
public sealed record FishListContainer
{
    public required string name { get; init; }

    // Fish by tier. Any rod reaches tier 1, and each better rod one tier more.
    public required ItemData[] fishTier1 { get; init; }
    public ItemData[] fishTier2 { get; init; } = [];
    public ItemData[] fishTier3 { get; init; } = [];
    public ItemData[] fishTier4 { get; init; } = [];

    // Other objects, by tier.
    public required ItemData[] treasureTier1 { get; init; }
    public ItemData[] treasureTier2 { get; init; } = [];

    /// <summary>
    /// Backgrounds, each with the hour from which it is shown. Before the first of them, the last one is still shown.
    /// </summary>
    public required View[] views { get; init; }

    /// <summary>Background in the rain, drawn for daylight and tinted by <see cref="outside"/>.</summary>
    public required Picture rainy { get; init; }

    /// <summary>Color of the light outdoors, by the time of day.</summary>
    public required Gradient outside { get; init; }

    /// <summary>Another angler, if there is one, and the hours in which he is there.</summary>
    public Picture? neighbour { get; init; }
    public Time from { get; init; }
    public Time until { get; init; }

    /// <summary>Fish of a tier, or nothing if the tier doesn't exist.</summary>
    public IReadOnlyList<ItemData> GetFishTier(int tier) => tier switch
    {
        1 => fishTier1,
        2 => fishTier2,
        3 => fishTier3,
        4 => fishTier4,
        _ => [],
    };

    /// <summary>Other objects of a tier, or nothing if the tier doesn't exist.</summary>
    public IReadOnlyList<ItemData> GetTreasureTier(int tier) => tier switch
    {
        1 => treasureTier1,
        2 => treasureTier2,
        _ => [],
    };

    /// <summary>Whether the item can be caught here with this tool.</summary>
    public bool CanCatch(ItemData itemData, ToolData rod)
    {
        if (rod.toolType != ToolType.Fisher) return false;

        int tierCount = (int)rod.quality + 1;
        return Enumerable.Range(1, tierCount)
            .Any(tier => GetFishTier(tier).Contains(itemData) || GetTreasureTier(tier).Contains(itemData));
    }

    /// <summary>
    /// Pictures of the current background and their tints, from back to front. The rainy one fades in as clouds gather.
    /// </summary>
    public IEnumerable<(Picture Picture, Color Light)> GetBackground()
    {
        float clouds = SystemLocator.RainState.Clouds;
        View dryView = views.LastOrDefault(static view => Time.Now.IsAtOrAfter(view.from)) ?? views[^1];
        if (clouds < 1) yield return (dryView.picture, Color.White);
        if (clouds > 0) yield return (rainy, outside.At(Time.Now).Fade(clouds));
    }

    internal static IEnumerable<(string Field, string Fault)> Validate(FishListContainer water)
    {
        if (water.fishTier1.Length == 0) yield return (nameof(fishTier1), "is empty: the first rod would catch nothing");
        if (water.treasureTier1.Length == 0) yield return (nameof(treasureTier1), "is empty: the first rod would find nothing");
        if (water.views.Length == 0) yield return (nameof(views), "is empty: the fishing game would have no background");
    }

    public override string ToString() => name;

    /// <summary>A background, and the time of day from which it is shown.</summary>
    public sealed record View(Time from, Picture picture);
}
