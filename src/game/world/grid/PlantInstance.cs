namespace environment;

/// <summary>A seed in the bag, and later the plant in its bed.</summary>
public sealed class PlantInstance : GridObjectItem
{
    public PlantData plantData => (PlantData)Data;

    /// <summary>The watered days it has had.</summary>
    public int totalDay { get; set => field = Math.Clamp(value, 0, plantData.dayGrow); }

    /// <summary>It has had water today.</summary>
    public bool isWatering { get; set; }

    /// <summary>From 0 to 1, which is ripe.</summary>
    public float percentHarvest { get; set => field = Math.Clamp(value, 0, 1); }

    /// <summary>How many days it still lives without water.</summary>
    public int health { get; set => field = Math.Clamp(value, 0, plantData.dayGrow); }

    public override GridLayer Layer => GridLayer.Plant;

    protected override void OnCreate() =>
        (totalDay, isWatering, percentHarvest, health) = (0, false, 0, plantData.dayGrow);
}
