using core;
using item;

namespace shared;

/// <summary>The player's bag in tests. For the names see <see cref="ItemNames"/>.</summary>
internal static class BagExtensions
{
    extension(GameDriver driver)
    {
        public GameDriver AddToBag(string itemName, int count = 1, ItemQuality quality = ItemQuality.Biasa)
        {
            SystemLocator.InventorySystem.AddItem(driver.Stage.Content.Get<ItemData>(itemName), quality, count);
            return driver;
        }

        public GameDriver AddToBag(params ReadOnlySpan<string> itemNames)
        {
            foreach (string itemName in itemNames) driver.AddToBag(itemName, count: 1);
            return driver;
        }

        /// <summary>Number of items with this name in the bag, whatever their quality.</summary>
        public int CountInBag(string itemName) => SystemLocator.InventorySystem.CountInBag(driver.Stage.Content.Get<ItemData>(itemName));

        /// <summary>Name of the first slot in the item bar that holds such an item.</summary>
        public string BarSlotOf(string itemName)
        {
            int id = driver.Stage.Content.Get<ItemData>(itemName).id;
            int index = SystemLocator.InventorySystem.BagSlots.Index().First(slot => slot.Item.Count > 0 && slot.Item.DataId == id).Index;
            return $"bag{index + 1}";
        }
    }
}
