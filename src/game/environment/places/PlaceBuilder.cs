using System.Numerics;
using actor;
using core;
using minigame;
using time;
using userInterface;

namespace environment;

/// <summary>
/// Builds the scene of a place from its data. <see cref="PlaceScenery"/> creates what is visible, and the <see cref="WalkMap"/>
/// tells where people can walk. This class adds walls, gates, light, wind and weather, the people who are always there, and
/// everything that the player can use.
/// </summary>
public static class PlaceBuilder
{
    // Touch area of a gate in drawing units: the height of a door, and the depth of the ground in front of a gate. Indoors, that
    // includes the doormat.
    private const float DoorHeight = 100;
    private const float GroundDepth = 40;

    // Position of the sign relative to the threshold, in drawing units: above a door, or near the ground at the exit of a room or
    // a street, where it doesn't cover the faces of people coming through.
    private static readonly Vector2 s_signOverDoor = new(0, 88), s_signAtGround = new(0, 4);
    private static readonly Vector2 s_signHeight = new(0, 24);

    public static void Build(Scene scene, SceneData place)
    {
        bool isPlayable = GLOBAL.Player?.SceneObject?.Stage == scene.Stage; // false if only its picture is drawn
        var scenery = new PlaceScenery(scene, place, isPlayable ? SystemLocator.EnvironmentSystem.GetGrid(place) : null);
        scenery.Show();
        PlaceLayout layout = place.layout!;
        if (layout.manualPath) scene.Add("walls").Add(new Wall(layout.Map.ToWalls()));
        if (isPlayable) AddInteractions(scene, place, scenery);
        scene.Add("bounds").Add(new SceneBound(layout.Corners));
        UITheme theme = scene.Stage.Theme;
        foreach (PlaceDoor door in place.doors) AddGate(scene, place, door, theme);
        foreach (PlaceObject placeObject in layout.things) ObjectUses.Add(scene, placeObject, theme);
        SceneObject sky = PlaceLights.Add(scene, layout);
        PlaceAnimations.FollowTimeAndWeather(scene);
        sky.Add(new WeatherSystem(layout.IsUnderOpenSky));
    }

    private static void AddInteractions(Scene scene, SceneData place, PlaceScenery scenery)
    {
        PlaceLayout layout = place.layout!;
        PathGrid? paths = layout.manualPath ? null : SystemLocator.EnvironmentSystem.GetPathGrid(place);
        scenery.Grid?.Object.Add(new WorldGridMapHandler(scenery.Grid, paths));
        if (scenery.Grid is { } beds && layout.IsUnderOpenSky) GardenBeds.Add(beds, layout);
        if (scenery.Grid is { } house && place.CanBeFurnished) house.Object.Add(new HouseFloor(house));
        foreach (PlaceMob mob in layout.mobs) PersistenceMob.Add(scene, mob);
        if (layout.fishing is { } fishingSpot) FishingArea.Add(scene, fishingSpot, scene.Stage.Theme);
        foreach ((PlaceObject placeObject, SceneObject sceneObject) in scenery.PlaceObjects)
        {
            if (placeObject.IsTalkable) TalkableObject.Add(sceneObject, placeObject);
            if (placeObject.work is { } work) OpenWorkWorldButton.Add(sceneObject, placeObject, work);
        }
    }

    private static void AddGate(Scene scene, SceneData place, PlaceDoor door, UITheme theme)
    {
        SceneObject gate = scene.Add($"gate to {door.to}");
        gate.Position = new Vector3(door.at, 0) / WorldDrawable.DrawingUnits;
        gate.Add(new Trigger(GetTriggerArea(door, place.layout!)) { DetectedLayers = BodyLayers.Player });
        gate.Add(new Sprite { TouchShape = GetTouchArea(door, place.layout!) });
        gate.Add(new WorldButton(theme, "back")
        {
            SignPosition = GetSignPosition(door) / WorldDrawable.DrawingUnits,
            IconAngle = GetIconAngle(door.leads),
        });
        gate.Add(new SceneGate(door.to)
        {
            SpawnPosition = place.gatesDic[door.to],
            PinPosition = door.leads == DoorSide.Up ? default : (GetSignPosition(door) + s_signHeight) / WorldDrawable.DrawingUnits,
            IsDirect = door.isDirect,
        });
    }

    private static Vector2 GetSignPosition(PlaceDoor door) => door.leads switch
    {
        DoorSide.Up when !door.to.IsStreet => s_signOverDoor,
        DoorSide.Down => s_signAtGround,
        _ => s_signAtGround - door.Outward * GroundDepth,
    };

    /// <summary>Rotation of the arrow icon, which points to the left by itself.</summary>
    private static float GetIconAngle(DoorSide side) => side switch
    {
        DoorSide.Left => 0,
        DoorSide.Up => 90,
        DoorSide.Right => 180,
        DoorSide.Down => 270,
        _ => throw new ArgumentOutOfRangeException(nameof(side), side, null),
    };

    /// <summary>
    /// Area in which the gate notices the player character. At the end of a street it has the full height of the place, so that
    /// she can also leave beside the road.
    /// </summary>
    private static Shape.Box GetTriggerArea(PlaceDoor door, PlaceLayout layout)
    {
        Shape.Box ground = GetGroundArea(door, PlaceDoor.TriggerDepth);
        if (door.leads is DoorSide.Up or DoorSide.Down) return ground;

        float height = layout.Size.Y;
        return ground with { Height = height, Center = ground.Center with { Y = height / 2 - door.at.Y / WorldDrawable.DrawingUnits } };
    }

    /// <summary>
    /// Touch area of the gate: the door, and the ground in front of it. In front of a house in a street, the ground doesn't
    /// count, since people walk past there.
    /// </summary>
    private static Shape.Box GetTouchArea(PlaceDoor door, PlaceLayout layout)
    {
        bool isInStreet = layout.IsUnderOpenSky && !door.to.IsStreet;
        return GetGroundArea(door, isInStreet ? 0 : GroundDepth, door.leads == DoorSide.Up ? DoorHeight : 0);
    }

    /// <summary>
    /// The ground in front of a gate, as wide as the gate. <paramref name="behind"/> extends the area beyond the threshold.
    /// </summary>
    private static Shape.Box GetGroundArea(PlaceDoor door, float depth, float behind = 0)
    {
        Vector2 along = Vector2.One - Vector2.Abs(door.Outward);
        Vector2 size = (along * door.width + Vector2.Abs(door.Outward) * (depth + behind)) / WorldDrawable.DrawingUnits;
        return new Shape.Box(size.X, size.Y, door.Outward * (behind - depth) / 2 / WorldDrawable.DrawingUnits);
    }
}
