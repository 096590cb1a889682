using System.Numerics;

namespace environment;

/// <summary>Shows a plant in its bed: how far it has grown, and whether its soil is wet.</summary>
public sealed class PlantBehaviour(PlantInstance plant) : GridObjectBehaviour
{
    private static readonly Motion s_swaying = new() { seconds = 3, isWindy = true, about = new Vector2(0, 4), lean = 4 };

    private SceneObject _wateringGround = null!;

    public override GridObjectItem GridObject => plant;

    public override void RefreshRender(WorldGrid world)
    {
        base.RefreshRender(world);
        Render.Picture = StageSprite;
        _wateringGround.IsActive = plant.isWatering;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Render.Motion = s_swaying;
        _wateringGround = Object.AddChild("wet soil");
        _wateringGround.LocalPosition = new Vector3(-WalkMap.Cell / 2, WalkMap.Cell, 0) / Thing.DrawingUnits; // it fills the cell
        _wateringGround.Add(new Sprite { Picture = Stage.Pictures.Get("places/garden/soil-wet"), Layer = Layer.Ground, Order = 1 });
    }

    /// <summary>A seed until its first watered day is over, and the last picture only when it is ripe.</summary>
    private Picture StageSprite
    {
        get
        {
            if (plant.IsWithering) return Stage.Pictures.Get("places/garden/withered");

            Picture[] grown = plant.plantData.growSprites;
            if (plant.IsRipe) return grown[^1];

            int stage = (int)MathF.Ceiling(plant.percentHarvest * (grown.Length - 1));
            return stage == 0 ? plant.plantData.bibitSprite : grown[stage - 1];
        }
    }
}
