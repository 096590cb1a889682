using System.Numerics;
using actor;
using core;
using cutscene;
using dialog;
using economy;
using item;
using player;
using quest;
using relation;
using rules;
using time;
using userInterface;

namespace journeys;

/// <summary>Dialogues with villagers, played by taps alone.</summary>
public sealed class TalkTests : IDisposable
{
    // Where the villagers are on a Sunday.
    private static readonly (string Hour, string Place, string[] People)[] s_round =
    [
        ("10:30", "Kebun Rumah Ibu", ["Mama"]),
        ("10:30", "Area 1", ["Mang Pepeng", "Dinda"]),
        ("10:30", "Warteg", ["Bu Nina"]),
        ("10:30", "Toserba", ["Koh Afen"]),
        ("13:30", "Cafe", ["Azril", "Reza", "Sekar"]),
        ("10:30", "Area 3", ["Indra"]),
        ("10:30", "Gym", ["Bang Togar"]),
        ("10:30", "Salon", ["Teh Lilis"]),
        ("10:30", "Area 4", ["Uda Yusman", "Mbah Karto"]),
        ("10:30", "Area 2", ["Angga", "Tiara", "Olivia", "Pak Danu", "Bu Retno", "Pak Broto", "Suster Wulan"]),
    ];

    private readonly Play _play = new(seed: 11);
    private readonly List<string> _heard = [];
    private DialogChoiceSet? _asked;

    public TalkTests()
    {
        _play.BeginGame().LetEverybodyCome();
        SystemLocator.GameClock.Set(Time.Parse("10:30"), new Date(7, Month.Jan, 1));
        Listen();
    }

    private static IDialogPresenter Presenter => SystemLocator.DialogSystem.Presenter;

    public void Dispose() => _play.Dispose();

    [Fact]
    public void Goose_refuses_apple_but_answers()
    {
        SystemLocator.InventorySystem.AddItem(_play.Stage.Content.Get<ItemData>("Apel"), ItemQuality.Biasa);
        SceneObject eni = _play.RideTo("Area 1").Stage.ActiveScene.Roots.Single(static mob => mob.Name == "Eni");
        _play.WalkTo(eni.Foot + new Vector2(-3, 0)).Drag("bag1", eni.Foot + new Vector2(0, 1)); // the goose walks about

        _play.WaitUntil(() => _heard.Count > 0);
        Assert.Equal(1, SystemLocator.InventorySystem.BagSlots[0].Count);
    }

    [Fact]
    public void Each_villager_greets_player_only_once()
    {
        Dictionary<string, string> greetings = [];
        foreach ((string hour, string place, string[] people) in s_round)
        {
            _play.At(hour).RideTo(place).At(hour);
            foreach (string name in people)
            {
                greetings[name] = TalkWith(name);
                Assert.NotEqual(greetings[name], TalkWith(name));
                Assert.Equal(name is "Mama" or "Tiara" or "Olivia" ? 0 : 5, Points(name));
            }
        }
        Assert.Equal(SystemLocator.ActorSystem.worldActors.Count, greetings.Count);

        _play.Save("Local_0").Restart().Load("Local_0");
        Listen();
        foreach (string name in s_round[^1].People) Assert.NotEqual(greetings[name], TalkWith(name));
        Assert.Equal(5, Points("Angga")); // points only for one dialogue a day
    }

    /// <summary>A villager known from a cutscene counts as met, but the first dialogue must still begin with a greeting.</summary>
    [Theory]
    [InlineData("Angga", "Kantor Polisi", "16:30", "Angga FirstMeet")]
    [InlineData("Tiara", "Area 2", "10:30", "Kabar Pelundi")]
    [InlineData("Olivia", "Area 2", "10:30", "Enam Koper")]
    [InlineData("Pak Danu", "Bank", "09:30", "Amplop Ceria", "Utang")]
    public void Villager_known_from_cutscene_still_greets_player_at_first(string name, string place, string hour, params string[] scenes)
    {
        foreach (string scene in scenes) SystemLocator.CutsceneSystem.SetComplete(_play.Stage.Content.Get<CutsceneGraph>(scene), Date.Now);
        SystemLocator.RelationSystem.Records[Play.Villager(name)].HasMet = true;
        SystemLocator.GameClock.Set(Time.Parse(hour), Date.Tomorrow); // a Monday
        _play.RideTo(place).At(hour);

        string greeting = TalkWith(name);
        Assert.Equal(1, GLOBAL.AppBlackboard[$"Salam {name}"]!.Encounter);
        Assert.NotEqual(greeting, TalkWith(name));
    }

    [Fact]
    public void Villagers_talk_about_feast_on_next_day_and_then_of_something_else()
    {
        SystemLocator.CutsceneSystem.SetComplete(_play.Stage.Content.Get<CutsceneGraph>("Rebut Kursi"), new Date(6, Month.Jan, 1));
        _play.RideTo("Area 2").At("10:30");
        foreach (string name in s_round[^1].People)
        {
            TalkWith(name);
            Assert.NotEqual(TalkWith(name), TalkWith(name));
        }
    }

    [Fact]
    public void Mother_mentions_visitor_every_Tuesday_but_only_once_a_day()
    {
        SystemLocator.CutsceneSystem.SetComplete(_play.Stage.Content.Get<CutsceneGraph>("Amplop Ceria"), new Date(2, Month.Jan, 1));
        _play.RideTo("Rumah Ibu").At("13:30");
        TalkWith("Mama");
        foreach (int monday in new[] { 8, 15 })
        {
            Assert.StartsWith("Hari Selasa!", TalkOnTheDayAfter(monday));
            Assert.DoesNotContain("Hari Selasa!", TalkWith("Mama"));
        }
        SystemLocator.CutsceneSystem.SetComplete(_play.Stage.Content.Get<CutsceneGraph>("Reza BigBreak"), Date.Now);
        Assert.DoesNotContain("Hari Selasa!", TalkOnTheDayAfter(22)); // the mother gives comfort first
        Assert.StartsWith("Hari Selasa!", TalkWith("Mama"));

        string TalkOnTheDayAfter(int monday)
        {
            SystemLocator.GameClock.Set(Time.Parse("21:00"), new Date(monday, Month.Jan, 1));
            _play.Sleep().At("07:00");
            return TalkWith("Mama");
        }
    }

    [Fact]
    public void Silence_until_time_limit_counts_as_answer()
    {
        _play.RideTo("Area 2").At("10:30");
        while (_asked is not { TimeLimit: > 0 }) // most questions have no time limit
        {
            if (Presenter.IsSpeaking) NextLine();
            else Greet("Tiara");
        }
        (Time asked, int heard) = (Time.Now, _heard.Count);
        _play.Wait(_asked.TimeLimit - 0.5f);
        Assert.NotNull(_asked);

        _play.Wait(seconds: 1);
        Assert.Equal(heard + 1, _heard.Count);
        ReadToEnd();
        Assert.Equal(asked, Time.Now);
        Assert.True(Play.Villager("Tiara").HasMet());
    }

    [Fact]
    public void Unaffordable_answer_shows_missing_coins_and_works_later()
    {
        const string Fine = "Ini dendanya.";
        _play.At("13:30").RideTo("Cafe");
        TalkUntilQuestion("Sekar");
        _play.Tap(Fine);
        Assert.Equal("Koinmu kurang 5.", _play.See<ChoiceButton>(Fine).Text);
        Assert.NotNull(_asked);

        _play.RideTo("Area 2").RideTo("Cafe"); // an interrupted dialogue doesn't count
        GLOBAL.Player.SetCurrency(Currency.Money, 7);
        TalkUntilQuestion("Sekar");
        _play.Tap(Fine).Wait(seconds: 0.1f);
        Assert.Equal(2, GLOBAL.Player.GetCurrency(Currency.Money));
        Assert.StartsWith("<i>Belum pernah ada yang bayar.", _heard[^1]); // italics: Sekar whispers
    }

    [Fact]
    public void Notification_waits_while_received_item_is_shown()
    {
        GLOBAL.AppBlackboard["Rumah"]!.Encounter = 1; // Bu Nina gives rice for the new house
        _play.RideTo("Warteg");
        while (!UISystem.HasOpenPopUp)
        {
            if (Presenter.IsSpeaking) NextLine();
            else Greet("Bu Nina");
        }
        SystemLocator.UISystem.Notify("Eh!", icon: null);
        _play.Wait(seconds: 2);
        Assert.Empty(SystemLocator.UISystem.News);

        _play.Tap("ok").Wait(seconds: 0.5f);
        ReadToEnd();
        _play.Wait(seconds: 1);
        Assert.Single(SystemLocator.UISystem.News);
    }

    [Fact]
    public void Gift_is_accepted_once_if_wanted_and_otherwise_kept()
    {
        WorldNpcActor nina = Play.Villager("Bu Nina");
        ItemData wanted = SystemLocator.RelationSystem.Records[nina].ItemNeeds.At(1).itemData!;
        SystemLocator.InventorySystem.AddItem(wanted, ItemQuality.Biasa, 2);
        SystemLocator.InventorySystem.AddItem(_play.Stage.Content.Get<ItemData>("Gembor"), ItemQuality.Biasa);
        _play.RideTo("Warteg");

        foreach ((string thing, string left, int points) in new[] { ("bag2", "2 1", 0), ("bag1", "1 1", 25), ("bag1", "1 1", 25) })
        {
            _play.Drag(thing, Play.FaceOf(nina)).See<Widget>("talk");
            ReadToEnd();
            _play.Wait(seconds: 0.5f);
            Assert.Equal((left, points),
                (string.Join(' ', SystemLocator.InventorySystem.BagSlots.Take(2).Select(slot => slot.Count)), Points("Bu Nina")));
        }
    }

    [Theory]
    [InlineData("bag1", "0 1 1")] // Bu Nina wishes for it
    [InlineData("bag2", "1 0 1")] // wanted for a quest
    [InlineData("bag3", "1 1 1")] // not wanted
    public void Item_selected_by_tap_is_given_to_villager_by_second_tap_if_wanted(string thing, string left)
    {
        QuestData feast = _play.RideTo("Warteg").Stage.Content.Get<QuestData>("Hidangan Sedekah");
        SystemLocator.QuestSystem.Load($$"""{ "progress": [{ "id": {{feast.id}} }] }""");
        GameEvents.RaiseGameplayStarted();
        TalkWith("Bu Nina");
        WorldNpcActor nina = Play.Villager("Bu Nina");
        ItemData wish = SystemLocator.RelationSystem.Records[nina].ItemNeeds.At(1).itemData!;
        foreach (ItemData one in (ItemData[])[wish, Thing("Gorengan"), Thing("Apel")])
        {
            SystemLocator.InventorySystem.AddItem(one, ItemQuality.Biasa);
        }
        GLOBAL.Player.Energy = 40;
        GLOBAL.Player.Position = nina.Position + new Vector2(0.3f, 0.3f);
        _play.Wait(seconds: 1).Tap(thing).TapWorld(Play.FaceOf(nina)).WaitUntil(static () => Presenter.IsSpeaking);
        Assert.Equal((left, 40),
            (string.Join(' ', SystemLocator.InventorySystem.BagSlots.Take(3).Select(slot => slot.Count)), GLOBAL.Player.Energy));

        ItemData Thing(string name) => _play.Stage.Content.Get<ItemData>(name);
    }

    [Theory]
    [InlineData(null, 8, true)]   // a slow hand
    [InlineData(null, 11, false)]
    [InlineData(0.3f, 1, true)]   // a double click
    [InlineData(2f, 1, false)]    // put back by a second tap
    public void Item_is_given_by_tap_only_while_ring_and_text_show_that_it_is_selected(float? again, float pause, bool isSelected)
    {
        WorldNpcActor nina = Play.Villager("Bu Nina");
        ItemData wish = SystemLocator.RelationSystem.Records[nina].ItemNeeds.At(1).itemData!;
        SystemLocator.InventorySystem.AddItem(wish, ItemQuality.Biasa);
        _play.RideTo("Warteg").Wait(seconds: 1).Tap("bag1");
        if (again is { } seconds)
        {
            _play.Wait(seconds).Stage.Input.Press();
            _play.Wait(seconds: 0.1f).Stage.Input.Release();
        }
        _play.Wait(pause);
        Element text = GLOBAL.Player.SceneObject!.Children.Single(static child => child.Name == "News").Get<FloatingSpawner>()!.Children[0];
        Assert.Equal((isSelected, isSelected), (_play.See<ItemSlotView>("bag1").IsChosen, text.Opacity > 0));

        _play.TapWorld(Play.FaceOf(nina)).WaitUntil(static () => Presenter.IsSpeaking);
        Assert.Equal(isSelected ? 0 : 1, SystemLocator.InventorySystem.BagSlots[0].Count);
    }

    // The player character falls asleep at 2:00, and the stall has closed by 23:30.
    [Theory]
    [InlineData("Mama", "Rumah Ibu", "01:50", "02:00")]
    [InlineData("Bu Nina", "Warteg", "20:30", "23:30")]
    public void Dialogue_interrupted_by_late_hour_starts_again_next_time(string name, string place, string talk, string end)
    {
        _play.At("19:00").RideTo(place).At(talk);
        Greet(name);
        _play.See<Widget>("talk");
        string greeting = _heard[0];
        _play.At(end).Tap("ok").Wait(seconds: 4);
        Assert.True(_play.Has("phone") && !Presenter.IsSpeaking && SystemLocator.GameClock.IsRunning);

        _play.At("12:00").RideTo(Play.Villager(name).Scene!);
        Assert.Equal(greeting, TalkWith(name));
    }

    [Fact]
    public void Dialogue_ends_in_main_menu_and_starts_again_in_next_game()
    {
        _play.RideTo("Warteg");
        TalkUntilQuestion("Bu Nina");
        string greeting = _heard[0];
        _play.WaitUntil(GLOBAL.App.ToMainMenu).BeginGame("Sari");
        Assert.False(Presenter.IsSpeaking);

        _play.GoTo("Area 1").GoTo("Warteg");
        Assert.Equal(greeting, TalkWith("Bu Nina"));
    }

    [Fact]
    public void Close_button_above_six_answers_is_fully_visible()
    {
        var asked = new DialogChoiceSet { CanBeLeft = true };
        for (int i = 0; i < 6; i++) asked.AddChoice($"{i}");
        Presenter.ShowChoices(Play.Villager("Koh Afen").GetSpeakerInfo(), asked);
        _play.Wait(seconds: 1);

        Assert.True(Vector2.Transform(default, _play.Stage.Canvases.Find("leave")!.ToWindow).Y >= 0);
    }

    [Theory]
    [InlineData("Escape")]
    [InlineData("a tap beside it")]
    [InlineData("a slow tap beside it")]
    [InlineData("walking away")]
    [InlineData("the cross")]
    public void Opening_choice_of_dialogue_can_be_left_by_key_tap_or_walking_away(string way)
    {
        WorldNpcActor afen = Play.Villager("Koh Afen");
        _play.At("10:30").RideTo("Toserba").TapVillager("Koh Afen").Wait(seconds: 0.5f);
        Assert.Equal(GLOBAL.LocalizeData.ngobrol, _asked?.Choices[0].Text);
        Element words = _play.Stage.Canvases.Find("speech")!;
        _play.TapWorld(_play.Stage.World.View.ToWorld(Vector2.Transform(words.Size / 2, words.ToWindow))).Wait(seconds: 2);
        Assert.True(Presenter.IsSpeaking); // a tap on the text doesn't close it

        if (way == "Escape") _play.Strike(Key.Escape);
        else if (way == "the cross") _play.Tap("leave");
        else if (way == "walking away") _play.Strike(Key.A);
        else
        {
            _play.Stage.Input.MovePointer(_play.Stage.World.View.ToPixels(_play.Stage.World.View.Area.Corner + Vector2.One));
            _play.Stage.Input.Press();
            _play.Wait(seconds: way == "a tap beside it" ? 0.1f : 0.7f).Stage.Input.Release();
        }
        _play.Wait(seconds: 0.5f);

        Assert.Equal((false, true), (Presenter.IsSpeaking, _play.Has("phone")));
        Assert.NotEmpty(TalkWith("Koh Afen"));
        Assert.Equal("so_Scene - Toserba", afen.Scene!.name);
    }

    [Fact]
    public void Key_press_that_closes_dialogue_does_not_start_next_one()
    {
        _play.At("10:30").RideTo("Warteg").TapVillager("Bu Nina").Tap(GLOBAL.LocalizeData.ngobrol);
        int talks = 0;
        SystemLocator.ActorSystem.TalkStarted += _ => talks++;
        while (Presenter.IsSpeaking) _play.Strike(Key.D1, Key.E);
        for (int strikes = 0; strikes < 5; strikes++) _play.Wait(seconds: 0.2f).Strike(Key.E);
        Assert.Equal((0, false), (talks, Presenter.IsSpeaking));

        _play.Wait(seconds: 0.6f).Strike(Key.E).Wait(seconds: 0.5f);
        Assert.Equal(1, talks);
    }

    [Fact]
    public void Tapping_second_villager_on_the_way_cancels_talk_with_first()
    {
        List<string> talks = [];
        SystemLocator.ActorSystem.TalkStarted += villager => talks.Add(villager.Name);
        _play.RideTo("Area 2").At("10:30").TapVillager("Tiara");
        ReadToEnd();
        _play.TapWorld(Play.FaceOf(Play.Villager("Olivia"))).TapWorld(Play.FaceOf(Play.Villager("Angga"))).Stand();
        ReadToEnd();
        _play.Wait(seconds: 3);

        Assert.Equal(["Tiara", "Angga"], talks);
    }

    [Fact]
    public void Villager_whose_hour_has_come_leaves_after_dialogue_and_cannot_be_held_up()
    {
        WorldNpcActor pepeng = Play.Villager("Mang Pepeng");
        _play.RideTo("Area 1");
        TalkWith("Mang Pepeng");
        _play.Before(pepeng, place: 2);
        Time now = Time.Now;
        TalkWith("Mang Pepeng");
        Assert.Equal(now, Time.Now);
        _play.Wait(seconds: 2);
        Assert.True(pepeng.IsWalking);

        _heard.Clear();
        _play.TapVillager("Mang Pepeng").Wait(seconds: 20);
        Assert.Equal(("so_Scene - Warteg", 0), (pepeng.Scene!.name, _heard.Count));
        _play.GoTo("Warteg");
        TalkWith("Mang Pepeng");
    }

    private static int Points(string name) => SystemLocator.RelationSystem.Records[Play.Villager(name)].Relation;

    private void Listen()
    {
        Presenter.PageShown += _heard.Add;
        Presenter.ChoicesShown += (_, choices) => _asked = choices;
        Presenter.Closed += () => _asked = null;
    }

    /// <summary>Talks with a villager to the end, with random answers. Returns the villager's first line.</summary>
    private string TalkWith(string name)
    {
        _heard.Clear();
        Greet(name);
        _play.See<Widget>("talk");
        ReadToEnd();
        return _heard[0];
    }

    /// <summary>Starts a dialogue. Shopkeepers first let the player choose between talking and shopping.</summary>
    private void Greet(string name)
    {
        _play.TapVillager(name);
        if (_asked?.Choices[0].Text == GLOBAL.LocalizeData.ngobrol) _play.Tap(GLOBAL.LocalizeData.ngobrol);
    }

    private void TalkUntilQuestion(string name)
    {
        Greet(name);
        while (_asked is null) _play.Tap("talk");
    }

    private void ReadToEnd()
    {
        while (Presenter.IsSpeaking) NextLine();
    }

    private void NextLine() => _play.Tap(_asked is { } asked ? _play.Stage.Random.Pick(asked.Choices).Text : "talk");
}
