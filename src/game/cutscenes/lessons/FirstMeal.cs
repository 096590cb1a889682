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

/// <summary>With the first coins that she has earned she buys a meal at the Warteg, and eats it.</summary>
internal static class FirstMeal
{
    private const string Where = "Warteg", Meal = "Nasi Bungkus";

    // In front of her, from her feet.
    private static readonly Vector2 s_mouth = new(0, 1.8f);

    private static ItemData Rice => Stage.Current.Content.Get<ItemData>(Meal);

    /// <summary>If she closes the shop too early, it opens again at its counter, and she is told so.</summary>
    public static IEnumerator Buy(GamePlayMode hands)
    {
        Shop shop = Stage.Current.Content.Get<Shop>(Where);
        bool isBought = false;
        PlaceThing stall = GLOBAL.CurrentScene.layout!.things.First(thing => thing.shop == shop);
        SceneObject counter = LessonSign.Show(stall, "coin", Open);
        try
        {
            Open();
            while (!isBought)
            {
                bool isOpen = UISystem.HasOpenPanel;
                hands.Banner = isOpen ? "" : hands.Words.Banner ?? ""; // it would lie over the goods
                yield return Wait.Until(() => isBought || UISystem.HasOpenPanel != isOpen);
            }
        }
        finally
        {
            counter.Destroy();
        }

        void Open() => SystemLocator.Get<IShopPanels>()!.OpenLesson(shop, Rice, () => isBought = true);
    }

    /// <summary>She drags it onto herself.</summary>
    public static IEnumerator Eat()
    {
        ItemData rice = Rice;
        ILocomotion legs = GLOBAL.Player.Locomotion!;
        legs.Freeze(); // she may sit at a table
        SceneObject strip = LessonStrip.Show(rice, static () => GLOBAL.Player.Position + s_mouth);
        try
        {
            yield return Wait.Until(() => !SystemLocator.InventorySystem.HasInBag(rice));
        }
        finally
        {
            strip.Destroy();
            legs.Unfreeze();
        }
    }
}
