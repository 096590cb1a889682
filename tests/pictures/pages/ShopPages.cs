/*
 * Shows the bag, the chest and the shops with fixed coins and goods. Page gives them a common
 * course: start at the place, empty the inventory, prepare the stock, then open the panel. Stock
 * is always in place before a panel opens, and clicks or presses come last. Inventory, player and
 * chest are shared game state, reached through SystemLocator and GLOBAL, so the helpers that fill
 * them can be static.
 */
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
    /// <summary>
    /// The order is the order of adding, so changing it can change which item the pages that use
    /// "slot3" select.
    /// </summary>
    private static readonly (string Item, int Count, ItemQuality Quality)[] s_bag =
    [
        ("Bibit Kangkung", 7, ItemQuality.Biasa), ("Pisang", 3, ItemQuality.Biasa), ("Wader", 6, ItemQuality.Superior),
        ("Tempe", 2, ItemQuality.Biasa), ("Gembor", 1, ItemQuality.Biasa),
        ("Keset Sandal", 1, ItemQuality.Biasa), ("Sandal Sebelah", 4, ItemQuality.Biasa), ("Nasi Bungkus", 1, ItemQuality.Biasa),
    ];

    private static readonly (string Item, int Count, ItemQuality Quality)[] s_chest =
    [
        ("Kursi Plastik", 10, ItemQuality.Biasa), ("Beras", 8, ItemQuality.Biasa), ("Telur", 10, ItemQuality.Biasa),
        ("Bawang", 5, ItemQuality.Biasa), ("Kangkung", 9, ItemQuality.Bagus),
        ("Kaleng Penyok", 6, ItemQuality.Biasa), ("Melati", 2, ItemQuality.Premium), ("Payung Lipat", 1, ItemQuality.Biasa),
    ];

    private static InventorySystem Inventory => SystemLocator.InventorySystem;

    public ScreenshotPage[] All =>
    [
        Page("inventory", "Rumah Ibu", () => FillBag(s_bag), () => UISystem.Panels.Push<InventoryPanel>()),
        Page("inventory-item", "Rumah Ibu", () => FillBag(s_bag), () =>
        {
            UISystem.Panels.Push<InventoryPanel>();
            // Slots are found by name. The click opens the item's details and so needs the panel
            // pushed just before.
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
            // The shop gets a frame before the button of the item is looked up; Click itself steps
            // none.
            stage.StepFrames();
            Click("Nasi Bungkus");
        }),
        Page("shop-sell", "Toserba", () =>
        {
            GiveCoinsAndItems(86, "Tas Anyam");
            FillBag(
            [
                ("Wader", 4, ItemQuality.Superior), ("Keset Sandal", 1, ItemQuality.Biasa),
                ("Kangkung", 10, ItemQuality.Biasa), ("Gantungan Kunci", 2, ItemQuality.Biasa),
                ("Bandeng", 5, ItemQuality.Bagus), ("Kaleng Penyok", 7, ItemQuality.Biasa),
            ]);
        }, () => SystemLocator.Get<IShopPanels>()!.OpenSellPanel(stage.Content.Get<Shop>("Toserba").owner)),
    ];

    /// <summary>
    /// The two actions run only when the page is shown, not when the list is built. Keeping them
    /// apart ensures that the inventory is reset before prepare and filled before open.
    /// </summary>
    private ScreenshotPage Page(string name, string place, Action prepare, Action open) => new(name, _ =>
    {
        startAt(place, "10:00");
        Inventory.NewGame();
        prepare();
        open();
    });

    /// <summary>
    /// Coins are set, not added, so the amount does not depend on earlier pages. There is one
    /// ticket in each case, and one item for each name, or none if no names are given.
    /// </summary>
    private static void GiveCoinsAndItems(int coins, params string[] itemNames)
    {
        GLOBAL.Player.SetCurrency(Currency.Money, coins);
        GLOBAL.Player.SetCurrency(Currency.Ticket, 1);
        foreach (string itemName in itemNames) Inventory.AddItem(FindItem(itemName), ItemQuality.Biasa);
    }

    /// <summary>
    /// Also sets 86 coins and adds the "Tas Anyam" before the items, so callers need not list that
    /// bag.
    /// </summary>
    private static void FillBag(IEnumerable<(string Item, int Count, ItemQuality Quality)> items)
    {
        GiveCoinsAndItems(86, "Tas Anyam");
        foreach ((string item, int count, ItemQuality quality) in items) Inventory.AddItem(FindItem(item), quality, count);
    }

    /// <summary>
    /// Uses the current stage because the static helpers cannot reach the constructor's parameter.
    /// </summary>
    private static ItemData FindItem(string name) => Stage.Current.Content.Get<ItemData>(name);

    /// <summary>
    /// Puts in ten entries through FillBag, the eight of s_bag and two more, and then Kangkung and
    /// Cabai. These two come last, when the bag already holds all the others. The Kangkung has
    /// quality Bagus, unlike the seeds or the rest of the bag.
    /// </summary>
    private static void OverfillBag()
    {
        FillBag([.. s_bag, ("Gorengan", 10, ItemQuality.Biasa), ("Mangga", 2, ItemQuality.Biasa)]);
        Inventory.AddItem(FindItem("Kangkung"), ItemQuality.Bagus, 4);
        Inventory.AddItem(FindItem("Cabai"), ItemQuality.Biasa, 6);
    }

    private static void OpenChest()
    {
        foreach ((string item, int count, ItemQuality quality) in s_chest)
        {
            // The chest takes single item instances, not a count, so each piece is created
            // separately: ten chairs mean ten calls.
            for (int i = 0; i < count; i++) Inventory.MomStorage.Add(ItemDatabase.CreateItem(FindItem(item), quality)!);
        }
        InventoryPanel.Open(Inventory.MomStorage);
    }

    private void Open(string shop)
    {
        // The shop's own data names its owner, so both arguments come from one lookup.
        Shop shopData = stage.Content.Get<Shop>(shop);
        SystemLocator.Get<IShopPanels>()!.OpenShop(shopData, shopData.owner);
    }

    /// <summary>
    /// Calls the handler directly, without pointer or frames. The button must already exist and
    /// have a handler.
    /// </summary>
    private void Click(string name) => ((Button)stage.Canvases.Find(name)!).Clicked!.Invoke();

    /// <summary>Presses on a slot until a pop-up opens under the pointer.</summary>
    private void LongPress(string name)
    {
        stage.StepFrames(30); // until the screen has faded in
        Element slot = stage.Canvases.Find(name)!;
        // Half the size is the middle of the slot in its own coordinates, and ToWindow turns that
        // into a window position: for a slot of 100 by 80, the point (50, 40) is transformed.
        stage.Input.MovePointer(Vector2.Transform(slot.Size / 2, slot.ToWindow));
        stage.Input.Press();
        // The pointer stays down for these frames, which is what makes it a long press; releasing
        // at once would be a plain click.
        stage.StepFrames(60);
        stage.Input.Release();
    }
}
