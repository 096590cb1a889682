using System.Text.Json;
using System.Text.Json.Nodes;
using core;
using dialog;
using environment;
using flows;
using item;
using pawn;
using rules.tests;
using time;
using tovarine.util;

namespace actor.tests;

public sealed class ActorSystemTests : IClassFixture<GameFixture>
{
    private readonly GameFixture _game;

    public ActorSystemTests(GameFixture game)
    {
        _game = game;
        GameFixture.ResetSystems();
    }

    private static ActorSystem Actors => SystemLocator.ActorSystem;
    private static IEnumerable<string> PresentVillagers => Names(actor => !Actors.IsLocked(actor));

    [Fact]
    public void New_game_has_thirteen_villagers_and_unlocking_another_is_reported_once()
    {
        Assert.Equal(["Indra", "Angga", "Azril", "Reza", "Tiara", "Olivia", "Pak Danu"],
            Names(Actors.IsLocked).OrderBy(name => Find(name).Data.id));
        Assert.Equal(13, PresentVillagers.Count());

        List<string> unlockedNames = [];
        void OnUnlocked(IActor villager) => unlockedNames.Add(villager.Data.name);
        Actors.ActorUnlocked += OnUnlocked;
        for (int times = 0; times < 2; times++) Actors.UnlockActor(Find("Tiara").Data);
        Actors.ActorUnlocked -= OnUnlocked;
        Assert.Equal(["Tiara"], unlockedNames);

        SystemRegistry.Load();
        Assert.DoesNotContain("Tiara", PresentVillagers);
    }

    [Fact]
    public void Banned_villager_leaves_for_good_and_disabled_one_returns_the_next_day()
    {
        IActor nina = Find("Bu Nina"), sekar = Find("Sekar"), dinda = Find("Dinda");
        SystemLocator.GameClock.Set(Time.Parse("08:00"), Date.DayOne);
        Assert.Equal([nina, sekar, dinda], FindPresent());

        Actors.Ban(nina);
        Actors.DisableForToday(sekar);
        Assert.Equal([dinda], FindPresent());
        SystemLocator.GameClock.Set(Time.Parse("11:00"), Date.DayOne);
        Assert.Equal([dinda], FindPresent());

        GameEvents.RaiseDayStarted();
        Assert.Equal([sekar, dinda], FindPresent());
        Assert.True(Actors.IsBanned(nina) && Actors.IsLocked(nina));

        IActor tiara = Find("Tiara");
        Actors.DisableForToday(tiara);
        Actors.UnlockActor(tiara.Data);
        Assert.Null(tiara.Scene);

        IActor[] FindPresent() => [.. ((IActor[])[nina, sekar, dinda]).Where(villager => villager.Scene is not null)];
    }

    [Fact]
    public void Paused_schedule_resumes_the_next_day()
    {
        var dinda = (WorldNpcActor)Find("Dinda");
        SystemLocator.GameClock.Set(Time.Parse("15:59"), Date.DayOne);
        Actors.PauseSchedule(dinda);
        SystemLocator.GameClock.Set(Time.Parse("16:00"), Date.DayOne);
        Assert.False(dinda.IsWalking);

        GameEvents.RaiseDayStarted();
        SystemLocator.GameClock.Set(Time.Parse("15:59"), Date.DayOne);
        SystemLocator.GameClock.Set(Time.Parse("16:00"), Date.DayOne);
        Assert.True(dinda.IsWalking);
    }

    [Fact]
    public void Paused_schedule_in_a_save_resumes_when_the_player_changes_the_place()
    {
        Actors.PauseSchedule(Find("Dinda"));
        JsonNode saved = JsonSerializer.SerializeToNode(Actors.Save())!;
        GameFixture.ResetSystems();
        Actors.Load(saved);

        SystemLocator.GameClock.Set(Time.Parse("15:59"), Date.DayOne);
        GameEvents.RaiseSceneChanged();
        SystemLocator.GameClock.Set(Time.Parse("16:00"), Date.DayOne);
        Assert.True(((WorldNpcActor)Find("Dinda")).IsWalking);
    }

    [Fact]
    public void Cutscene_can_borrow_a_body_for_any_person()
    {
        string[] pictureNames = ["people/player/world-61-41-11-1", "people/dinda/world", "people/bapak/world", "places/outdoor/eni-stand"];
        for (int times = 0; times < 2; times++)
        {
            Loan<ActorObject>[] bodies =
                [Actors.Borrow(GLOBAL.Player), Actors.Borrow(Find("Dinda")), Actors.Borrow("bapak"), Actors.Borrow("eni")];
            _game.Stage.Step(1 / 60f);
            Assert.Equal(pictureNames, bodies.Select(static body => PictureNameOf(body.Item!.Object)));

            foreach (Loan<ActorObject> body in bodies.Reverse().Concat(bodies)) body.Release(); // a second release is ignored
            Assert.All(bodies, static body => Assert.Null(body.Item));
        }

        static string PictureNameOf(SceneObject body) =>
            body.Children.Select(static child => child.Get<Figure>()).OfType<Figure>().SingleOrDefault()?.Limbs[0].Pictures.Single().Name
            ?? body.Components.OfType<Sprite>().First(static sprite => sprite.Picture is not null).Picture!.Name;
    }

    [Fact]
    public void Husband_does_not_stand_inside_placed_furniture()
    {
        const int wardrobe = 141;
        EnvironmentSystem places = SystemLocator.EnvironmentSystem;
        WorldGrid house = places.GetWorld(GLOBAL.PlayerHouseScene)!;
        foreach (PlaceSpot spot in _game.Content.Get<ActivityData>("Suami").nodes)
        {
            (int x, int y) = WalkMap.CellAt(spot.at);
            house.Place((HouseItem)ItemDatabase.CreateItem(wardrobe, ItemQuality.Biasa)!, new(x - 1, y));
        }
        places.Load(JsonSerializer.Serialize(places.Save()));
        Marry("Indra");

        SystemLocator.GameClock.Set(Time.Parse("20:30"), Date.DayOne);

        Assert.Equal(GLOBAL.PlayerHouseScene, Find("Indra").Scene);
        Assert.True(places.GetPathGrid(GLOBAL.PlayerHouseScene)!.IsWalkable(Find("Indra").Position));
    }

    [Fact]
    public void Only_the_husband_is_in_the_player_house_in_the_evening()
    {
        Marry("Indra");
        SystemLocator.GameClock.Set(Time.Parse("19:59"), Date.DayOne);
        Assert.Equal("so_Scene - Area 4", Find("Indra").Scene?.name);

        SystemLocator.GameClock.Set(Time.Parse("20:30"), Date.DayOne);

        Assert.Equal((GLOBAL.PlayerHouseScene, null), (Find("Indra").Scene, Find("Suster Wulan").Scene));
    }

    [Theory]
    [InlineData("Reza", "06:30", "so_Scene - Rumah Player")]
    [InlineData("Reza", "07:30", "so_Scene - Les")] // it is a Monday
    [InlineData("Reza", "19:30", "so_Scene - Rumah Player")]
    [InlineData("Reza", "20:30", null)] // Dinda is in bed
    [InlineData("Azril", "06:30", "so_Scene - Area 1")]
    [InlineData("Azril", "19:30", null)]
    public void Dinda_lives_in_the_player_house_only_after_marriage_to_Reza(string husband, string hour, string? place)
    {
        Marry(husband);
        Actors.UnlockActor(Find("Dinda").Data);
        SystemLocator.GameClock.Set(Time.Parse(hour), Date.DayOne);

        Assert.Equal(place, Find("Dinda").Scene?.name);
    }

    [Fact]
    public void Villager_does_not_disappear_for_the_night_while_visible()
    {
        _game.StartGame();
        Marry("Reza");
        Actors.UnlockActor(Find("Dinda").Data);
        _game.GoTo("Rumah Player");
        SystemLocator.GameClock.Set(Time.Parse("19:59"), Date.Now);
        SystemLocator.GameClock.Set(Time.Parse("20:00"), Date.Now);
        Assert.Equal(GLOBAL.PlayerHouseScene, Find("Dinda").Scene);

        _game.GoTo("Area 3");
        SystemLocator.GameClock.Set(Time.Parse("20:30"), Date.Now);
        Assert.Null(Find("Dinda").Scene);
    }

    [Fact]
    public void Save_restores_locked_banned_and_disabled_villagers()
    {
        Actors.UnlockActor(Find("Indra").Data);
        Actors.Ban(Find("Dinda"));
        Actors.DisableForToday(Find("Sekar"));
        string[] presentVillagers = [.. PresentVillagers];

        string saved = JsonSerializer.Serialize(Actors.Save());
        Assert.Contains(
            """{"id":1,"name":"Indra","isLock":false,"isBanned":false,"isDisableThisDay":false,"isPauseBehaviour":false}""", saved);
        Assert.Contains(
            """{"id":21,"name":"Dinda","isLock":true,"isBanned":true,"isDisableThisDay":false,"isPauseBehaviour":false}""", saved);

        SystemRegistry.Load();
        Actors.Load(saved);
        Assert.Equal(presentVillagers, PresentVillagers);
        Assert.Equal(saved, JsonSerializer.Serialize(Actors.Save()));
    }

    [Theory]
    [InlineData("""{ "version": 2, "actors": [{ "id": 14, "name": "Pustakawan" }, { "id": 99, "name": "Sekar" }] }""", "Sekar")]
    [InlineData("""{ "actors": [{ "id": 3, "name": "Sekar" }, { "name": "Pustakawan" }] }""", "Sekar")]    // the first saves had only names
    [InlineData("""{ "version": 2, "actors": [{ "id": 14, "isBanned": true }, { "id": 1, "isLock": true, "isDisableThisDay": true }] }""", "")]
    public void Older_saves_unlock_the_villagers_that_they_name(string saved, string expected)
    {
        Actors.Load(saved);

        Assert.Equal(expected, string.Join(", ", PresentVillagers));
    }

    [Fact]
    public void Broken_villager_save_is_refused_and_changes_nothing()
    {
        Assert.Throws<JsonException>(() => Actors.Load("""{ "version": 2, "actors": [7] }"""));
        Assert.Equal(13, PresentVillagers.Count());
    }

    [Fact]
    public void Speaker_info_has_the_name_and_portraits_of_the_person()
    {
        GLOBAL.Player.SetName("<b>Ayu</b> #1");

        Assert.Equal(
            new SpeakerInfo(GLOBAL.Player, true, "<b>Ayu</b> #1",
                Portrait("player", Expression.Normal), Portrait("player", Expression.Malu), Expression.Malu),
            GLOBAL.Player.GetSpeakerInfo(Expression.Malu));
        Assert.Equal(
            new SpeakerInfo(null, false, "Ibu", Portrait("mama", Expression.Normal), Portrait("mama", Expression.Marah), Expression.Marah),
            Find("Mama").Data.GetDataSpeakerInfo(Expression.Marah));
        Assert.All(GLOBAL.AllActors, person => Assert.NotNull(GLOBAL.PersonPictures.Find(person.look)));

        static Picture Portrait(string id, Expression expression) => GLOBAL.PersonPictures.Portrait(id, expression);
    }

    private static void Marry(string name)
    {
        JsonNode marriage = JsonSerializer.SerializeToNode(SystemLocator.PlayerSystem.Save())!;
        marriage["husbandId"] = Find(name).Data.id;
        SystemLocator.PlayerSystem.Load(marriage);
        Actors.UnlockActor(Find(name).Data);
    }

    private static IActor Find(string name) =>
        Actors.TryGetActorByName(name, out IActor? villager) ? villager : throw new KeyNotFoundException(name);

    private static IEnumerable<string> Names(Func<IActor, bool> condition) =>
        from person in GLOBAL.AllActors where person is NPCData && condition(Actors.FindActor(person)!) select person.name;
}
