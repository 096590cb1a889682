using System.Numerics;
using actor;
using core;
using economy;
using item;
using userInterface;

namespace pictures;

/// <summary>Bag, chest and shops, with the content of the reference pictures.</summary>
internal sealed class ShopPages(Stage stage, Action<string, string> walk)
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
        Page("inventory", "Rumah Ibu", () => Carry(s_bag), () => UISystem.Panels.Push<InventoryPanel>()),
        Page("inventory-item", "Rumah Ibu", () => Carry(s_bag), () =>
        {
            UISystem.Panels.Push<InventoryPanel>();
            Click("slot3");
        }),
        Page("storage", "Rumah Ibu", () => Carry(s_bag), OpenChest),
        Page("storage-split", "Rumah Ibu", () => Carry(s_bag), () =>
        {
            OpenChest();
            Hold("slot3");
        }),
        Page("bag-full", "Rumah Ibu", Overfill, () => UISystem.Panels.Push<InventoryPanel>()),
        Page("bag-discard", "Rumah Ibu", Overfill, () =>
        {
            UISystem.Panels.Push<InventoryPanel>();
            Click("throwAllAway");
        }),
        Page("shop-buy", "Toserba", () => Own(52, "Tas Anyam"), () => Open("Toserba")),
        Page("shop-locked", "Warteg", () => Own(140), () => Open("Warteg")),
        Page("shop-question", "Warteg", () => Own(140), () =>
        {
            Open("Warteg");
            stage.Step(1 / 60f);
            Click("Nasi Bungkus");
        }),
        Page("shop-sell", "Toserba", () =>
        {
            Own(86, "Tas Anyam");
            Carry([(100, 4, ItemQuality.Superior), (122, 1, ItemQuality.Biasa), (56, 10, ItemQuality.Biasa), (121, 2, ItemQuality.Biasa),
                (107, 5, ItemQuality.Bagus), (114, 7, ItemQuality.Biasa)]);
        }, () => SystemLocator.Get<IShopPanels>()!.OpenSellPanel(stage.Content.Get<Shop>("Toserba").owner)),
    ];

    private ScreenshotPage Page(string name, string place, Action prepare, Action open) => new(name, _ =>
    {
        walk(place, "10:00");
        Inventory.NewGame();
        prepare();
        open();
    });

    private static void Own(int coins, params string[] things)
    {
        GLOBAL.Player.SetCurrency(Currency.Money, coins);
        GLOBAL.Player.SetCurrency(Currency.Ticket, 1);
        foreach (string thing in things) Inventory.AddItem(Stage.Current.Content.Get<ItemData>(thing), ItemQuality.Biasa);
    }

    private static void Carry(IEnumerable<(int Item, int Count, ItemQuality Quality)> things)
    {
        Own(86, "Tas Anyam");
        foreach ((int item, int count, ItemQuality quality) in things) Inventory.AddItem(ItemDatabase.GetItemData(item)!, quality, count);
    }

    private static void Overfill()
    {
        Carry([.. s_bag, (72, 10, ItemQuality.Biasa), (51, 2, ItemQuality.Biasa)]);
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
        Shop goods = stage.Content.Get<Shop>(shop);
        SystemLocator.Get<IShopPanels>()!.OpenShop(goods, goods.owner);
    }

    private void Click(string name) => ((Button)stage.Canvases.Find(name)!).Clicked!.Invoke();

    /// <summary>Presses on a slot until a pop-up opens under the pointer.</summary>
    private void Hold(string name)
    {
        Play(frames: 30); // until the screen has faded in
        Element place = stage.Canvases.Find(name)!;
        stage.Input.MovePointer(Vector2.Transform(place.Size / 2, place.ToWindow));
        stage.Input.Press();
        Play(frames: 60);
        stage.Input.Release();
    }

    private void Play(int frames)
    {
        for (; frames > 0; frames--) stage.Step(1 / 60f);
    }
}
