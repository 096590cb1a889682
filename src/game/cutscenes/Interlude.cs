using actor;
using core;
using item;
using relation;

namespace cutscene;

/// <summary>
/// While this is there, a scene has the place to itself: no villager is about, her bag is put aside, and whoever likes her
/// better says so only afterwards.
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
