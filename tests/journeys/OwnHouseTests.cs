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
public sealed class HomeTests : IDisposable
{
    private const int Stove = 142, Kitchen = 144, Chair = 151, Pot = 123, Soap = 30, Tiles = 161, Plaster = 163, Door = 164, Doormat = 122;

    private readonly Play _play = new();

    public HomeTests()
    {
        _play.BeginGame();
        OwnHouse.MoveIn();
        _play.RideTo("Rumah Player");
    }

    public void Dispose() => _play.Dispose();

    private static InventorySystem Inventory => SystemLocator.InventorySystem;
    private static WorldGrid House => SystemLocator.EnvironmentSystem.GetWorld(GLOBAL.PlayerHouseScene)!;

    /// <summary>All furniture in the house: position, direction, what it stands on, and what it contains.</summary>
    private static string[] Furniture => [.. House.Objects.OfType<PropertyItem>().Select(Describe).Order()];

    /// <summary>Number of house items that the player owns, in the house, the storage and the bag.</summary>
    private static int Belongings =>
        House.Objects.Count
        + Inventory.Storage.Slots.Concat(Inventory.BagSlots).SelectMany(static slot => slot.Items).OfType<HouseItem>().Count();

    [Fact]
    public void Furnished_house_survives_restart_with_stacked_furniture_and_chest_contents()
    {
        _play.Tap("furnish");
        PutAway(Stove);
        PutAway(Chair);
        foreach (GridPoint cell in FurnishedHouse.Boards) PutUp(FurnishedHouse.Planks, cell, Facing.Top);
        IEnumerable<(int, GridPoint, Facing)> missing =
            FurnishedHouse.Pieces.Where(static piece => House[GridLayer.Property, piece.Cell]?.DataId != piece.Id);
        foreach ((int id, GridPoint cell, Facing facing) in missing.ToArray()) PutUp(id, cell, facing);
        _play.Tap("close");

        Inventory.AddItem(ItemDatabase.GetItemData(Soap)!, ItemQuality.Biasa);
        int place = Inventory.BagSlots.Index().Single(static slot => slot.Item.DataId == Soap && slot.Item.Count > 0).Index + 1;
        _play.TapWorld(MiddleOf(new GridPoint(27, 2))).Stand().Tap($"slot{place}").Strike(Key.Escape);
        string[] furnished = Furniture;
        Assert.Equal(FurnishedHouse.Pieces.Count, furnished.Length);
        Assert.Contains("154 at 19, 11, Top, on 158", furnished);
        Assert.Contains($"148 at 26, 1, Top, with {Soap}", furnished);

        _play.Tap("furnish").Tap("drawer").Wait(seconds: 0.3f).TapWorld(MiddleOf(new GridPoint(27, 2)));
        Assert.False(_play.Has("putDown")); // the chest isn't empty
        _play.Tap("close").Save("Local_0").Restart().Load("Local_0");
        Assert.Equal(furnished, Furniture);
        Assert.All(FurnishedHouse.Boards, static cell => Assert.Equal(FurnishedHouse.Planks, House[GridLayer.Wall, cell]!.DataId));
        Assert.Equal(GLOBAL.PlayerHouseScene, GLOBAL.HomeScene);
    }

    [Fact]
    public void Replaced_wall_piece_returns_to_storage()
    {
        int before = Belongings;
        _play.Tap("furnish");
        foreach (int boards in (int[])[FurnishedHouse.Planks, FurnishedHouse.Planks + 1])
        {
            PutUp(boards, FurnishedHouse.Boards[0], Facing.Top);
        }

        Assert.Equal(before + 2, Belongings);
    }

    [Fact]
    public void Room_behind_inner_walls_can_be_entered_only_through_a_door()
    {
        for (int x = 1; x < 13; x++) Place(Plaster, new GridPoint(x, 10));
        for (int y = 11; y < 16; y++) Place(Plaster, new GridPoint(12, y)); // around bed and wardrobe
        _play.RideTo("Area 3").RideTo("Rumah Player");
        GridPoint bedside = new(6, 12);
        Assert.False(CanReach(bedside));

        _play.Tap("furnish");
        PutUp(Door, new GridPoint(5, 6), Facing.Top);
        Assert.StartsWith("Dinding dalam dulu", _play.News);
        PutUp(Door, new GridPoint(5, 10), Facing.Top);
        _play.Tap("close").TapWorld(MiddleOf(bedside)).Stand();
        Assert.Equal(bedside, House.area.WorldToCell(GLOBAL.Player.Position));
        // The walls that hold the door can't be removed.
        int[] held = [4, 6, 8];
        Assert.All(held, static x => Assert.False(House.Remove(House[GridLayer.Wall, new(x, 10)]!, processRelease: true)));

        _play.Save("Local_0").Restart().Load("Local_0");
        Assert.True(CanReach(bedside));

        _play.Tap("furnish").Tap("drawer").Wait(seconds: 0.3f).TapWorld(MiddleOf(new GridPoint(6, 12))).Tap("store").Tap("close");
        Assert.Null(House.GetDoor(new(6, 10)));
        Assert.False(CanReach(bedside));
        Assert.True(CanReach(House.area.WorldToCell(GLOBAL.Player.Position))); // the player character isn't locked in
    }

    [Fact]
    public void Player_character_is_hidden_while_furnishing_and_returns_beside_new_furniture()
    {
        GridPoint her = House.area.WorldToCell(GLOBAL.Player.Position);
        _play.Tap("furnish");
        Assert.False(GLOBAL.Player.SceneObject!.IsActive);
        PutUp(Pot, her, Facing.Top);
        Assert.Equal(Pot, House[GridLayer.Property, her]?.DataId);

        _play.Tap("close");
        Assert.True(GLOBAL.Player.SceneObject!.IsActive);
        Assert.InRange(House.area.WorldToCell(GLOBAL.Player.Position).DistanceTo(her), 1, 2);
    }

    [Fact]
    public void Inner_walls_in_front_of_held_furniture_become_see_through()
    {
        for (int x = 1; x < 25; x++) Place(Plaster, new GridPoint(x, 8));
        GridObjectMapHandler views = SystemLocator.EnvironmentSystem.MapHandler!.Views;
        views.SoftLoad();
        Inventory.StoreItem((HouseItem)ItemDatabase.CreateItem(Kitchen, ItemQuality.Biasa)!);
        _play.Tap("furnish").Drag(SlotOf(Kitchen), MiddleOf(new GridPoint(13, 11))); // covers columns 10 to 16

        Assert.Equal(Enumerable.Range(8, 11), Enumerable.Range(1, 24).Where(x => views[House[GridLayer.Wall, new(x, 8)]!]!.IsSeeThrough));
    }

    [Theory]
    [InlineData(16)] // on the outer wall
    [InlineData(8)]  // in the middle of the room
    public void Placed_wall_piece_beside_held_one_stays_opaque(int row)
    {
        _play.Tap("furnish");
        PutUp(FurnishedHouse.Planks, new GridPoint(3, row), Facing.Top);
        Inventory.StoreItem((HouseItem)ItemDatabase.CreateItem(FurnishedHouse.Planks, ItemQuality.Biasa)!);
        _play.Tap("close").Tap("furnish").Drag(SlotOf(FurnishedHouse.Planks), MiddleOf(new GridPoint(4, row)));

        GridObjectItem board = House[GridLayer.Wall, new(3, row)]!;
        Assert.Equal(FurnishedHouse.Planks, board.DataId);
        Assert.False(SystemLocator.EnvironmentSystem.MapHandler!.Views[board]!.IsSeeThrough);
    }

    [Theory]
    [InlineData("leave it")]
    [InlineData("close the editor")]
    [InlineData("travel")]
    [InlineData("sleep")]
    [InlineData("save")]
    [InlineData("go back to the menu")]
    public void Held_furniture_returns_to_its_place_after_interruption(string interruption)
    {
        string[] before = Furniture;
        int belongings = Belongings;
        _play.Tap("furnish").TapWorld(MiddleOf(new GridPoint(8, 14))).TapWorld(MiddleOf(new GridPoint(20, 12))).Tap("rotate");

        switch (interruption)
        {
            case "leave it":
                _play.Tap("leaveIt").Tap("close");
                break;
            case "close the editor":
                _play.Strike(Key.Escape).Strike(Key.Escape);
                break;
            case "travel":
                _play.RideTo("Area 1").RideTo("Rumah Player");
                break;
            case "sleep":
                GLOBAL.App.ToNextDay();
                _play.See<Widget>("phone");
                break;
            case "save":
                _play.Save("Local_0").Restart().Load("Local_0");
                break;
            case "go back to the menu":
                _play.WaitUntil(GLOBAL.App.ToMainMenu).BeginGame();
                OwnHouse.MoveIn();
                break;
        }

        Assert.Equal(before, Furniture);
        Assert.Equal(belongings, Belongings);
        GridObjectMapHandler? views = SystemLocator.EnvironmentSystem.MapHandler?.Views;
        Assert.DoesNotContain(House.Objects, thing => views?[thing]?.Object.IsActive == false);
    }

    [Fact]
    public void Pot_can_be_dragged_from_bag_to_front_of_room()
    {
        Inventory.AddItem(ItemDatabase.GetItemData(Pot)!, ItemQuality.Biasa);
        _play.Drag("bag1", MiddleOf(new(14, 5)));

        Assert.Contains(House.Objects, static thing => thing.DataId == Pot);
    }

    [Fact]
    public void Furniture_dragged_from_bag_is_placed_at_once_and_long_press_picks_it_up()
    {
        GridPoint free = new(10, 8), taken = new(8, 14);
        Inventory.AddItem(ItemDatabase.GetItemData(Pot)!, ItemQuality.Biasa, 2);
        _play.Drag("bag1", MiddleOf(taken)).Drag("bag1", MiddleOf(free));
        Assert.Equal(free, Assert.Single(House.Objects, static thing => thing.DataId == Pot).Cell);
        Assert.Equal(1, Inventory.BagSlots[0].Count);

        _play.Stage.Input.MovePointer(_play.Stage.World.View.ToPixels(MiddleOf(free)));
        _play.Stage.Input.Press();
        _play.Wait(seconds: 1).Stage.Input.Release();
        _play.Tap("store");
        Assert.DoesNotContain(House.Objects, static thing => thing.DataId == Pot);
        Assert.Equal(2, Inventory.BagSlots[0].Count);

        _play.Tap("close").Tap("bag1").TapWorld(MiddleOf(free)); // by taps instead of dragging
        Assert.Equal(free, Assert.Single(House.Objects, static thing => thing.DataId == Pot).Cell);
    }

    [Fact]
    public void Rotation_of_floor_tiles_is_kept_only_within_one_series()
    {
        GridPoint[] floor = [new(10, 8), new(11, 8), new(10, 6)];
        Inventory.AddItem(ItemDatabase.GetItemData(Tiles)!, ItemQuality.Biasa, 4);
        _play.Tap("furnish").Drag(SlotOf(Tiles), MiddleOf(floor[0])).Tap("rotate").Tap("putDown");
        _play.TapWorld(MiddleOf(floor[1])).Tap("putDown").Tap("leaveIt").Tap("close");
        _play.Drag("bag1", MiddleOf(floor[2]));

        Assert.Equal([Facing.Right, Facing.Right, Facing.Top], floor.Select(static cell => House[GridLayer.Floor, cell]!.Facing));
    }

    [Fact]
    public void Furnishing_tutorial_enables_buttons_step_by_step()
    {
        SystemLocator.CutsceneSystem.IsStoryEnabled = true;
        Inventory.AddItem(ItemDatabase.GetItemData(Pot)!, ItemQuality.Biasa);
        _play.Tap("furnish").TapWorld(MiddleOf(new GridPoint(8, 14)));
        Assert.Equal((true, false, false), Buttons);
        _play.Tap("rotate").TapWorld(MiddleOf(new GridPoint(20, 12)));
        Assert.Equal((false, false, true), Buttons);
        _play.Tap("putDown").Drag(SlotOf(Pot), MiddleOf(new GridPoint(10, 8))).Wait(seconds: 0.1f);
        // No hint to store an item that has just been taken out.
        Assert.Null(_play.Stage.Canvases.Find("lesson"));
        _play.Tap("putDown").TapWorld(MiddleOf(new GridPoint(20, 12)));
        Assert.Equal((true, true, true), Buttons);
        Assert.NotNull(_play.Stage.Canvases.Find("lesson"));
    }

    [Theory]
    [InlineData(2, 14, "Di sini sudah terisi.")] // the bed
    [InlineData(18, 1, "Jalan ke pintu")]
    public void Held_chair_stays_visible_where_it_does_not_fit_and_check_mark_says_why(int x, int y, string reason)
    {
        SystemLocator.CutsceneSystem.IsStoryEnabled = true; // with the tutorial
        GridObjectItem chair = House.Objects.First(static thing => thing.DataId == Chair);
        _play.Tap("furnish").TapWorld(MiddleOf(chair.Cell)).Wait(seconds: 0.5f); // until the drawer is gone
        _play.TapWorld(MiddleOf(new GridPoint(x, y))).Tap("putDown");
        Assert.StartsWith(reason, _play.News);
        SceneObject preview = SystemLocator.EnvironmentSystem.MapHandler!.Object.Children.Last(one => one.Name == chair.Data.name);
        Assert.Equal(Layer.Front, preview.Get<Sprite>()!.Layer);

        _play.Tap("rotate").Wait(seconds: 0.1f);
        Assert.StartsWith(reason, LessonText);
        _play.TapWorld(MiddleOf(new GridPoint(20, 10))).Wait(seconds: 0.1f);
        Assert.StartsWith("Pas.", LessonText);
        _play.Tap("putDown");
        Assert.InRange(chair.Cell.DistanceTo(new GridPoint(20, 10)), 0, 2);
    }

    [Theory]
    [InlineData(8, 14, 0.1f, typeof(DressPanel))]     // the wardrobe
    [InlineData(8, 14, 0.9f, typeof(DressPanel))]     // slow tap
    [InlineData(27, 14, 0.1f, typeof(RecipePanel))]   // the stove
    public void Tapped_furniture_is_approached_and_opens_its_panel(int x, int y, float pressedSeconds, Type panel)
    {
        Press(new GridPoint(x, y), pressedSeconds).Stand().Wait(seconds: 0.5f);

        Assert.Equal(panel, UISystem.Panels.TopType);
        Assert.InRange(House.area.WorldToCell(GLOBAL.Player.Position).DistanceTo(new GridPoint(x, y)), 0, 3); // beside it
    }

    [Fact]
    public void Slow_tap_on_doormat_leaves_house_and_long_press_picks_it_up()
    {
        Place(Doormat, new GridPoint(17, 1));
        Press(new GridPoint(18, 1), seconds: 1).Wait(seconds: 0.5f);
        Assert.Equal((typeof(RoomEditorUI), true), (UISystem.Panels.TopType, _play.Has("putDown")));

        _play.Strike(Key.Escape).Tap("close").Wait(seconds: 0.5f);
        Press(new GridPoint(18, 1), seconds: 0.6f).Arrive("Area 3");
    }

    [Fact]
    public void Sleeping_in_own_bed_continues_next_morning_in_own_house()
    {
        _play.TapWorld(MiddleOf(new GridPoint(2, 14))).Stand().FallAsleep();

        Assert.Equal("3/Jan/1 06", $"{Date.Now} {Time.Now}"[..10]);
        Assert.Equal(GLOBAL.PlayerHouseScene, GLOBAL.CurrentScene);
    }

    /// <summary>The text in the banner of the tutorial.</summary>
    private string LessonText => _play.Stage.Canvases.Find("lesson")!.Children.OfType<Label>().Single().Text;

    /// <summary>Whether the held furniture can be rotated, stored and placed.</summary>
    private (bool, bool, bool) Buttons => (_play.Has("rotate"), _play.Has("store"), _play.Has("putDown"));

    /// <summary>Presses on a cell for some time, with a trembling pointer.</summary>
    private Play Press(GridPoint cell, float seconds)
    {
        Vector2 there = _play.Stage.World.View.ToPixels(MiddleOf(cell)), tremble = new(18, 0);
        _play.Stage.Input.MovePointer(there);
        _play.Stage.Input.Press();
        _play.Stage.Input.MovePointer(there + tremble);
        _play.Wait(seconds / 2).Stage.Input.MovePointer(there - tremble);
        _play.Wait(seconds / 2).Stage.Input.Release();
        return _play;
    }

    private static void Place(int id, GridPoint cell) =>
        House.Place((GridObjectItem)ItemDatabase.CreateItem(id, ItemQuality.Biasa)!, cell);

    private static bool CanReach(GridPoint cell) => SystemLocator.EnvironmentSystem.GetPathGrid(GLOBAL.PlayerHouseScene)!
        .IsReachable(GLOBAL.PlayerHouseScene.gatesDic.Values.First(), MiddleOf(cell));

    private static string Describe(PropertyItem thing)
    {
        string on = thing.Parent is null ? "" : $", on {thing.Parent.DataId}";
        int? inside = thing.inventory?.Slots.SingleOrDefault(static slot => slot.Count > 0)?.DataId;
        string with = inside is null ? "" : $", with {inside}";
        return $"{thing.DataId} at {thing.Cell.x}, {thing.Cell.y}, {thing.Facing}{on}{with}";
    }

    private static Vector2 MiddleOf(GridPoint cell) => House.area[cell].position + new Vector2(House.area.cellSize / 2);

    [Fact]
    public void Room_can_be_scrolled_by_drag_and_keys_in_narrow_window()
    {
        Stage stage = _play.Stage;
        stage.Frame.Size = new Vector2(1024, 768);
        _play.Wait(seconds: 1).Tap("furnish").Wait(seconds: 1);
        stage.Input.MovePointer(new Vector2(900, 400));
        stage.Input.Press();
        float before = stage.World.View.Area.X;
        stage.Input.MovePointer(new Vector2(300, 400));
        _play.Wait(seconds: 1);
        stage.Input.Release();
        float pulled = stage.World.View.Area.X;
        Assert.True(pulled > before + 0.5f);

        _play.Strike(Key.A).Wait(seconds: 1);
        Assert.True(stage.World.View.Area.X < pulled - 0.5f);

        _play.Tap("close").Wait(seconds: 2);
        Assert.True(stage.World.View.Area.Contains(GLOBAL.Player.Position));
    }

    private void PutAway(int id)
    {
        GridPoint cell = House.Objects.First(thing => thing.DataId == id).Cell;
        _play.Tap("drawer").Wait(seconds: 0.3f).TapWorld(MiddleOf(cell)).Tap("store").Tap("drawer");
    }

    /// <summary>Drags an item from the storage drawer to a cell, rotates it and places it.</summary>
    private void PutUp(int id, GridPoint cell, Facing facing)
    {
        var thing = (HouseItem)ItemDatabase.CreateItem(id, ItemQuality.Biasa)!;
        Inventory.StoreItem(thing);
        _play.Tap("close").Tap("furnish");
        GridPoint bound = thing.Data.gridSize.Rotate(facing).bound;
        _play.Drag(SlotOf(id), MiddleOf(cell + new GridPoint(bound.x / 2, bound.y / 2)));
        for (int turns = (int)facing; turns > 0; turns--) _play.Tap("rotate");
        _play.Tap("putDown");
        if (_play.Has("leaveIt")) _play.Tap("leaveIt"); // the next wall piece
    }

    private string SlotOf(int id) => Enumerable.Range(1, 22).Select(static place => $"stored{place}")
        .First(name => (_play.Stage.Canvases.Find(name) as ItemSlotView)?.Item?.DataId == id);
}
