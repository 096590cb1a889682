/*
 * Checks what a saved game keeps of the places: objects in the garden, locks with their reasons,
 * and doors in walls. Most tests change the world, turn it into JSON with Save, sometimes damage
 * that text, and read it back with Load. The systems are shared by the whole process, so the
 * constructor resets them before each test. The door test skips the full save and uses the grid
 * codec directly, to see the faults it reports.
 */
using System.Text.Json;
using core;
using item;
using localization;

namespace environment.tests;

/// <summary>
/// Saving and loading the objects and locks of places. In a new game, four chilli plants grow in the garden of the mother's
/// house.
/// </summary>
public sealed class SavedWorldTests : IClassFixture<GameFixture>
{
    private const int PlankWall = 162, Door = 164;

    private readonly GameFixture _game;

    public SavedWorldTests(GameFixture game)
    {
        _game = game;
        GameFixture.ResetSystems();
    }

    [Fact]
    public void Garden_is_restored_from_a_save_and_reset_in_a_new_game()
    {
        // Leaves three of the four plants, so the counts below tell a restored garden from a new
        // one.
        Harvest();
        string save = Save();

        SystemRegistry.Load(); // a new game
        Assert.Equal(4, Garden.Objects.Count);
        Load(save);
        Assert.Equal(3, Garden.Objects.Count);
    }

    [Theory]
    [InlineData("Kebun Rumah Ibu", "Kebun Tetangga")]
    [InlineData("sizeX", "size")]
    public void Damaged_garden_is_replaced_by_the_initial_one(string right, string wrong)
    {
        // Without the harvest, a garden read from the damaged save would also have four plants,
        // and the test would prove nothing.
        Harvest();
        Load(Save().Replace(right, wrong));

        Assert.Equal(4, Garden.Objects.Count);
    }

    [Theory]
    [InlineData("Area 4", true, true)]
    [InlineData("Area 4", false, false)] // unlocked by a cutscene
    [InlineData("Bank", true, false)] // locked only in older versions
    public void Save_unlocks_places_but_never_locks_one(string name, bool wasLocked, bool isLocked)
    {
        SceneData place = Place(name);
        // Written by hand, with the names used in a save, to combine lock states freely. A place
        // ends up locked only if it is locked in a new game and in the save: "Bank" is open in a
        // new game, so its saved lock is ignored.
        var saved = new { scenes = new[] { new { place.name, isLock = wasLocked } } };
        SystemRegistry.Load(new SerializeData([new SystemData("Envi", saved)]));

        Assert.Equal(isLocked, SystemLocator.EnvironmentSystem.IsLocked(place));
    }

    [Fact]
    public void Place_locked_by_a_cutscene_stays_locked_with_its_reason_until_unlocked()
    {
        SceneData townHall = Place("Kantor Pemerintahan");
        Places.Lock(townHall, new BilingualText("Dipakai soang.", "The geese have got it."));
        // In contrast to the plain flag in the test above, a lock set during the game survives,
        // together with its reason.
        Load(Save());
        Assert.True(Places.IsLocked(townHall));
        Assert.Equal("Dipakai soang.", Places.GetLockReason(townHall));

        Places.Unlock(townHall);
        // The second round trip shows that the earlier lock doesn't come back from the save.
        Load(Save());
        Assert.False(Places.IsLocked(townHall));
    }

    [Fact]
    public void Place_locked_by_a_cutscene_without_a_reason_shows_a_general_one()
    {
        SceneData townHall = Place("Kantor Pemerintahan");
        Places.Lock(townHall, new BilingualText("Dipakai soang.", "The geese have got it."));
        // Empties the reason in the saved text only, so the general one has to be chosen after
        // loading.
        Load(Save().Replace("Dipakai soang.", ""));
        Assert.StartsWith("Tutup dulu", Places.GetLockReason(townHall));
    }

    [Fact]
    public void Saved_door_without_its_wall_is_left_out()
    {
        WorldGrid house = Places.GetGrid(GLOBAL.PlayerHouseScene)!;
        // The walls must be there before the door, which is set into one of them.
        for (int x = 4; x < 9; x++) house.Place(Make(PlankWall), new(x, 5));
        GridPoint doorCell = new(5, 5);
        house.Place(Make(Door), doorCell);
        string saved = WorldGridJsonCodec.Write(house);
        // No item has the id 9999, so the walls are lost in loading, while the door with its own
        // id is still read.
        string savedWithoutWall = saved.Replace($"\"id\":{PlankWall}", "\"id\":9999");
        List<string> faults = [];

        // Both reads add to the same list of faults, so it must be checked for being empty before
        // the second one.
        Assert.NotNull(Read(saved).GetDoor(doorCell));
        Assert.Empty(faults);
        Assert.Null(Read(savedWithoutWall).GetDoor(doorCell));
        Assert.Contains(faults, static fault => fault.Contains("has no wall"));

        WorldGrid Read(string text) => WorldGridJsonCodec.Read(text, currentArea: null, faults.Add)!;
    }

    private static EnvironmentSystem Places => SystemLocator.EnvironmentSystem;

    private static GridObjectItem Make(int id) => (GridObjectItem)ItemDatabase.CreateItem(id, ItemQuality.Biasa)!;

    /// <summary>
    /// Looks the grid up each time, since loading may replace it and a kept reference would show
    /// the old garden.
    /// </summary>
    private WorldGrid Garden => SystemLocator.EnvironmentSystem.GetGrid(Place("Kebun Rumah Ibu"))!;

    private SceneData Place(string name) => _game.Content.Get<SceneData>(name);

    /// <summary>
    /// Asserts the removal, so that a failed harvest isn't mistaken for a fault in saving.
    /// </summary>
    private void Harvest() => Assert.True(Garden.Remove(Garden.Objects.First(), processRelease: true));

    /// <summary>
    /// Goes through real JSON text, so the loaded state can't share objects with the running game,
    /// and tests can damage the text.
    /// </summary>
    private static string Save() => JsonSerializer.Serialize(SystemRegistry.Snapshot());
    private static void Load(string save) => SystemRegistry.Load(JsonSerializer.Deserialize<SerializeData>(save));
}
