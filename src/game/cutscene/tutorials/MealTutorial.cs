using System.Collections;
using System.Numerics;
using actor;
using core;
using economy;
using environment;
using item;
using pawn;
using userInterface;

namespace cutscene;

/// <summary>Tutorial for shops and food: the player buys a meal with the first earned coins, and eats it.</summary>
internal static class MealTutorial
{
    private const string ShopName = "Warteg", MealName = "Nasi Bungkus";

    // Where the meal is dragged to, relative to the feet of the player character.
    private static readonly Vector2 s_mouth = new(0, 1.8f);

    private static ItemData Meal => Stage.Current.Content.Get<ItemData>(MealName);

    /// <summary>
    /// Opens the shop. If the player closes it too early, a button over the counter opens it again, and the banner says so.
    /// </summary>
    public static IEnumerator Buy(PlayerTask task)
    {
        Shop shop = Stage.Current.Content.Get<Shop>(ShopName);
        bool isBought = false;
        PlaceObject stall = GLOBAL.CurrentScene.layout!.things.First(placeObject => placeObject.shop == shop);
        SceneObject marker = TutorialMarker.Show(stall, "coin", Open);
        try
        {
            Open();
            while (!isBought)
            {
                bool isOpen = UISystem.HasOpenPanel;
                task.Banner = isOpen ? "" : task.Texts.Banner ?? ""; // the banner would cover the goods
                yield return Wait.Until(() => isBought || UISystem.HasOpenPanel != isOpen);
            }
        }
        finally
        {
            marker.Destroy();
        }

        void Open() => SystemLocator.Get<IShopPanels>()!.OpenTutorial(shop, Meal, () => isBought = true);
    }

    /// <summary>Waits until the player has dragged the meal onto the player character.</summary>
    public static IEnumerator Eat()
    {
        ItemData meal = Meal;
        ILocomotion locomotion = GLOBAL.Player.Locomotion!;
        locomotion.Freeze(); // the player character may be seated
        SceneObject itemBar = TutorialItemBar.Show(meal, static () => GLOBAL.Player.Position + s_mouth);
        try
        {
            yield return Wait.Until(() => !SystemLocator.InventorySystem.HasInBag(meal));
        }
        finally
        {
            itemBar.Destroy();
            locomotion.Unfreeze();
        }
    }
}
