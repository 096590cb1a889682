/*
 * Plays through life in the player's own house and checks the grid behind it: furnishing, inner
 * walls and doors, use of furniture, and the state after saving or leaving. The constructor begins
 * a game, moves in and travels to the house, so a test starts there with the first furniture.
 * Tests act by taps and drags through GameDriver, or change the grid directly with AddToHouse, and
 * then compare grid cells, inventory and views. PlaceFromStorage and CheckHeldFurnitureReturns
 * carry the longer sequences that several tests share.
 */
using System.Numerics;
using actor;
using core;
using cutscene;
using environment;
using item;
using minigame;
using outfit;
using time;
using userInterface;

namespace journeys;

/// <summary>The player's own house: furnishing it, walls and doors, and the use of furniture.</summary>
public sealed class OwnHouseTests : IDisposable
{
    private const int Stove = 142, Kitchen = 144, Chair = 151, Pot = 123, Soap = 30, Tiles = 161, Plaster = 163, Door = 164, Doormat = 122,
        Chest = 148;

    // Cells that the first furniture covers.
    private static readonly GridPoint s_wardrobe = new(8, 14), s_bed = new(2, 14);

    // A cell beside the bed and the wardrobe.
    private static readonly GridPoint s_bedside = new(6, 12);

    // A cell that the chest covers after it was placed.
    private static readonly GridPoint s_chest = new(27, 2);

    /// <summary>
    /// EnabledButtons keeps this order, and the tutorial test compares it as a sequence.
    /// </summary>
    private static readonly string[] s_controls = ["rotate", "store", "confirm"];

    private readonly GameDriver _driver = new();

    public OwnHouseTests()
    {
        _driver.BeginGame();
        // Moving in comes before the journey, so that the house is the player's own when the scene
        // is entered.
        OwnHouse.MoveIn();
        _driver.FastTravelTo("Rumah Player");
    }

    public void Dispose() => _driver.Dispose();

    private static InventorySystem Inventory => SystemLocator.InventorySystem;
    /// <summary>
    /// Fetched at each use, so that after a restart and load the tests read the current grid and
    /// not one from before.
    /// </summary>
    private static WorldGrid House => SystemLocator.EnvironmentSystem.GetGrid(GLOBAL.PlayerHouseScene)!;

    /// <summary>All furniture in the house: position, direction, what it stands on, and what it contains.</summary>
    private static string[] Furniture => [.. House.Objects.OfType<PropertyItem>().Select(Describe).Order()];

    /// <summary>Number of house items that the player owns, in the house, the storage and the bag.</summary>
    private static int HouseItemCount =>
        House.Objects.Count
        + Inventory.Storage.Slots.Concat(Inventory.BagSlots).SelectMany(static slot => slot.Items).OfType<HouseItem>().Count();

    [Fact]
    public void Furnished_house_survives_restart_with_stacked_furniture_and_chest_contents()
    {
        FurnishWholeHouse();
        PutSoapIntoChest();
        // These are texts and not objects, so they can still be compared after the restart has
        // replaced the furniture.
        string[] expectedFurniture = Furniture;
        Assert.Equal(FurnishedHouse.Furniture.Count, expectedFurniture.Length);
        Assert.Contains("154 at 19, 11, Top, on 158", expectedFurniture);
        // Format of Describe: id, cell, direction, then what it stands on or contains. The chest
        // at 26, 1 with soap in it shows that contents are part of the comparison.
        Assert.Contains($"148 at 26, 1, Top, with {Soap}", expectedFurniture);

        _driver.Save("Local_0").Restart().Load("Local_0");
        Assert.Equal(expectedFurniture, Furniture);
        Assert.All(FurnishedHouse.PlankWallCells,
            static cell => Assert.Equal(FurnishedHouse.PlankWallId, House[GridLayer.Wall, cell]!.DataId));
        Assert.Equal(GLOBAL.PlayerHouseScene, GLOBAL.HomeScene);
    }

    [Fact]
    public void Only_empty_chest_can_be_picked_up()
    {
        _driver.Tap("furnish");
        // PlaceFromStorage wants the corner cell, whereas s_chest lies inside the chest: 27, 2
        // minus 1, 1 gives 26, 1.
        PlaceFromStorage(Chest, s_chest - new GridPoint(1, 1), Facing.Top);
        _driver.Tap("close");
        Assert.True(CanPickUpChest());

        PutSoapIntoChest();
        Assert.False(CanPickUpChest());

        bool CanPickUpChest()
        {
            // The drawer is closed first, and the wait lets it go, before the tap on the chest.
            _driver.Tap("furnish").Tap("drawer").Wait(seconds: 0.3f).TapWorld(CenterOf(s_chest)).Wait(seconds: 0.5f);
            // The check mark can be used only while something is held, which tells whether the tap
            // picked up the chest.
            bool isHeld = _driver.CanUse("confirm");
            // Cancelling puts the chest back, so the next call finds it in the same place.
            if (isHeld) _driver.Tap("cancel");
            _driver.Tap("close");
            return isHeld;
        }
    }

    [Fact]
    public void Replaced_wall_piece_returns_to_storage()
    {
        int before = HouseItemCount;
        _driver.Tap("furnish");
        // Two different wall pieces go to the same cell, so the second replaces the first.
        foreach (int boards in (int[])[FurnishedHouse.PlankWallId, FurnishedHouse.PlankWallId + 1])
        {
            PlaceFromStorage(boards, FurnishedHouse.PlankWallCells[0], Facing.Top);
        }

        // PlaceFromStorage adds a new item at each call. The total grows by 2 only if the replaced
        // piece still exists; if it were lost, it would grow by 1.
        Assert.Equal(before + 2, HouseItemCount);
    }

    [Fact]
    public void Door_is_refused_where_there_is_no_inner_wall()
    {
        _driver.Tap("furnish");
        PlaceFromStorage(Door, new GridPoint(5, 6), Facing.Top);
        Assert.StartsWith("Dinding dalam dulu", _driver.NotificationText); // "An inner wall first"
    }

    [Fact]
    public void Room_behind_inner_walls_can_be_entered_only_through_a_door()
    {
        BuildBedroomWalls();
        // Without this check, the way in after the door was added would prove nothing.
        Assert.False(CanReach(s_bedside));

        AddBedroomDoor();
        _driver.TapWorld(CenterOf(s_bedside)).WaitUntilStanding();
        Assert.Equal(s_bedside, House.area.WorldToCell(GLOBAL.Player.Position));
    }

    [Fact]
    public void Walls_that_hold_a_door_cannot_be_removed()
    {
        BuildBedroomWalls();
        AddBedroomDoor();

        int[] wallColumns = [4, 6, 8]; // the door covers them
        Assert.All(wallColumns, static x => Assert.False(House.Remove(House[GridLayer.Wall, new(x, 10)]!, processRelease: true)));
    }

    [Fact]
    public void Door_works_after_load_and_its_removal_does_not_lock_player_character_in()
    {
        BuildBedroomWalls();
        AddBedroomDoor();
        // The character is saved while standing inside the bedroom, so that the removal of the
        // door below could lock it in.
        _driver.TapWorld(CenterOf(s_bedside)).WaitUntilStanding().Save("Local_0").Restart().Load("Local_0");
        Assert.True(CanReach(s_bedside));

        // The tap on 6, 12 picks up the door, although it is anchored in row 10.
        _driver.Tap("furnish").Tap("drawer").Wait(seconds: 0.3f).TapWorld(CenterOf(new GridPoint(6, 12))).Tap("store").Tap("close");
        Assert.Null(House.GetDoor(new(6, 10)));
        Assert.False(CanReach(s_bedside));
        // CanReach starts at the entrance of the house. The bedside is cut off again, yet the
        // character's own cell is reachable, so the character must have been moved out of the
        // bedroom.
        Assert.True(CanReach(House.area.WorldToCell(GLOBAL.Player.Position)));
    }

    [Fact]
    public void Player_character_is_hidden_while_furnishing_and_returns_beside_new_furniture()
    {
        // Read before furnishing starts, because the pot is to land exactly where the character
        // stands.
        GridPoint playerCell = House.area.WorldToCell(GLOBAL.Player.Position);
        _driver.Tap("furnish");
        Assert.False(GLOBAL.Player.SceneObject!.IsActive);
        PlaceFromStorage(Pot, playerCell, Facing.Top);
        Assert.Equal(Pot, House[GridLayer.Property, playerCell]?.DataId);

        _driver.Tap("close");
        Assert.True(GLOBAL.Player.SceneObject!.IsActive);
        // A distance of 0 would mean standing in the pot, and more than 2 would not be beside it.
        Assert.InRange(House.area.WorldToCell(GLOBAL.Player.Position).DistanceTo(playerCell), 1, 2);
    }

    [Fact]
    public void Inner_walls_in_front_of_held_furniture_become_see_through()
    {
        // Columns 1 to 24 get a wall in row 8, in front of the kitchen that is held around row 11.
        for (int x = 1; x < 25; x++) AddToHouse(Plaster, new GridPoint(x, 8));
        GridObjectMapHandler views = SystemLocator.EnvironmentSystem.MapHandler!.Views;
        // The walls were put straight into the grid, so the views are loaded before the test looks
        // them up.
        views.SoftLoad();
        // PlaceFromStorage would also confirm, but here the kitchen has to stay in the hand.
        Inventory.StoreItem((HouseItem)ItemDatabase.CreateItem(Kitchen, ItemQuality.Biasa)!);
        _driver.Tap("furnish").Drag(SlotOf(Kitchen), CenterOf(new GridPoint(13, 11))); // covers columns 10 to 16

        // Range takes a start and a count: 11 columns from 8 are 8 to 18, which is 10 - 2 to 16 +
        // 2.
        IEnumerable<int> columnsInFront = Enumerable.Range(8, 11); // up to two cells beside the furniture
        Assert.Equal(columnsInFront, Enumerable.Range(1, 24).Where(x => views[House[GridLayer.Wall, new(x, 8)]!]!.IsSeeThrough));
    }

    [Theory]
    [InlineData(16)] // on the outer wall
    [InlineData(8)]  // in the middle of the room
    public void Placed_wall_piece_beside_held_one_stays_opaque(int row)
    {
        _driver.Tap("furnish");
        PlaceFromStorage(FurnishedHouse.PlankWallId, new GridPoint(3, row), Facing.Top);
        Inventory.StoreItem((HouseItem)ItemDatabase.CreateItem(FurnishedHouse.PlankWallId, ItemQuality.Biasa)!);
        // Closing and opening again comes between storing the item and looking for its slot, as in
        // PlaceFromStorage. The second piece is held at column 4, right beside the placed one at
        // column 3.
        _driver.Tap("close").Tap("furnish").Drag(SlotOf(FurnishedHouse.PlankWallId), CenterOf(new GridPoint(4, row)));

        GridObjectItem board = House[GridLayer.Wall, new(3, row)]!;
        Assert.Equal(FurnishedHouse.PlankWallId, board.DataId);
        Assert.False(SystemLocator.EnvironmentSystem.MapHandler!.Views[board]!.IsSeeThrough);
    }

    [Fact]
    public void Held_furniture_returns_to_its_place_when_player_cancels() =>
        CheckHeldFurnitureReturns(() => _driver.Tap("cancel").Tap("close"));

    [Fact]
    public void Held_furniture_returns_to_its_place_when_player_leaves_by_Escape() =>
        CheckHeldFurnitureReturns(() => _driver.PressKeys(Key.Escape).PressKeys(Key.Escape));

    [Fact]
    public void Held_furniture_returns_to_its_place_when_player_travels() =>
        CheckHeldFurnitureReturns(() => _driver.FastTravelTo("Area 1").FastTravelTo("Rumah Player"));

    [Fact]
    public void Held_furniture_returns_to_its_place_when_day_ends() => CheckHeldFurnitureReturns(() =>
    {
        GLOBAL.App.ToNextDay();
        _driver.WaitForVillage();
    });

    [Fact]
    public void Held_furniture_is_saved_in_its_place() =>
        CheckHeldFurnitureReturns(() => _driver.Save("Local_0").Restart().Load("Local_0"));

    [Fact]
    public void Held_furniture_is_in_its_place_in_next_game() => CheckHeldFurnitureReturns(() =>
    {
        _driver.ReturnToMainMenu().BeginGame();
        // The new game has to move in as well, since the furniture is compared with that of a
        // house just moved into.
        OwnHouse.MoveIn();
    });

    [Fact]
    public void Pot_can_be_dragged_from_bag_to_front_of_room()
    {
        // AddItem puts the pot into the bag, so the drag starts at the bag's bar and not at the
        // drawer.
        Inventory.AddItem(ItemDatabase.GetItemData(Pot)!, ItemQuality.Biasa);
        _driver.Drag(BarSlotOf(Pot), CenterOf(new(14, 5)));

        Assert.Contains(House.Objects, static gridObject => gridObject.DataId == Pot);
    }

    [Fact]
    public void Furniture_dragged_from_bag_is_placed_only_on_free_cell()
    {
        GridPoint freeCell = new(10, 8);
        Inventory.AddItem(ItemDatabase.GetItemData(Pot)!, ItemQuality.Biasa, 2);
        // The first drag ends on the wardrobe and must fail, the second ends on a free cell. Of
        // two pots, one then stands in the house and one is left in the bag.
        _driver.Drag(BarSlotOf(Pot), CenterOf(s_wardrobe)).Drag(BarSlotOf(Pot), CenterOf(freeCell));

        Assert.Equal(freeCell, Assert.Single(House.Objects, static gridObject => gridObject.DataId == Pot).Cell);
        Assert.Equal(1, Inventory.BagSlots[0].Count);
    }

    [Fact]
    public void Furniture_selected_in_bag_by_tap_is_placed_by_second_tap()
    {
        GridPoint freeCell = new(10, 8);
        Inventory.AddItem(ItemDatabase.GetItemData(Pot)!, ItemQuality.Biasa);
        _driver.Tap(BarSlotOf(Pot)).TapWorld(CenterOf(freeCell));

        Assert.Equal(freeCell, Assert.Single(House.Objects, static gridObject => gridObject.DataId == Pot).Cell);
    }

    [Fact]
    public void Long_press_picks_up_furniture_which_can_be_stored_in_bag()
    {
        GridPoint cell = new(10, 8);
        AddToHouse(Pot, cell);
        // The pot was put straight into the grid, so the scene is loaded again before it is
        // pressed.
        SystemLocator.EnvironmentSystem.MapHandler!.SoftLoad();
        Press(cell, seconds: 1).Tap("store");

        Assert.DoesNotContain(House.Objects, static gridObject => gridObject.DataId == Pot);
        Assert.Equal(Pot, Inventory.BagSlots[0].DataId);
    }

    [Fact]
    public void Rotation_of_floor_tiles_is_kept_only_within_one_series()
    {
        GridPoint[] floor = [new(10, 8), new(11, 8), new(10, 6)];
        Inventory.AddItem(ItemDatabase.GetItemData(Tiles)!, ItemQuality.Biasa, 4);
        // The drawer offers the tiles although they lie in the bag. One turn changes the first
        // tile from Top to Right.
        _driver.Tap("furnish").Drag(SlotOf(Tiles), CenterOf(floor[0])).Tap("rotate").Tap("confirm");
        // After confirming, the next tile is in the hand at once and keeps the rotation, so the
        // second cell gets Right too. Cancel ends the series.
        _driver.TapWorld(CenterOf(floor[1])).Tap("confirm").Tap("cancel").Tap("close");
        // This tile comes from the bag after furnishing was closed, so it begins a new series and
        // lies as Top.
        _driver.Drag(BarSlotOf(Tiles), CenterOf(floor[2]));

        Assert.Equal([Facing.Right, Facing.Right, Facing.Top], floor.Select(static cell => House[GridLayer.Floor, cell]!.Facing));
    }

    [Fact]
    public void Furnishing_tutorial_enables_buttons_step_by_step()
    {
        // The tutorial belongs to the story, so this has to be switched on before furnishing
        // starts.
        SystemLocator.CutsceneSystem.IsStoryEnabled = true;
        Inventory.AddItem(ItemDatabase.GetItemData(Pot)!, ItemQuality.Biasa);
        GridPoint freeCell = new(20, 12);

        // First step: pick up furniture and rotate it.
        _driver.Tap("furnish").TapWorld(CenterOf(s_wardrobe));
        Assert.Equal(["rotate"], EnabledButtons);

        // Second step: move and place it.
        _driver.Tap("rotate").TapWorld(CenterOf(freeCell));
        Assert.Equal(["confirm"], EnabledButtons);

        // No advice to store an item that has just been taken out of the storage.
        _driver.Tap("confirm").Drag(SlotOf(Pot), CenterOf(new GridPoint(10, 8))).Wait(seconds: 0.1f);
        Assert.Null(_driver.Stage.Canvases.Find("tutorial"));

        // Last step: store furniture.
        _driver.Tap("confirm").TapWorld(CenterOf(freeCell));
        Assert.Equal(["rotate", "store", "confirm"], EnabledButtons);
        Assert.NotNull(_driver.Stage.Canvases.Find("tutorial"));
    }

    [Theory]
    [InlineData(2, 14, "Di sini sudah terisi.")] // the bed: "It's taken here."
    [InlineData(18, 1, "Jalan ke pintu")] // "The way to the door"
    public void Held_chair_stays_visible_where_it_does_not_fit_and_check_mark_says_why(int x, int y, string reason)
    {
        GridObjectItem chair = PickUpChair();
        _driver.TapWorld(CenterOf(new GridPoint(x, y))).Tap("confirm");

        Assert.StartsWith(reason, _driver.NotificationText);
        // Other chairs may have the same name. The view of the held one is expected last among the
        // children, and its sprite has to be in the front layer.
        SceneObject preview = SystemLocator.EnvironmentSystem.MapHandler!.Object.Children.Last(view => view.Name == chair.Data.name);
        Assert.Equal(Layer.Front, preview.Get<Sprite>()!.Layer);
    }

    [Fact]
    public void Furnishing_tutorial_says_whether_held_chair_fits()
    {
        SystemLocator.CutsceneSystem.IsStoryEnabled = true;
        GridObjectItem chair = PickUpChair();
        GridPoint freeCell = new(20, 10);

        // Rotating over the bed does not help: the banner still has to say that the place is
        // taken.
        _driver.TapWorld(CenterOf(s_bed)).Tap("rotate").Wait(seconds: 0.1f);
        Assert.StartsWith("Di sini sudah terisi.", TutorialText); // "It's taken here."

        _driver.TapWorld(CenterOf(freeCell)).Wait(seconds: 0.1f);
        Assert.StartsWith("Pas.", TutorialText); // "It fits."

        _driver.Tap("confirm");
        // The chair is held around the tapped cell, while Cell is its corner, so the two may
        // differ by up to 2.
        Assert.InRange(chair.Cell.DistanceTo(freeCell), 0, 2);
    }

    [Theory]
    [InlineData(8, 14, 0.1f, typeof(DressPanel))]     // the wardrobe
    [InlineData(8, 14, 0.9f, typeof(DressPanel))]     // slow tap
    [InlineData(27, 14, 0.1f, typeof(RecipePanel))]   // the stove
    public void Tapped_furniture_is_approached_and_opens_its_panel(int x, int y, float pressedSeconds, Type panel)
    {
        // 0.9 s still counts as a tap. The tests that hold for 1 s expect the furniture to be
        // picked up instead.
        Press(new GridPoint(x, y), pressedSeconds).WaitUntilStanding().Wait(seconds: 0.5f);

        Assert.Equal(panel, UISystem.Panels.TopType);
        Assert.InRange(House.area.WorldToCell(GLOBAL.Player.Position).DistanceTo(new GridPoint(x, y)), 0, 3); // beside it
    }

    [Fact]
    public void Slow_tap_on_doormat_leaves_house_and_long_press_picks_it_up()
    {
        // The doormat is anchored at 17, 1 and pressed at 18, 1, which it covers too.
        AddToHouse(Doormat, new GridPoint(17, 1));
        Press(new GridPoint(18, 1), seconds: 1).Wait(seconds: 0.5f);
        Assert.Equal(typeof(RoomEditorUI), UISystem.Panels.TopType);
        Assert.True(_driver.CanUse("confirm")); // the doormat is held

        // Escape lets go of the doormat and puts it back. It must lie there again, or the slower
        // tap below would meet bare floor.
        _driver.PressKeys(Key.Escape).Tap("close").Wait(seconds: 0.5f);
        Press(new GridPoint(18, 1), seconds: 0.6f).WaitForArrival("Area 3");
    }

    [Fact]
    public void Sleeping_in_own_bed_continues_next_morning_in_own_house()
    {
        _driver.TapWorld(CenterOf(s_bed)).WaitUntilStanding().ConfirmSleep();

        Assert.Equal((new Date(3, Month.Jan, 1), 6), (Date.Now, Time.Now.hour));
        Assert.Equal(GLOBAL.PlayerHouseScene, GLOBAL.CurrentScene);
    }

    [Fact]
    public void Room_can_be_scrolled_by_drag_and_keys_in_narrow_window()
    {
        Stage stage = _driver.Stage;
        // The narrow frame makes the room wider than the view, without which there would be
        // nothing to scroll.
        stage.Frame.Size = new Vector2(1024, 768);
        _driver.Wait(seconds: 1).Tap("furnish").Wait(seconds: 1);
        // Taken after a second of furnishing, so that the movement of the camera at the start is
        // not counted as scrolling.
        float before = stage.World.View.Area.X;

        // A drag to the left shows what is further right.
        _driver.MovePointer(new Vector2(900, 400)).PressPointer();
        // The pointer goes 600 pixels to the left and stays down for a second before it is
        // released.
        _driver.MovePointer(new Vector2(300, 400)).Wait(seconds: 1).ReleasePointer();
        float afterDrag = stage.World.View.Area.X;
        Assert.True(afterDrag > before + 0.5f);

        // The key A scrolls back.
        _driver.PressKeys(Key.A).Wait(seconds: 1);
        Assert.True(stage.World.View.Area.X < afterDrag - 0.5f);

        // After furnishing, the camera follows the player character again.
        _driver.Tap("close").Wait(seconds: 2);
        Assert.True(stage.World.View.Area.Contains(GLOBAL.Player.Position));
    }

    /// <summary>Builds inner walls around bed and wardrobe.</summary>
    private void BuildBedroomWalls()
    {
        // Row 10 up to column 12 and column 12 upwards form an L, which shuts off a corner
        // together with the outer walls.
        for (int x = 1; x < 13; x++) AddToHouse(Plaster, new GridPoint(x, 10));
        for (int y = 11; y < 16; y++) AddToHouse(Plaster, new GridPoint(12, y));
        // The walls were put straight into the grid. Leaving and coming back enters the scene with
        // them in place.
        _driver.FastTravelTo("Area 3").FastTravelTo("Rumah Player");
    }

    private void AddBedroomDoor()
    {
        _driver.Tap("furnish");
        PlaceFromStorage(Door, new GridPoint(5, 10), Facing.Top);
        _driver.Tap("close");
    }

    private GridObjectItem PickUpChair()
    {
        GridObjectItem chair = House.Objects.First(static gridObject => gridObject.DataId == Chair);
        // Ends with the chair in the hand, so the next tap in the room moves it.
        _driver.Tap("furnish").TapWorld(CenterOf(chair.Cell)).Wait(seconds: 0.5f); // until the drawer is gone
        return chair;
    }

    /// <summary>Picks up the wardrobe, moves and rotates it, and checks that an interruption changes nothing in the house.</summary>
    private void CheckHeldFurnitureReturns(Action interrupt)
    {
        string[] before = Furniture;
        // Counted apart from the furniture texts, which show only the house: a copy left in the
        // storage or the bag would change just this number.
        int itemCount = HouseItemCount;
        // The first tap picks up the wardrobe, the second moves it. It is not confirmed, so the
        // interruption meets it in the hand, moved and rotated.
        _driver.Tap("furnish").TapWorld(CenterOf(s_wardrobe)).TapWorld(CenterOf(new GridPoint(20, 12))).Tap("rotate");

        interrupt();

        Assert.Equal(before, Furniture);
        Assert.Equal(itemCount, HouseItemCount);
        GridObjectMapHandler? views = SystemLocator.EnvironmentSystem.MapHandler?.Views;
        // A missing view gives null, which is not equal to false, so the check also passes where
        // no house is on the screen. It catches furniture that is back in the grid but still
        // hidden.
        Assert.DoesNotContain(House.Objects, gridObject => views?[gridObject]?.Object.IsActive == false);
    }

    /// <summary>The text in the banner of the tutorial.</summary>
    private string TutorialText => _driver.Stage.Canvases.Find("tutorial")!.Children.OfType<Label>().Single().Text;

    /// <summary>The enabled ones among the buttons for held furniture.</summary>
    private IEnumerable<string> EnabledButtons => s_controls.Where(_driver.CanUse);

    private string BarSlotOf(int id) => _driver.BarSlotOf(ItemDatabase.GetItemData(id)!.name);

    /// <summary>Presses on a cell for some time, with a trembling pointer.</summary>
    private GameDriver Press(GridPoint cell, float seconds)
    {
        // The pointer first goes 18 pixels to the right and then 18 to the left of the target,
        // half of the time each.
        Vector2 target = _driver.Stage.World.View.ToPixels(CenterOf(cell)), jitter = new(18, 0);
        _driver.MovePointer(target).PressPointer();
        _driver.MovePointer(target + jitter).Wait(seconds / 2);
        return _driver.MovePointer(target - jitter).Wait(seconds / 2).ReleasePointer();
    }

    /// <summary>
    /// Skips inventory and buttons: the item is created on the spot and its cell is the corner.
    /// Views on the screen may need to be loaded afterwards.
    /// </summary>
    private static void AddToHouse(int id, GridPoint cell) =>
        House.Place((GridObjectItem)ItemDatabase.CreateItem(id, ItemQuality.Biasa)!, cell);

    /// <summary>
    /// Asks for a way from the first gate of the house to the cell, no matter where the character
    /// is.
    /// </summary>
    private static bool CanReach(GridPoint cell) => SystemLocator.EnvironmentSystem.GetPathGrid(GLOBAL.PlayerHouseScene)!
        .IsReachable(GLOBAL.PlayerHouseScene.gatesDic.Values.First(), CenterOf(cell));

    private static string Describe(PropertyItem furniture)
    {
        string parentText = furniture.Parent is null ? "" : $", on {furniture.Parent.DataId}";
        // Throws if more than one slot is filled, so a piece of furniture may hold one kind of
        // item in these tests. Empty slots are passed over, and null means no contents.
        int? contentId = furniture.inventory?.Slots.SingleOrDefault(static slot => slot.Count > 0)?.DataId;
        string contentText = contentId is null ? "" : $", with {contentId}";
        return $"{furniture.DataId} at {furniture.Cell.x}, {furniture.Cell.y}, {furniture.Facing}{parentText}{contentText}";
    }

    /// <summary>
    /// The position of a cell is its corner. Half a cell is added so that taps do not fall on the
    /// border to a neighbour.
    /// </summary>
    private static Vector2 CenterOf(GridPoint cell) => House.area[cell].position + new Vector2(House.area.cellSize / 2);

    /// <summary>Turns the first furniture into <see cref="FurnishedHouse"/>, by the same taps as a player.</summary>
    private void FurnishWholeHouse()
    {
        _driver.Tap("furnish");
        // Stove and chair are taken away first, so that their cells are free and they count as
        // missing at their new places.
        StoreFurniture(Stove);
        StoreFurniture(Chair);
        foreach (GridPoint cell in FurnishedHouse.PlankWallCells) PlaceFromStorage(FurnishedHouse.PlankWallId, cell, Facing.Top);
        IEnumerable<(int, GridPoint, Facing)> missing =
            FurnishedHouse.Furniture.Where(static furniture => House[GridLayer.Property, furniture.Cell]?.DataId != furniture.Id);
        // The query reads the house, and placing furniture changes it. ToArray therefore settles
        // the list before the first piece is placed.
        foreach ((int id, GridPoint cell, Facing facing) in missing.ToArray()) PlaceFromStorage(id, cell, facing);
        _driver.Tap("close");
    }

    private void PutSoapIntoChest()
    {
        Inventory.AddItem(ItemDatabase.GetItemData(Soap)!, ItemQuality.Biasa);
        // Slot names count from 1, so soap at index 0 is in slot1. Single throws if no slot or
        // several slots hold soap.
        int slotNumber = Inventory.BagSlots.Index().Single(static slot => slot.Item.DataId == Soap && slot.Item.Count > 0).Index + 1;
        // With the chest open, a tap on the bag slot moves the soap into it, and Escape closes it.
        _driver.TapWorld(CenterOf(s_chest)).WaitUntilStanding().Tap($"slot{slotNumber}").PressKeys(Key.Escape);
    }

    private void StoreFurniture(int id)
    {
        GridPoint cell = House.Objects.First(gridObject => gridObject.DataId == id).Cell;
        // The first tap closes the drawer, which would be in the way, and the last one opens it
        // again for the next piece.
        _driver.Tap("drawer").Wait(seconds: 0.3f).TapWorld(CenterOf(cell)).Tap("store").Tap("drawer");
    }

    /// <summary>Drags an item from the storage drawer to a cell, rotates it and places it.</summary>
    private void PlaceFromStorage(int id, GridPoint cell, Facing facing)
    {
        var houseItem = (HouseItem)ItemDatabase.CreateItem(id, ItemQuality.Biasa)!;
        // A new item is stored at each call, so the storage need not contain it beforehand, but
        // the number of house items grows by one.
        Inventory.StoreItem(houseItem);
        // Opened anew after storing, so that SlotOf finds the item in the drawer.
        _driver.Tap("close").Tap("furnish");
        // Measured for the final direction, although the item is rotated only after it was
        // dropped.
        GridPoint bound = houseItem.Data.gridSize.Rotate(facing).bound;
        // The pointer holds furniture around its middle, so the target is half its size away from
        // the corner. Integer division rounds down: a width of 3 adds 1.
        _driver.Drag(SlotOf(id), CenterOf(cell + new GridPoint(bound.x / 2, bound.y / 2)));
        // The number of a direction is the number of turns it takes from Top, so Top needs none.
        for (int turns = (int)facing; turns > 0; turns--) _driver.Tap("rotate");
        _driver.Tap("confirm");
        // Wall pieces and tiles come in series, so another may be in the hand after confirming. It
        // has to go, or the next tap would move it.
        if (_driver.CanUse("cancel")) _driver.Tap("cancel"); // the next wall piece
    }

    /// <summary>
    /// First throws if no drawer slot from stored1 to stored22 shows the item. The drawer must
    /// therefore be open, and the item among those slots.
    /// </summary>
    private string SlotOf(int id) => Enumerable.Range(1, 22).Select(static number => $"stored{number}")
        .First(name => (_driver.Stage.Canvases.Find(name) as ItemSlotView)?.Item?.DataId == id);
}
