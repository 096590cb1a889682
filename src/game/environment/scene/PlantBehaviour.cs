using System.Numerics;
using item;
using userInterface;

namespace environment;

/// <summary>
/// View of a plant and its soil. While the player character is near, a sign shows which tool the plant needs. While the pointer
/// is on the plant, a card shows its growth.
/// </summary>
public sealed class PlantBehaviour(PlantInstance plant) : GridObjectBehaviour, ITouchable
{
    // In drawing units.
    private const float SignDistance = 10;

    // Wider than the plant, since a seedling is hard to hit.
    private const float TouchWidthInCells = 1.5f;

    private static readonly PictureAnimation s_swaying = new() { seconds = 3, isWindy = true, about = new Vector2(0, 4), lean = 4 };

    private SceneObject _wetSoil = null!;
    private PlantSign? _sign;
    private bool _isPointedAt;

    public override GridObjectItem GridObject => plant;
    public PlantInstance Plant => plant;

    /// <summary>Whether the pointer is on the plant. A method, so that it can be passed as a callback.</summary>
    public bool IsPointedAt() => _isPointedAt;

    /// <summary>Whether the player character is near.</summary>
    public bool IsNear
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            ShowSign();
        }
    }

    /// <summary>Whether the plant is the target of a gardening task. Its signs are hidden then.</summary>
    public bool HasTask
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            ShowSign();
        }
    }

    public override void RefreshRender(WorldGrid world)
    {
        base.RefreshRender(world);
        Render.Picture = GrowthPicture;
        float height = Height / WorldDrawable.DrawingUnits;
        Render.TouchShape = new Shape.Box(TouchWidthInCells * world.area.cellSize, height, new Vector2(0, height / 2));
        _wetSoil.IsActive = plant.isWatering;
        ShowSign();
    }

    /// <summary>Whether the touch area contains this point, in world units.</summary>
    public bool Contains(Vector2 point) => Render.TouchShape!.Contains(point - Object.Position2D);

    /// <summary>Only tracks whether the pointer is on the plant. Taps go to the ground below.</summary>
    public bool OnTouch(in Touch touch)
    {
        if (touch.Kind is not (TouchKind.Enter or TouchKind.Leave)) return false;

        _isPointedAt = touch.Kind == TouchKind.Enter;
        ShowSign();
        return false;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Render.Animation = s_swaying;
        _wetSoil = Object.AddChild("wet soil");
        // The soil fills its cell.
        _wetSoil.LocalPosition = new Vector3(-WalkMap.CellSize / 2, WalkMap.CellSize, 0) / WorldDrawable.DrawingUnits;
        _wetSoil.Add(new Sprite { Picture = Stage.Pictures.Get("places/garden/soil-wet"), Layer = Layer.Ground, Order = 1 });
    }

    private float Height => -Render.Picture!.Bounds.Y;

    private string? NeedIcon => plant.Need switch
    {
        ToolType.ScissorsPlant => "plant-ready",
        ToolType.WaterCan => "plant-thirsty",
        _ => null,
    };

    /// <summary>Picture for the current growth. A new plant is shown as a seedling until it has been watered for a day.</summary>
    private Picture GrowthPicture
    {
        get
        {
            if (plant.IsWithering) return Stage.Pictures.Get("places/garden/withered");

            Picture[] stages = plant.plantData.growSprites;
            if (plant.IsRipe) return stages[^1];

            int stage = (int)MathF.Ceiling(plant.percentHarvest * (stages.Length - 1));
            return stage == 0 ? plant.plantData.bibitSprite : stages[stage - 1];
        }
    }

    private void ShowSign()
    {
        if (_sign is null && !IsNear && !_isPointedAt) return;

        _sign ??= Object.AddChild("sign").Add(new PlantSign(Stage.Theme, plant.plantData));
        _sign.Object.LocalPosition = new Vector3(0, (Height + SignDistance) / WorldDrawable.DrawingUnits, 0);
        _sign.Need = IsNear && !HasTask ? NeedIcon : null;
        _sign.Growth = _isPointedAt && !HasTask ? plant.percentHarvest : null;
        if (_sign.HasContent) _sign.Object.IsActive = true;
    }
}
