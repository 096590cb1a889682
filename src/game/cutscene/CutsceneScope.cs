using actor;
using audio;
using core;
using item;
using relation;

namespace cutscene;

/// <summary>
/// Prepares the game for a cutscene until disposed: hides the villagers, stores the contents of the player's bag, delays relation
/// changes, slows the player character down, and points the camera at her. Also restarts the music of the place.
/// </summary>
public sealed class CutsceneScope : IDisposable
{
    private const float CutsceneWalkSpeed = 160;

    private readonly IDisposable _hiddenVillagers = SystemLocator.ActorSystem.HideVillagers();

    public CutsceneScope()
    {
        SystemLocator.InventorySystem.HoldInventory();
        SystemLocator.RelationSystem.HoldRelationChange();
        GLOBAL.Player.Locomotion?.Speed = CutsceneWalkSpeed;
        GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
        SystemLocator.AudioSystem.PlaySceneMusic(); // replaces whatever played before
    }

    public void Dispose()
    {
        SystemLocator.InventorySystem.ReleaseInventory();
        SystemLocator.RelationSystem.ReleaseRelationChange();
        GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
        GLOBAL.Player.Locomotion?.Speed = GLOBAL.DefaultWalkSpeed;
        _hiddenVillagers.Dispose();
    }
}
