/*
 * Sets the clock to noon on day one, builds the mother's house scene, spawns the player at a fixed
 * spot and hands it to the camera rig, which OnDestroy shuts down before the player despawns.
 */
using actor;
using core;
using environment;
using time;

namespace pictures;

/// <summary>The player character behind a wall, which fades.</summary>
internal sealed class BehindWallPage : Component
{
    protected override void OnCreate()
    {
        SystemLocator.GameClock.Set(new Time(12, 0), Date.DayOne);
        GLOBAL.MotherHouseScene.sceneRef!.Build(Object.Scene);
        GLOBAL.Player.Position = new(9.4f, 9.8f);
        GLOBAL.Player.Spawn();
        GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
    }

    protected override void OnDestroy()
    {
        GLOBAL.CameraRig.ShutDown();
        GLOBAL.Player.Despawn();
    }
}
