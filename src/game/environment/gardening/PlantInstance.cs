using item;

namespace environment;

/// <summary>
/// A seed in the bag, or a plant in its bed. Each morning it grows and regains full health if it was watered the day before;
/// otherwise it loses health. Ripe plants need water, too.
/// </summary>
public sealed class PlantInstance : GridObjectItem
{
    public event Action? Watered;

    public PlantData plantData => (PlantData)Data;

    /// <summary>Number of watered days so far, at most <see cref="PlantData.dayGrow"/>.</summary>
    public int totalDay { get; set => field = Math.Clamp(value, 0, plantData.dayGrow); }

    /// <summary>Whether the plant has been watered today.</summary>
    public bool isWatering { get; set; }

    /// <summary>Growth from 0 to 1 (ripe).</summary>
    public float percentHarvest { get; set => field = Math.Clamp(value, 0, 1); }

    /// <summary>Number of dry days until the plant withers. At 0 it is removed.</summary>
    public int health { get; set => field = Math.Clamp(value, 0, plantData.dayGrow); }

    public bool IsRipe => percentHarvest >= 1;

    /// <summary>The tool that the plant needs now, or null. Ripe plants ask for shears, but can still be watered.</summary>
    public ToolType? Need
    {
        get
        {
            if (IsRipe) return ToolType.ScissorsPlant;

            return isWatering ? null : ToolType.WaterCan;
        }
    }

    /// <summary>Whether the plant will wither tonight unless it is watered.</summary>
    public bool IsWithering => !isWatering && health <= 1;

    public override GridLayer Layer => GridLayer.Plant;

    public void Water()
    {
        isWatering = true;
        World?.changed = true;
        Watered.RaiseSafely(Stage.Current.Log);
    }

    /// <summary>Applies the past day. Called each morning.</summary>
    public void OnNewDay()
    {
        if (isWatering) Grow();
        else health--;
        isWatering = false;
        World?.changed = true;
    }

    protected override void OnCreate()
    {
        totalDay = 0;
        isWatering = false;
        percentHarvest = 0;
        health = plantData.dayGrow;
    }

    protected override void OnRelease()
    {
        base.OnRelease();
        Watered = null;
    }

    private void Grow()
    {
        totalDay++;
        percentHarvest = (float)totalDay / plantData.dayGrow;
        health = plantData.dayGrow;
    }
}
