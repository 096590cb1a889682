using System.Collections;
using System.Numerics;
using actor;
using core;
using item;
using minigame;
using pawn;

namespace cutscene;

/// <summary>Tutorial for fishing. The player character must be at the water.</summary>
internal static class FishingTutorial
{
    private const string Rod = "Joran Bambu";

    /// <summary>Waits until the player has dragged the rod onto the water and caught a fish, which can't escape.</summary>
    public static IEnumerator Fish(PlayerTask task)
    {
        FishingArea water = Stage.Current.Scenes.SelectMany(static scene => scene.Roots)
            .Select(static sceneObject => sceneObject.Get<FishingArea>()).First(static area => area is not null)!;
        Vector2 goal = water.Object.Position2D;
        ILocomotion locomotion = GLOBAL.Player.Locomotion!;
        bool isDone = false;
        water.SetTutorial(() => isDone = true);
        locomotion.Freeze();
        ItemData rod = Stage.Current.Content.Get<ItemData>(Rod);
        SystemLocator.InventorySystem.EnsureInBag(rod, count: 1);
        SceneObject itemBar = TutorialItemBar.Show(rod, () => goal);
        try
        {
            yield return Wait.Until(static () => !GLOBAL.App.BlocksPlayer);
            yield return Wait.Until(static () => GLOBAL.App.BlocksPlayer); // the mini-game is opening
            task.Banner = "";
            itemBar.Destroy();
            yield return Wait.Until(() => isDone);
        }
        finally
        {
            itemBar.Destroy();
            water.SetTutorial(null);
            GLOBAL.Player.Locomotion?.Unfreeze();
        }
    }
}
