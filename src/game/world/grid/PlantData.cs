namespace environment;

/// <summary>A seed, and what grows from it.</summary>
public sealed class PlantData : GridObjectData
{
    /// <summary>How many watered days it takes to ripen. It lives as long without any water.</summary>
    public int dayGrow { get; init; } = 6;

    /// <summary>Just sown.</summary>
    public required Picture bibitSprite { get; init; }

    /// <summary>From the first leaf on; the last one is ripe.</summary>
    public required Picture[] growSprites { get; init; }
}
