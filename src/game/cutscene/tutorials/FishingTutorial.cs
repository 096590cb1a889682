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
    public static IEnumerator Fish(GamePlayMode hands)
    {
        FishingArea water = Stage.Current.Scenes.SelectMany(static place => place.Roots)
            .Select(static thing => thing.Get<FishingArea>()).First(static found => found is not null)!;
        Vector2 goal = water.Object.Foot;
        ILocomotion legs = GLOBAL.Player.Locomotion!;
        bool isDone = false;
        water.SetTutorial(() => isDone = true);
        legs.Freeze();
        ItemData rod = Stage.Current.Content.Get<ItemData>(Rod);
        SystemLocator.InventorySystem.TakeOut(rod, count: 1);
        SceneObject strip = TutorialItemBar.Show(rod, () => goal);
        try
        {
            yield return Wait.Until(static () => !GLOBAL.App.IsBusy);
            yield return Wait.Until(static () => GLOBAL.App.IsBusy); // the mini-game is opening
            hands.Banner = "";
            strip.Destroy();
            yield return Wait.Until(() => isDone);
        }
        finally
        {
            strip.Destroy();
            water.SetTutorial(null);
            GLOBAL.Player.Locomotion?.Unfreeze();
        }
    }
}
