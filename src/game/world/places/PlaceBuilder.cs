using System.Numerics;
using core;
using time;

namespace environment;

/// <summary>
/// Puts up a place as its file says: what is seen comes from <see cref="PlaceScenery"/>, where one can walk from the
/// <see cref="WalkMap"/>. To both it adds walls, gates, light and weather.
/// </summary>
public static class PlaceBuilder
{
    // How high a door in a wall can be tapped, and how far from the end of a street.
    private const float DoorHeight = 100;
    private const float StreetEnd = 32;

    public static void Build(Scene scene, SceneData place)
    {
        var scenery = new PlaceScenery(scene, place);
        scenery.Show();
        PlaceLayout layout = place.layout!;
        if (layout.manualPath) scene.Add("walls").Add(new Wall(layout.Map.ToWalls()));
        // A picture of a single place has nobody in it.
        if (scenery.Grid is { } grid && GLOBAL.Player is not null)
        {
            grid.Object.Add(new WorldGridMapHandler(grid, layout.manualPath ? null : SystemLocator.EnvironmentSystem.GetPathGrid(place)));
        }
        scene.Add("bounds").Add(new SceneBound(layout.Outline));
        foreach (PlaceDoor door in place.doors) AddGate(scene, place, door);
        PlaceLights.Add(scene, layout).Add(new WeatherSystem(layout.IsUnderOpenSky));
    }

    private static void AddGate(Scene scene, SceneData place, PlaceDoor door)
    {
        SceneObject gate = scene.Add($"gate to {door.to}");
        gate.Position = new Vector3(door.at, 0) / Thing.DrawingUnits;
        gate.Add(new Trigger(Before(door, PlaceDoor.TriggerDepth)) { Notices = BodyLayers.Player });
        gate.Add(new Sprite { TouchShape = door.leads == DoorSide.Up ? Before(door, -DoorHeight) : Before(door, StreetEnd) });
        gate.Add(new SceneGate(door.to) { SpawnPosition = place.gatesDic[door.to] });
    }

    /// <summary>The ground in front of a door, as wide as it is; behind its threshold when the depth is below zero.</summary>
    private static Shape.Box Before(PlaceDoor door, float depth)
    {
        Vector2 along = Vector2.One - Vector2.Abs(door.Outward);
        Vector2 size = (along * door.width + Vector2.Abs(door.Outward * depth)) / Thing.DrawingUnits;
        return new Shape.Box(size.X, size.Y, door.Outward * -depth / 2 / Thing.DrawingUnits);
    }
}
