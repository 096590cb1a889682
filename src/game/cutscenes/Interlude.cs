using actor;
using audio;
using core;
using item;
using relation;

namespace cutscene;

/// <summary>
/// While this is there, a scene has the place to itself: no villager is about, her bag is put aside, and whoever likes her
/// better says so only afterwards. It begins with the music of the place.
/// </summary>
public sealed class Interlude : IDisposable
{
    private const float StoryWalkSpeed = 160;

    private readonly IDisposable _villagersAway = SystemLocator.ActorSystem.KeepVillagersAway();

    public Interlude()
    {
        SystemLocator.InventorySystem.HoldInventory();
        SystemLocator.RelationSystem.HoldRelationChange();
        GLOBAL.Player.Locomotion?.Speed = StoryWalkSpeed;
        GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
        SystemLocator.AudioSystem.PlaySceneMusic(); // and not what she has heard on her way, or an hour ago
    }

    public void Dispose()
    {
        SystemLocator.InventorySystem.ReleaseInventory();
        SystemLocator.RelationSystem.ReleaseRelationChange();
        GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
        GLOBAL.Player.Locomotion?.Speed = GLOBAL.DefaultWalkSpeed;
        _villagersAway.Dispose();
    }
}
