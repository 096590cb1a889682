using System.Numerics;
using item;
using userInterface;

namespace environment;

/// <summary>
/// Shows a plant in its bed: how far it has grown, and whether its soil is wet. When she is near, a sign over it says what it
/// waits for; when the pointer is on it, another one what it is.
/// </summary>
public sealed class PlantBehaviour(PlantInstance plant) : GridObjectBehaviour, ITouchable
{
    // Drawing units over the leaves.
    private const float SignHeight = 10;

    // In cells, as it is drawn: a seed is hard to hit.
    private const float SoilWidth = 1.5f;

    private static readonly Motion s_swaying = new() { seconds = 3, isWindy = true, about = new Vector2(0, 4), lean = 4 };

    private SceneObject _wateringGround = null!;
    private PlantSign? _sign;
    private bool _isPointedAt;

    public override GridObjectItem GridObject => plant;
    public PlantInstance Plant => plant;

    /// <summary>The pointer is on it.</summary>
    public bool IsPointedAt() => _isPointedAt;

    /// <summary>She stands before it.</summary>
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

    /// <summary>She has been asked to see to it: it need not call her any more.</summary>
    public bool IsInHand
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
        Render.Picture = StageSprite;
        float height = Height / Thing.DrawingUnits;
        Render.TouchShape = new Shape.Box(SoilWidth * world.area.cellSize, height, new Vector2(0, height / 2));
        _wateringGround.IsActive = plant.isWatering;
        ShowSign();
    }

    /// <summary>Whether a pointer there is on it.</summary>
    public bool IsAt(Vector2 point) => Render.TouchShape!.Contains(point - Object.Foot);

    /// <summary>Only looks who is there: whoever taps a plant means the ground.</summary>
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
        Render.Motion = s_swaying;
        _wateringGround = Object.AddChild("wet soil");
        _wateringGround.LocalPosition = new Vector3(-WalkMap.Cell / 2, WalkMap.Cell, 0) / Thing.DrawingUnits; // it fills the cell
        _wateringGround.Add(new Sprite { Picture = Stage.Pictures.Get("places/garden/soil-wet"), Layer = Layer.Ground, Order = 1 });
    }

    private float Height => -Render.Picture!.Bounds.Y;

    private string? Need => plant.Need switch
    {
        ToolType.ScissorsPlant => "plant-ready",
        ToolType.WaterCan => "plant-thirsty",
        _ => null,
    };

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

    private void ShowSign()
    {
        if (_sign is null && !IsNear && !_isPointedAt) return;

        _sign ??= Object.AddChild("sign").Add(new PlantSign(Stage.Kit, plant.plantData));
        _sign.Object.LocalPosition = new Vector3(0, (Height + SignHeight) / Thing.DrawingUnits, 0);
        _sign.Need = IsNear && !IsInHand ? Need : null;
        _sign.Growth = _isPointedAt && !IsInHand ? plant.percentHarvest : null;
        if (_sign.IsWanted) _sign.Object.IsActive = true;
    }
}
