using System.Numerics;
using actor;
using core;
using economy;
using item;
using userInterface;

namespace pictures;

/// <summary>Bag, chest and shops, with the content of the reference pictures.</summary>
internal sealed class ShopPages(Stage stage, Action<string, string> startAt)
{
    private static readonly (int, int, ItemQuality)[] s_bag =
    [
        (40, 7, ItemQuality.Biasa), (50, 3, ItemQuality.Biasa), (100, 6, ItemQuality.Superior),
        (69, 2, ItemQuality.Biasa), (20, 1, ItemQuality.Biasa),
        (122, 1, ItemQuality.Biasa), (113, 4, ItemQuality.Biasa), (71, 1, ItemQuality.Biasa),
    ];

    private static readonly (int, int, ItemQuality)[] s_chest =
    [
        (1, 10, ItemQuality.Biasa), (65, 8, ItemQuality.Biasa), (66, 10, ItemQuality.Biasa),
        (63, 5, ItemQuality.Biasa), (56, 9, ItemQuality.Bagus),
        (114, 6, ItemQuality.Biasa), (64, 2, ItemQuality.Premium), (34, 1, ItemQuality.Biasa),
    ];

    private static InventorySystem Inventory => SystemLocator.InventorySystem;

    public ScreenshotPage[] All =>
    [
        Page("inventory", "Rumah Ibu", () => FillBag(s_bag), () => UISystem.Panels.Push<InventoryPanel>()),
        Page("inventory-item", "Rumah Ibu", () => FillBag(s_bag), () =>
        {
            UISystem.Panels.Push<InventoryPanel>();
            Click("slot3");
        }),
        Page("storage", "Rumah Ibu", () => FillBag(s_bag), OpenChest),
        Page("storage-split", "Rumah Ibu", () => FillBag(s_bag), () =>
        {
            OpenChest();
            LongPress("slot3");
        }),
        Page("bag-full", "Rumah Ibu", OverfillBag, () => UISystem.Panels.Push<InventoryPanel>()),
        Page("bag-discard", "Rumah Ibu", OverfillBag, () =>
        {
            UISystem.Panels.Push<InventoryPanel>();
            Click("throwAllAway");
        }),
        Page("shop-buy", "Toserba", () => GiveCoinsAndItems(52, "Tas Anyam"), () => Open("Toserba")),
        Page("shop-locked", "Warteg", () => GiveCoinsAndItems(140), () => Open("Warteg")),
        Page("shop-question", "Warteg", () => GiveCoinsAndItems(140), () =>
        {
            Open("Warteg");
            stage.Step(1 / 60f);
            Click("Nasi Bungkus");
        }),
        Page("shop-sell", "Toserba", () =>
        {
            GiveCoinsAndItems(86, "Tas Anyam");
            FillBag([(100, 4, ItemQuality.Superior), (122, 1, ItemQuality.Biasa), (56, 10, ItemQuality.Biasa), (121, 2, ItemQuality.Biasa),
                (107, 5, ItemQuality.Bagus), (114, 7, ItemQuality.Biasa)]);
        }, () => SystemLocator.Get<IShopPanels>()!.OpenSellPanel(stage.Content.Get<Shop>("Toserba").owner)),
    ];

    private ScreenshotPage Page(string name, string place, Action prepare, Action open) => new(name, _ =>
    {
        startAt(place, "10:00");
        Inventory.NewGame();
        prepare();
        open();
    });

    private static void GiveCoinsAndItems(int coins, params string[] itemNames)
    {
        GLOBAL.Player.SetCurrency(Currency.Money, coins);
        GLOBAL.Player.SetCurrency(Currency.Ticket, 1);
        foreach (string itemName in itemNames) Inventory.AddItem(Stage.Current.Content.Get<ItemData>(itemName), ItemQuality.Biasa);
    }

    private static void FillBag(IEnumerable<(int Item, int Count, ItemQuality Quality)> items)
    {
        GiveCoinsAndItems(86, "Tas Anyam");
        foreach ((int id, int count, ItemQuality quality) in items) Inventory.AddItem(ItemDatabase.GetItemData(id)!, quality, count);
    }

    private static void OverfillBag()
    {
        FillBag([.. s_bag, (72, 10, ItemQuality.Biasa), (51, 2, ItemQuality.Biasa)]);
        Inventory.AddItem(ItemDatabase.GetItemData(56)!, ItemQuality.Bagus, 4);
        Inventory.AddItem(ItemDatabase.GetItemData(58)!, ItemQuality.Biasa, 6);
    }

    private static void OpenChest()
    {
        foreach ((int item, int count, ItemQuality quality) in s_chest)
        {
            for (int i = 0; i < count; i++) Inventory.MomStorage.Add(ItemDatabase.CreateItem(item, quality)!);
        }
        InventoryPanel.Open(Inventory.MomStorage);
    }

    private void Open(string shop)
    {
        Shop shopData = stage.Content.Get<Shop>(shop);
        SystemLocator.Get<IShopPanels>()!.OpenShop(shopData, shopData.owner);
    }

    private void Click(string name) => ((Button)stage.Canvases.Find(name)!).Clicked!.Invoke();

    /// <summary>Presses on a slot until a pop-up opens under the pointer.</summary>
    private void LongPress(string name)
    {
        Step(frames: 30); // until the screen has faded in
        Element slot = stage.Canvases.Find(name)!;
        stage.Input.MovePointer(Vector2.Transform(slot.Size / 2, slot.ToWindow));
        stage.Input.Press();
        Step(frames: 60);
        stage.Input.Release();
    }

    private void Step(int frames)
    {
        for (; frames > 0; frames--) stage.Step(1 / 60f);
    }
}
