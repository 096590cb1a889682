using environment;

namespace pictures;

/// <summary>A place by day without people, seen from the point of arrival.</summary>
internal sealed class PlacePage(SceneData place) : Component
{
    protected override void OnCreate()
    {
        new PlaceScenery(Object.Scene, place).Show();
        Object.Position = new(place.defaultSpawnPosition, 0);
        Object.Add(new Camera { Bounds = place.layout!.Corners });
    }
}
