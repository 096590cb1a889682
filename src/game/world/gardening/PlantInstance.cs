using item;

namespace environment;

/// <summary>
/// A seed in the bag, and later the plant in its bed. It lives from morning to morning: a day with water lets it grow and
/// makes it as fresh as ever, and each one without brings it nearer to its end. That also holds when it is ripe.
/// </summary>
public sealed class PlantInstance : GridObjectItem
{
    /// <summary>She has given it water.</summary>
    public event Action? Watered;

    public PlantData plantData => (PlantData)Data;

    /// <summary>The watered days it has had.</summary>
    public int totalDay { get; set => field = Math.Clamp(value, 0, plantData.dayGrow); }

    /// <summary>It has had water today.</summary>
    public bool isWatering { get; set; }

    /// <summary>From 0 to 1, which is ripe.</summary>
    public float percentHarvest { get; set => field = Math.Clamp(value, 0, 1); }

    /// <summary>How many mornings it still lives without water. After the last one it is gone.</summary>
    public int health { get; set => field = Math.Clamp(value, 0, plantData.dayGrow); }

    public bool IsRipe => percentHarvest >= 1;

    /// <summary>The tool that it waits for. She can water a ripe one, too: then it keeps until she picks it.</summary>
    public ToolType? Need => IsRipe ? ToolType.ScissorsPlant : isWatering ? null : ToolType.WaterCan;

    /// <summary>Without water it will not see another morning.</summary>
    public bool IsWithering => !isWatering && health <= 1;

    public override GridLayer Layer => GridLayer.Plant;

    public void Water()
    {
        isWatering = true;
        World?.changed = true;
        Watered.Tell(Stage.Current.Log);
    }

    /// <summary>A night has passed.</summary>
    public void OnNewDay()
    {
        if (isWatering) Grow();
        else health--;
        isWatering = false;
        World?.changed = true;
    }

    protected override void OnCreate() =>
        (totalDay, isWatering, percentHarvest, health) = (0, false, 0, plantData.dayGrow);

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
