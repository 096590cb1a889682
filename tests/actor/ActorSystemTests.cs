/*
 * Checks the ActorSystem: who is locked, banned, disabled for today or paused, where schedules put
 * villagers at a given hour, which bodies cutscenes borrow, and what a save keeps. All tests share
 * one GameFixture, and the constructor resets the systems before each, so nothing carries over.
 * Tests of whereabouts change a state, then set the clock or raise a game event, and read the
 * villager's scene or whether he walks. Tests that save and load again reset the systems in
 * between, so that what returns can only come from the save.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using core;
using dialog;
using environment;
using flows;
using item;
using pawn;
using time;
using tovarine.util;

namespace actor.tests;

/// <summary>Who is in the village, and where. Each test begins a new game on a Monday.</summary>
public sealed class ActorSystemTests : IClassFixture<GameFixture>
{
    /// <summary>
    /// Together with the seven who are still locked in a new game this makes 20 villagers.
    /// </summary>
    private const int VillagersAtStart = 13;

    private readonly GameFixture _game;

    public ActorSystemTests(GameFixture game)
    {
        _game = game;
        GameFixture.ResetSystems();
    }

    /// <summary>
    /// Looked up at each use, so that it is the current system even after a reset in the middle of
    /// a test.
    /// </summary>
    private static ActorSystem Actors => SystemLocator.ActorSystem;
    private static IEnumerable<string> PresentVillagers => Names(actor => !Actors.IsLocked(actor));

    [Fact]
    public void Some_villagers_have_yet_to_arrive_in_a_new_game()
    {
        // Sorted by id, so the expected list follows the ids and not the order in which the
        // characters are stored.
        Assert.Equal(["Indra", "Angga", "Azril", "Reza", "Tiara", "Olivia", "Pak Danu"],
            Names(Actors.IsLocked).OrderBy(name => Find(name).Data.id));
        Assert.Equal(VillagersAtStart, PresentVillagers.Count());
    }

    [Fact]
    public void Arrival_of_a_villager_is_reported_once()
    {
        List<string> arrivedVillagers = [];
        // A named local function, so that the very same handler can be removed below. The second
        // unlocking finds her unlocked already and must stay silent.
        void OnUnlocked(IActor villager) => arrivedVillagers.Add(villager.Data.name);
        Actors.ActorUnlocked += OnUnlocked;
        for (int times = 0; times < 2; times++) Actors.UnlockActor(Find("Tiara").Data);
        Actors.ActorUnlocked -= OnUnlocked;
        Assert.Equal(["Tiara"], arrivedVillagers);
    }

    [Fact]
    public void Next_game_begins_without_the_villagers_who_arrived_in_the_last()
    {
        Actors.UnlockActor(Find("Tiara").Data);
        GameFixture.ResetSystems();
        Assert.DoesNotContain("Tiara", PresentVillagers);
    }

    [Fact]
    public void Banned_villager_leaves_for_good()
    {
        IActor nina = Find("Bu Nina");
        SetTime("08:00");
        // Shows that she has somewhere to be at this hour; otherwise her absence below would prove
        // nothing.
        Assert.NotNull(nina.Scene);

        Actors.Ban(nina);
        Assert.Null(nina.Scene);

        // A new day ends a disabling, but not a ban. A banned villager also counts as locked.
        GameEvents.RaiseDayStarted();
        Assert.Null(nina.Scene);
        Assert.True(Actors.IsBanned(nina));
        Assert.True(Actors.IsLocked(nina));
    }

    [Fact]
    public void Disabled_villager_returns_the_next_day()
    {
        IActor sekar = Find("Sekar");
        SetTime("08:00");
        Assert.NotNull(sekar.Scene);

        Actors.DisableForToday(sekar);
        Assert.Null(sekar.Scene);

        SetTime("11:00"); // time is skipped, which moves all villagers
        Assert.Null(sekar.Scene);

        // The clock still says 11:00 of the first day: the event alone lifts the disabling.
        GameEvents.RaiseDayStarted();
        Assert.NotNull(sekar.Scene);
    }

    [Fact]
    public void Villager_disabled_for_today_does_not_arrive_before_tomorrow()
    {
        IActor tiara = Find("Tiara");
        Actors.DisableForToday(tiara);
        // Unlocking would normally bring her into the village, but being disabled for today weighs
        // more.
        Actors.UnlockActor(tiara.Data);
        Assert.Null(tiara.Scene);
    }

    [Fact]
    public void Paused_schedule_resumes_the_next_day()
    {
        var dinda = (WorldNpcActor)Find("Dinda");
        // Her walk begins at 16:00. The clock goes there in a step of one minute, as in play; a
        // longer skip would move villagers to their places instead of letting them walk.
        SetTime("15:59");
        Actors.PauseSchedule(dinda);
        SetTime("16:00");
        Assert.False(dinda.IsWalking);

        GameEvents.RaiseDayStarted();
        // Back to before the walk, so that the same minute passes again, now without the pause.
        SetTime("15:59");
        SetTime("16:00");
        Assert.True(dinda.IsWalking);
    }

    [Fact]
    public void Paused_schedule_in_a_save_resumes_when_the_player_changes_the_place()
    {
        Actors.PauseSchedule(Find("Dinda"));
        JsonNode saved = JsonSerializer.SerializeToNode(Actors.Save())!;
        GameFixture.ResetSystems();
        Actors.Load(saved);

        SetTime("15:59");
        // No new day begins here: the change of place has to lift the loaded pause.
        GameEvents.RaiseSceneChanged();
        SetTime("16:00");
        Assert.True(((WorldNpcActor)Find("Dinda")).IsWalking);
    }

    [Fact]
    public void Cutscene_can_borrow_a_body_for_any_person()
    {
        // In the order of the loans below: the player, a villager, and two persons known only by
        // an id.
        string[] pictureNames = ["people/player/world-61-41-11-1", "people/dinda/world", "people/bapak/world", "places/outdoor/eni-stand"];
        for (int times = 0; times < 2; times++) // the second time, the bodies come from the pool
        {
            Loan<ActorObject>[] bodies =
                [Actors.Borrow(GLOBAL.Player), Actors.Borrow(Find("Dinda")), Actors.Borrow("bapak"), Actors.Borrow("eni")];
            _game.Stage.Step(1 / 60f);
            Assert.Equal(pictureNames, bodies.Select(static body => PictureNameOf(body.Item!.Object)));

            // Eight calls for four loans: once in reverse, then again in order. All of them must
            // leave the loans empty.
            foreach (Loan<ActorObject> body in bodies.Reverse().Concat(bodies)) body.Release(); // a second release is ignored
            Assert.All(bodies, static body => Assert.Null(body.Item));
        }

        // A body is drawn either by a Figure on one of its children, whose first limb then names
        // the picture, or by a Sprite of its own. Two figures, or several pictures on that limb,
        // make this throw.
        static string PictureNameOf(SceneObject body) =>
            body.Children.Select(static child => child.Get<Figure>()).OfType<Figure>().SingleOrDefault()?.Limbs[0].Pictures.Single().Name
            ?? body.Components.OfType<Sprite>().First(static sprite => sprite.Picture is not null).Picture!.Name;
    }

    [Fact]
    public void Husband_does_not_stand_inside_placed_furniture()
    {
        ItemData wardrobe = _game.Content.Get<ItemData>("Lemari Baju");
        EnvironmentSystem places = SystemLocator.EnvironmentSystem;
        WorldGrid house = places.GetGrid(GLOBAL.PlayerHouseScene)!;
        // Puts a wardrobe at every spot of the husband's day, so that he finds none of them free.
        foreach (PlaceSpot spot in _game.Content.Get<ActivityData>("Suami").nodes)
        {
            (int x, int y) = WalkMap.CellAt(spot.at);
            // A thing reaches to the right from its cell, so starting one cell to the left puts
            // the wardrobe over the spot.
            house.Place((HouseItem)ItemDatabase.CreateItem(wardrobe, ItemQuality.Biasa)!, new(x - 1, y));
        }
        // The furnished house goes through a save before he moves in, so his place is chosen in
        // the loaded house.
        places.Load(JsonSerializer.Serialize(places.Save()));
        Marry("Indra");

        SetTime("20:30");

        Assert.Equal(GLOBAL.PlayerHouseScene, Find("Indra").Scene);
        Assert.True(places.GetPathGrid(GLOBAL.PlayerHouseScene)!.IsWalkable(Find("Indra").Position));
    }

    [Fact]
    public void Only_the_husband_is_in_the_player_house_in_the_evening()
    {
        Marry("Indra");
        SetTime("19:59");
        Assert.Equal("Area 4", Find("Indra").Scene?.ShortName);

        SetTime("20:30");

        // One comparison for both: he has come home, and she is nowhere.
        Assert.Equal((GLOBAL.PlayerHouseScene, null), (Find("Indra").Scene, Find("Suster Wulan").Scene));
    }

    [Theory]
    [InlineData("Reza", "06:30", "Rumah Player")]
    [InlineData("Reza", "07:30", "Les")] // it is a Monday
    [InlineData("Reza", "19:30", "Rumah Player")]
    [InlineData("Reza", "20:30", null)] // Dinda is in bed
    [InlineData("Azril", "06:30", "Area 1")]
    [InlineData("Azril", "19:30", null)]
    public void Dinda_lives_in_the_player_house_only_after_marriage_to_Reza(string husband, string hour, string? place)
    {
        // Marry also unlocks the husband. With Reza she lives in the house, with Azril she does
        // not; a place of null means that she is nowhere.
        Marry(husband);
        Actors.UnlockActor(Find("Dinda").Data);
        SetTime(hour);

        Assert.Equal(place, Find("Dinda").Scene?.ShortName);
    }

    [Fact]
    public void Villager_does_not_disappear_for_the_night_while_visible()
    {
        _game.StartGame();
        Marry("Reza");
        Actors.UnlockActor(Find("Dinda").Data);
        _game.GoTo("Rumah Player");
        // Keeps the date of the running game, where SetTime would go back to the first day.
        SystemLocator.GameClock.Set(Time.Parse("19:59"), Date.Now);
        SystemLocator.GameClock.Set(Time.Parse("20:00"), Date.Now);
        // Dinda's time to vanish has come, but the player is in the same room and would see it.
        Assert.Equal(GLOBAL.PlayerHouseScene, Find("Dinda").Scene);

        _game.GoTo("Area 3");
        SystemLocator.GameClock.Set(Time.Parse("20:30"), Date.Now);
        Assert.Null(Find("Dinda").Scene);
    }

    [Fact]
    public void Save_lists_the_state_of_each_villager()
    {
        Actors.UnlockActor(Find("Indra").Data);
        // Only banned, never locked by the test, yet the save below has both flags set. The texts
        // are compared literally, so names and order of the properties are part of what is
        // checked.
        Actors.Ban(Find("Dinda"));

        string saved = JsonSerializer.Serialize(Actors.Save());
        Assert.Contains(
            """{"id":1,"name":"Indra","isLock":false,"isBanned":false,"isDisableThisDay":false,"isPauseBehaviour":false}""", saved);
        Assert.Contains(
            """{"id":21,"name":"Dinda","isLock":true,"isBanned":true,"isDisableThisDay":false,"isPauseBehaviour":false}""", saved);
    }

    [Fact]
    public void Save_restores_locked_banned_and_disabled_villagers()
    {
        Actors.UnlockActor(Find("Indra").Data);
        Actors.Ban(Find("Dinda"));
        Actors.DisableForToday(Find("Sekar"));
        // Copied now, because PresentVillagers is a lazy query and would otherwise be run only
        // after the loading, comparing the result with itself.
        string[] presentVillagers = [.. PresentVillagers];
        string saved = JsonSerializer.Serialize(Actors.Save());

        GameFixture.ResetSystems();
        Actors.Load(saved);
        Assert.Equal(presentVillagers, PresentVillagers);
        // Compares the flags too, which the list of present villagers does not show one by one.
        Assert.Equal(saved, JsonSerializer.Serialize(Actors.Save()));
    }

    // Saves identify villagers by id since version 2, and before that by name. Sekar has the id 14.
    [Theory]
    [InlineData("""{ "version": 2, "actors": [{ "id": 14, "name": "Pustakawan" }, { "id": 99, "name": "Sekar" }] }""")]
    [InlineData("""{ "actors": [{ "id": 3, "name": "Sekar" }, { "name": "Pustakawan" }] }""")]
    public void Saved_villager_is_found_by_id_or_in_older_saves_by_name(string saved)
    {
        // In the first case the id 14 wins over a name that is not hers, and her name beside the
        // id 99 counts for nothing. In the second, without a version, her name wins over the id 3.
        // Everyone whom the save does not mention stays away, hence the single villager.
        Actors.Load(saved);

        Assert.Equal("Sekar", Assert.Single(PresentVillagers));
    }

    [Fact]
    public void Locked_and_banned_villagers_of_a_save_stay_away()
    {
        // One is banned but not marked as locked, the other locked but not banned: either is
        // enough.
        Actors.Load("""
            { "version": 2, "actors": [{ "id": 14, "isBanned": true }, { "id": 1, "isLock": true, "isDisableThisDay": true }] }
            """);
        Assert.Empty(PresentVillagers);
    }

    [Fact]
    public void Broken_villager_save_is_refused_and_changes_nothing()
    {
        Assert.Throws<JsonException>(() => Actors.Load("""{ "version": 2, "actors": [7] }"""));
        // Still the number of a new game: the save is refused before anything of it is applied.
        Assert.Equal(VillagersAtStart, PresentVillagers.Count());
    }

    [Fact]
    public void Speaker_info_of_the_player_character_has_her_name_and_portraits()
    {
        // Signs that look like markup must come back unchanged.
        const string name = "<b>Ayu</b> #1";
        GLOBAL.Player.SetName(name);
        SpeakerInfo expected = new(
            GLOBAL.Player, IsPlayer: true, name,
            Portrait("player", Expression.Normal), Portrait("player", Expression.Malu), Expression.Malu);
        Assert.Equal(expected, GLOBAL.Player.GetSpeakerInfo(Expression.Malu));
    }

    [Fact]
    public void Speaker_info_of_a_villager_has_his_display_name_and_portraits()
    {
        // His data is asked, not an actor in the village, so there is no actor in the result. The
        // name shown differs from the one he is found by.
        SpeakerInfo expected = new(
            Actor: null, IsPlayer: false, "Ibu",
            Portrait("mama", Expression.Normal), Portrait("mama", Expression.Marah), Expression.Marah);
        Assert.Equal(expected, Find("Mama").Data.GetDataSpeakerInfo(Expression.Marah));
    }

    [Fact]
    public void Every_character_has_a_look() =>
        Assert.All(GLOBAL.AllActors, static character => Assert.NotNull(GLOBAL.PersonPictures.Find(character.look)));

    private static Picture Portrait(string id, Expression expression) => GLOBAL.PersonPictures.Portrait(id, expression);

    /// <summary>Sets the clock to an hour of the first day.</summary>
    private static void SetTime(string hour) => SystemLocator.GameClock.Set(Time.Parse(hour), Date.DayOne);

    private static void Marry(string name)
    {
        // Changes the husband in the player's own save and loads it back, so that the rest of her
        // state stays as it was. The candidates are locked in a new game, hence the unlocking
        // afterwards.
        JsonNode marriage = JsonSerializer.SerializeToNode(SystemLocator.PlayerSystem.Save())!;
        marriage["husbandId"] = Find(name).Data.id;
        SystemLocator.PlayerSystem.Load(marriage);
        Actors.UnlockActor(Find(name).Data);
    }

    /// <summary>
    /// Throws with the name in the message, so a misspelt name is easy to tell from a failed check.
    /// </summary>
    private static IActor Find(string name) =>
        Actors.TryGetActorByName(name, out IActor? villager) ? villager : throw new KeyNotFoundException(name);

    /// <summary>
    /// Lazy: each enumeration asks the system anew. Characters without NPCData, such as the player,
    /// are left out.
    /// </summary>
    private static IEnumerable<string> Names(Func<IActor, bool> condition) =>
        from person in GLOBAL.AllActors where person is NPCData && condition(Actors.FindActor(person)!) select person.name;
}
