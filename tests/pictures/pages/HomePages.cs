/*
 * Prepares the player's house in several states, from empty to built up, and the room editor
 * working in it. Page wraps the common start: it loads the house at a given time, empties the bag,
 * places the player and then runs the page's own change. Those changes place items directly in the
 * grid, fill the storage, or drive the editor with simulated clicks and taps. The house and the
 * inventory are looked up through the system locator, so the helpers work on whatever startAt has
 * loaded.
 */
using System.Numerics;
using actor;
using core;
using cutscene;
using environment;
using item;
using time;

namespace pictures;

/// <summary>The player's own house: empty, furnished, and while it is furnished.</summary>
internal sealed class HomePages(Stage stage, Action<string, string> startAt)
{
    private const string Home = "Rumah Player";

    private static InventorySystem Inventory => SystemLocator.InventorySystem;
    /// <summary>
    /// Read at each use and taken to be non-null, so a house has to be loaded before any helper
    /// runs.
    /// </summary>
    private static WorldGridMapHandler House => SystemLocator.EnvironmentSystem.MapHandler!;

    public ScreenshotPage[] All =>
    [
        Page("home-empty", "12:00"),
        Page("home-furnished", "12:00", Furnish),
        Page("home-evening", "20:30", Furnish),
        Page("home-rooms", "12:00", BuildRooms),
        Page("home-rooms-through", "12:00", () =>
        {
            BuildRooms();
            // Page has already placed the player, and this later position replaces it. The cell is
            // just left of the wall at x = 22, near its door at y = 9.
            GLOBAL.Player.Position = House.World.CenterOf(new GridPoint(21, 10));
        }),
        Page("home-edit", "12:00", () =>
        {
            Furnish();
            RoomEditorUI.Open((HouseItem)House.World[GridLayer.Property, new(16, 6)]!);
            // Two clicks turn the selected item by two steps. Click lets frames pass before each.
            Click("rotate");
            Click("rotate");
        }),
        Page("home-edit-taken", "12:00", () =>
        {
            Furnish();
            RoomEditorUI.Open((HouseItem)House.World[GridLayer.Property, new(26, 1)]!);
            // The halves aim at the middle of cell (17, 2), away from its borders.
            TapCell(new(17.5f, 2.5f));
        }),
        Page("home-board", "12:00", () =>
        {
            FillStorage();
            RoomEditorUI.Open();
            Click("stored14");
            TapCell(new(20.5f, 20));
        }),
        Page("home-first-time", "12:00", () =>
            SystemLocator.CutsceneSystem.SetComplete(stage.Content.Get<CutsceneGraph>("Antar Rumah"), Date.DayOne)),
        Page("home-tutorial", "12:00", () =>
        {
            // Switched on before the editor opens, so the story is already active at that moment.
            SystemLocator.CutsceneSystem.IsStoryEnabled = true;
            RoomEditorUI.Open((HouseItem)House.World[GridLayer.Property, new(17, 7)]!);
        }),
        Page("home-drawer", "12:00", () =>
        {
            Furnish();
            FillStorage();
            RoomEditorUI.Open();
        }),
    ];

    private static void Furnish() => FurnishedHouse.Furnish(House);

    /// <summary>Builds two rooms with doors, and turned floor tiles in one of them.</summary>
    private static void BuildRooms()
    {
        const string wall = "Dinding Kapur", door = "Pintu Tirai", floor = "Lantai Tegel";
        // Fills x = 1 to 12 at y = 6. The next loop fills y = 1 to 15 at x = 22.
        for (int x = 1; x < 13; x++) PlaceItem(wall, new GridPoint(x, 6));
        for (int y = 1; y < 16; y++) PlaceItem(wall, new GridPoint(22, y));
        // Both doors go into cells that the loops have just filled with wall, so the walls have to
        // be placed first. The second door is turned because its wall runs along y.
        PlaceItem(door, new GridPoint(6, 6));
        PlaceItem(door, new GridPoint(22, 9), Facing.Right);
        // The remainder goes through the four facings: x = 28 to 33 gives 0, 1, 2, 3, 0, 1.
        for (int x = 28; x < 34; x++) PlaceItem(floor, new GridPoint(x, 4), (Facing)(x % 4));
        // Called once at the end, after walls, doors and floor are all in the grid.
        House.SoftLoad();
    }

    private static void PlaceItem(string name, GridPoint cell, Facing facing = Facing.Top)
    {
        var houseItem = (HouseItem)CreateItem(name);
        // Set before Place, so the item enters the grid already turned.
        houseItem.Facing = facing;
        House.World.Place(houseItem, cell);
    }

    private static IItem CreateItem(string name) =>
        ItemDatabase.CreateItem(Stage.Current.Content.Get<ItemData>(name), ItemQuality.Biasa)!;

    private static void FillStorage()
    {
        (string Name, int Count)[] items =
        [
            ("Kursi Rotan", 3), ("Pot Kaleng", 6), ("Lampu Velg", 2), ("Peti Kayu", 1), ("Sofa Tambal", 1), ("Karpet Batik", 2),
            ("Keset Sandal", 4), ("Kursi Ban", 1), ("Meja Rakit", 1), ("Kompor Minyak", 1), ("Jam Velg", 1), ("Lantai Jati", 40),
            ("Lantai Tegel", 64), ("Dinding Papan", 18), ("Dinding Kapur", 40), ("Ranjang Kayu", 1),
        ];
        foreach ((string name, int count) in items)
        {
            // Creates a separate item for every piece, so "Lantai Tegel" adds 64 items to the
            // storage.
            for (int i = 0; i < count; i++) Inventory.Storage.Add(CreateItem(name));
        }
    }

    private ScreenshotPage Page(string name, string time, Action? change = null) => new(name, _ =>
    {
        startAt(Home, time);
        Inventory.Bag.Clear();
        GLOBAL.Player.Position = new Vector2(430, 152) / WorldDrawable.DrawingUnits;
        // Runs last, so a page can override the bag or the position set above. Without a change
        // the house stays as startAt loaded it.
        change?.Invoke();
    });

    /// <summary>Taps a point of the room, given in cells.</summary>
    private void TapCell(Vector2 cell)
    {
        // Gives the editor, opened just before, 20 frames before the tap.
        stage.StepFrames(20);
        // Cells times the cell size give a world position, which the view turns into pixels.
        // Fractions are allowed, as in (20.5, 20).
        stage.Input.MovePointer(stage.World.View.ToPixels(cell * House.World.area.cellSize));
        stage.Input.Press();
        // Press and release need a frame between them, so that the game sees the button down.
        stage.StepFrames();
        stage.Input.Release();
        stage.StepFrames();
    }

    private void Click(string button)
    {
        // Frames pass first, so a button of a panel that was just opened can be found.
        stage.StepFrames();
        stage.Press(button);
    }
}
