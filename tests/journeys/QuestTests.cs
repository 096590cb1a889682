using System.Numerics;
using actor;
using chat;
using core;
using cutscene;
using dialog;
using economy;
using engine.tests;
using environment;
using item;
using player;
using quest;
using relation;
using rules;
using time;
using EventHandler = pawn.EventHandler;

namespace journeys;

/// <summary>People ask her for things, week after week, and she does what she likes about it.</summary>
public sealed class QuestTests : IDisposable
{
    private const int FirstAnswer = 0;

    private readonly Play _play = new Play(seed: 3).BeginGame().LetEverybodyCome();

    private static QuestSystem Quests => SystemLocator.QuestSystem;

    public void Dispose() => _play.Dispose();

    [Fact]
    public void Each_Monday_two_people_write_and_she_brings_refuses_or_forgets_what_they_want()
    {
        foreach (string friend in (string[])["Indra", "Angga", "Koh Afen", "Sekar", "Pak Broto"]) Play.Villager(friend).AddRelation(5);

        Wake(new Date(8, Month.Jan, 1));
        WantedItem[] asked = ReadAll(FirstAnswer);
        Assert.Equal(2, asked.Length);
        foreach (WantedItem wish in asked) Bring(wish);
        int purse = GLOBAL.Player.GetCurrency(Currency.Money);
        _play.Tap("phone").Tap("quest").Wait(seconds: 0.5f);
        Assert.All(asked, wish => Assert.StartsWith($"{wish.Count}/{wish.Count} ", ProgressOf(wish)));
        _play.Tap("claim").Tap("claim");
        Assert.False(_play.Has("claim"));
        Assert.Equal(purse + asked.Sum(CoinsFor), GLOBAL.Player.GetCurrency(Currency.Money));
        CloseAll();

        Wake(new Date(15, Month.Jan, 1));
        Assert.Empty(ReadAll(^1)); // she has no time for anybody

        Wake(new Date(22, Month.Jan, 1));
        asked = ReadAll(FirstAnswer);
        Assert.Equal(2, asked.Length);
        for (int day = 23; day < 29; day++) Wake(new Date(day, Month.Jan, 1));
        Assert.Equal(asked, Quests.ActiveQuests); // it is not too late

        Wake(new Date(29, Month.Jan, 1));
        Assert.Empty(Quests.ActiveQuests.Intersect(asked));
        _play.Wait(seconds: 8); // this time she does not even look at her phone

        Wake(new Date(6, Month.Feb, 1));
        Assert.Equal(2, ReadAll(FirstAnswer).Length); // nobody is cross for long
        foreach (WantedItem wish in asked)
        {
            IReadOnlyList<ChatLine> lines = SystemLocator.ChatSystem.Conversations[wish.Holder!].Lines;
            Assert.Contains(lines, static line => line is { isPlayer: false, day: 29 }); // he says so
        }
    }

    [Fact]
    public void On_Sundays_he_waits_for_her_where_he_has_said_until_she_comes()
    {
        QuestData date = Ask("Indra Hangout1");
        Answer(Play.Villager("Indra"), FirstAnswer);
        Wake(new Date(13, Month.Jan, 1));
        _play.RideTo("Area 4");
        Assert.Empty(Waiting());

        SystemLocator.GameClock.Set(Time.Parse("00:10"), new Date(14, Month.Jan, 1));
        _play.RideTo("Area 1").RideTo("Area 4");
        Assert.Empty(Waiting()); // she is still up, and he is not

        Wake(new Date(14, Month.Jan, 1));
        Assert.Null(Play.Villager("Indra").Scene); // he has other plans today
        _play.RideTo("Warteg").RideTo("Area 4");
        SceneObject indra = Assert.Single(Waiting());
        SystemLocator.InventorySystem.AddItem(_play.Stage.Content.Get<ItemData>("Gembor"), ItemQuality.Biasa);
        GLOBAL.Player.Position = new Vector2(indra.Position.X - 4, indra.Position.Y);
        _play.Wait(seconds: 1).Drag("bag1", new Vector2(indra.Position.X, indra.Position.Y + 3));
        Assert.NotEmpty(_play.Hear()); // also here he says what he thinks of a present

        indra.Get<EventHandler>()!.Click();
        _play.Stand();
        Assert.StartsWith("Kamu datang.", _play.Hear());
        _play.WaitUntil(() => Quests.IsCompleted(date));
        PlayScene();
        Assert.Empty(Waiting());

        SceneObject[] Waiting() =>
            [.. _play.Stage.Persistent.Roots.Where(static body => body is { Name: "Indra", IsActive: true })];
    }

    [Fact]
    public void Who_has_fallen_asleep_where_he_waited_is_led_on_in_the_morning()
    {
        Ask("Angga Hangout1");
        Answer(Play.Villager("Angga"), FirstAnswer);
        Wake(new Date(14, Month.Jan, 1));
        QuestData news = Ask("Polisi di Alun-Alun");
        var told = (QuestInstance)Quests.ActiveQuests.Single(one => one.Data == news);
        told.ShowGuide(false);
        _play.RideTo("Area 1");
        SystemLocator.GameClock.Set(Time.Parse("01:59"), new Date(15, Month.Jan, 1));
        _play.Tap("ok").WaitUntil(() => _play.Has("phone"));
        Assert.True(told.GuideShown);
    }

    [Theory]
    [InlineData("17:00", true)]
    [InlineData("19:30", false)]
    public void He_waits_for_her_as_long_as_he_has_said_and_no_other_scene_is_theirs(string hour, bool isThere)
    {
        QuestData date = Ask("Azril Hangout2");
        Answer(Play.Villager("Azril"), FirstAnswer);
        Wake(new Date(14, Month.Jan, 1));
        _play.At(hour).RideTo("Area 4");
        Assert.Equal(isThere, _play.Stage.Persistent.Roots.Any(static body => body is { Name: "Azril", IsActive: true }));

        SystemLocator.CutsceneSystem.DirectPlay(_play.Stage.Content.Get<CutsceneGraph>("Cermin"));
        _play.WaitUntil(static () => SystemLocator.CutsceneSystem.IsPlaying);
        Assert.False(Quests.IsCompleted(date));
    }

    [Fact]
    public void Something_big_is_to_be_had_where_it_stands_as_soon_as_she_has_all_it_takes()
    {
        var house = (ScriptedQuest)Ask("Rumah Jalan Kamboja");
        GLOBAL.Player.SetCurrency(Currency.Money, house.buyHouseData!.moneyCount - 1);
        SystemLocator.StatSystem.AddStat(StatType.Beauty, 300);
        _play.At("07:00").RideTo("Area 2").TapVillager("Pak Broto").Wait(seconds: 2);
        Assert.False(_play.Has(house.questName)); // he only sells it in his office
        _play.At("15:00").RideTo("Kantor Pemerintahan").TapVillager("Pak Broto").Tap(house.questName);
        Assert.Equal("Koinmu kurang 1.", (_play.Wait(seconds: 0.1f).Stage.Canvases.Find(house.questName) as ChoiceButton)?.Text);

        GLOBAL.Player.SetCurrency(Currency.Money, house.buyHouseData.moneyCount);
        _play.RideTo("Area 2").RideTo("Kantor Pemerintahan").TapVillager("Pak Broto").Tap(house.questName);
        Assert.StartsWith($"{house.questDescription}\n", _play.Hear()); // she cannot cook yet, and hears where she learns it
        Assert.False(Quests.IsCompleted(house));

        SystemLocator.SkillSystem.AddExp(SkillType.Cooking, 100);
        _play.TapVillager("Pak Broto").Tap(house.questName).WaitUntil(() => Quests.IsCompleted(house));

        // What it costs is for the scene to say, which ends in her own house. She owes her mother two chairs.
        PlayScene();
        Assert.Equal((0, GLOBAL.PlayerHouseScene), (GLOBAL.Player.GetCurrency(Currency.Money), GLOBAL.CurrentScene));
        Assert.Equal(GLOBAL.PlayerHouseScene, GLOBAL.HomeScene);
        Assert.All(GLOBAL.HomeScene.doors, static door => Assert.False(SystemLocator.EnvironmentSystem.IsLocked(door.to))); // to her garden
    }

    [Fact]
    public void As_soon_as_she_can_pay_for_the_feast_she_marries_next_Sunday()
    {
        var wedding = (ScriptedQuest)Ask("Reza Wedding");
        GLOBAL.Player.SetCurrency(Currency.Money, wedding.moneyNeed - 1);
        Assert.False(_play.Wait(seconds: 1).Has("ok"));

        GLOBAL.AppBlackboard["Minta Putus"]!.Encounter = 1; // she has told him that she wants to stop
        GLOBAL.Player.SetCurrency(Currency.Money, wedding.moneyNeed);
        Assert.False(_play.Wait(seconds: 1).Has("ok"));

        GLOBAL.AppBlackboard["Minta Putus"]!.Encounter = 0; // and stays with him after all
        _play.Sleep();
        Assert.Null(GLOBAL.WeddingCutscene);
        _play.Tap("ok");
        Assert.Equal((wedding.name, true), (GLOBAL.WeddingCutscene?.name, Quests.IsCompleted(wedding)));
    }

    [Theory]
    [InlineData(25, "21:00", "hari Minggu.", "Hari Minggu kamu menikah!")]
    [InlineData(26, "00:30", "hari Minggu.", "Hari Minggu kamu menikah!")] // as soon as she has slept
    [InlineData(26, "21:00", "hari Minggu depan.", "Hari Minggu depan kamu menikah!")] // it is Sunday, and she need not run
    public void She_reads_on_which_Sunday_it_is_and_no_longer_what_it_takes(int day, string hour, string news, string note)
    {
        SystemLocator.GameClock.Set(Time.Parse(hour), new Date(day, Month.Feb, 1));
        Ask("Menikah");
        Ask("Reza Wedding");
        GLOBAL.Player.SetCurrency(Currency.Money, 9000);
        Assert.True(_play.See<Widget>("ok").Canvas!.Root.Says(news));

        _play.Tap("ok").Tap("phone").Tap("quest");
        Assert.True(_play.See<Widget>("close").Canvas!.Root.Says(note));
        Assert.Null(_play.Stage.Canvases.Find("Menikah"));

        GLOBAL.AppBlackboard["Minta Putus"]!.Encounter = 1; // she has told him that she wants to stop
        _play.Tap("close").Tap("quest");
        Assert.False(_play.See<Widget>("close").Canvas!.Root.Says(note));
        Assert.Null(_play.Stage.Canvases.Find("Menikah"));
    }

    [Fact]
    public void Who_has_her_last_coins_only_when_she_is_at_home_on_the_eve_sees_what_comes_before_a_wedding()
    {
        CutsceneGraph eve = LiveAtHomeUntil(25, "21:00");
        Ask("Reza Wedding");
        GLOBAL.Player.SetCurrency(Currency.Money, 9000);
        _play.Tap("ok");

        PlayScene();
        Assert.True(SystemLocator.CutsceneSystem.IsComplete(eve));
    }

    [Theory]
    [InlineData(25, "07:00")] // she can hardly wait
    [InlineData(25, "21:00")] // she has not left her house all day
    [InlineData(26, "01:00")] // she has worked until midnight
    public void Whenever_she_goes_to_bed_before_her_wedding_she_sees_the_eve_first(int day, string hour)
    {
        GLOBAL.Player.SetCurrency(Currency.Money, 9000);
        Ask("Reza Wedding");
        _play.Tap("ok");
        CutsceneGraph eve = LiveAtHomeUntil(day, hour);
        GLOBAL.App.ToNextDay();

        PlayScene();
        Assert.True(SystemLocator.CutsceneSystem.IsComplete(eve));
    }

    /// <summary>
    /// She is engaged, and has not left her street since. All else that comes by itself lies behind her, but for the eve of her wedding.
    /// </summary>
    private CutsceneGraph LiveAtHomeUntil(int day, string hour)
    {
        CutsceneGraph eve = _play.Stage.Content.Get<CutsceneGraph>("Latihan Pulang");
        foreach (CutsceneGraph scene in _play.Stage.Content.All<CutsceneGraph>())
        {
            bool isPast = scene.name == "Reza Proposal" || scene.Script is { WaitsForCall: false };
            bool isMissed = scene == eve || scene.name == "Gladi Resik";
            if (isPast && !isMissed) SystemLocator.CutsceneSystem.SetComplete(scene, new Date(1, Month.Feb, 1));
        }
        GLOBAL.AppBlackboard["Pacar"]!.Encounter = _play.Stage.Content.Get<BachelorData>("Reza").id;
        OwnHouse.MoveIn();
        _play.RideTo(GLOBAL.HomeScene);
        SystemLocator.GameClock.Set(Time.Parse(hour), new Date(day, Month.Feb, 1)); // the 25th is a Saturday
        SystemLocator.CutsceneSystem.TellsStory = true;
        return eve;
    }

    [Theory]
    [InlineData("16:58")]
    [InlineData("16:59")] // not a minute goes by between her arrival and its hour
    public void Who_comes_too_early_sees_it_begin(string arrival)
    {
        CutsceneGraph scene = _play.TellStory().Stage.Content.Get<CutsceneGraph>("Indra Conflict1"); // from five o'clock
        SystemLocator.CutsceneSystem.RegisterToPlay(scene);
        _play.RideTo("Area 1").At(arrival).RideTo("Rumah Ibu");

        PlayScene();
        Assert.True(SystemLocator.CutsceneSystem.IsComplete(scene));
    }

    [Fact]
    public void Who_follows_only_arrows_is_led_there_again_when_the_hour_has_come()
    {
        CutsceneGraph scene = _play.TellStory().Stage.Content.Get<CutsceneGraph>("Reza Jadian"); // after dark
        SystemLocator.CutsceneSystem.RegisterToPlay(scene);
        _play.At("07:00");
        Ask("Panggung Malam Ini");
        FollowArrows();
        Assert.Equal(_play.Place("Area 2"), GLOBAL.CurrentScene);

        _play.GoTo("Area 1").Wait(seconds: 10);
        FollowArrows();
        Assert.Equal(_play.Place("Area 1"), GLOBAL.CurrentScene);

        _play.At("18:59").Wait(seconds: 2);
        FollowArrows();
        PlayScene();
        Assert.True(SystemLocator.CutsceneSystem.IsComplete(scene));
    }

    /// <summary>Pak Broto finds the time a day later, after noon.</summary>
    [Theory]
    [InlineData(0, "13:00", false)] // she may come upon it by herself
    [InlineData(1, "11:00", false)]
    [InlineData(1, "12:00", true)]
    [InlineData(2, "09:00", true)]
    [InlineData(1, "12:00", true, 1)] // he asks once more today: she may have forgotten it
    public void Who_is_in_bed_when_somebody_has_time_to_tell_her_hears_it_when_she_is_up(
        int days, string hour, bool isTold, int? againIn = null)
    {
        CutsceneGraph scene = _play.TellStory().Stage.Content.Get<CutsceneGraph>("Indra Jadian");
        SystemLocator.CutsceneSystem.RegisterToPlay(scene);
        if (againIn is { } pause) SystemLocator.CutsceneSystem.Postpone(scene, pause);
        _play.Wait(seconds: 2);

        SystemLocator.GameClock.Set(Time.Parse(hour), Date.FromDayOfStory(Date.Now.GetDayOfStory() + days));
        _play.Wait(seconds: 2);
        Assert.Equal(isTold, Quests.IsActiveOrDone(_play.Stage.Content.Get<QuestData>("Bangku di Tepi Kali")));
    }

    [Fact]
    public void One_after_the_other_tells_her_of_a_scene_and_nobody_of_one_that_does_not_come()
    {
        string[] names = ["Indra Jadian", "Reza Jadian"];
        CutsceneGraph[] scenes = [.. names.Select(_play.TellStory().Stage.Content.Get<CutsceneGraph>)];
        Array.ForEach(scenes, SystemLocator.CutsceneSystem.RegisterToPlay);
        _play.Wait(seconds: 2);
        SystemLocator.GameClock.Set(Time.Parse("13:00"), Date.FromDayOfStory(Date.Now.GetDayOfStory() + 5));
        Assert.Single(Told());
        _play.At("15:00");
        Assert.Equal(2, Told().Count());

        SystemLocator.CutsceneSystem.Withdraw(scenes[0]);
        _play.At("15:01");
        Assert.Equal([scenes[1]], Told());

        IEnumerable<CutsceneGraph> Told()
        {
            _play.Wait(seconds: 2);
            return [.. from quest in Quests.ActiveQuests select quest.Data is Invitation told ? told.scene : null];
        }
    }

    [Theory]
    [InlineData("Lunasi Utang Ibu", "Bank")] // and not to the food stall, where Pak Danu is in the evening
    [InlineData("Rumah Jalan Kamboja", "Kantor Pemerintahan")]
    [InlineData("Cari Kerja Lain", "Toserba")]
    public void Her_board_leads_her_to_where_it_can_be_done(string goal, string place)
    {
        Ask(goal);
        _play.At("10:00").Tap("phone").Tap("quest").Tap("map");
        Assert.Equal(_play.Place(place), DirectionGuidePool.Goal);
    }

    [Fact]
    public void Who_wants_to_be_led_to_a_closed_door_reads_so_and_goes_on_following_her_arrow()
    {
        QuestInstance debt = Running(Ask("Lunasi Utang Ibu")), errand = Running(Ask("Jual Tangkapan"));
        errand.ShowGuide(true);
        _play.At("16:00").Tap("phone").Tap("quest").Tap("map"); // what she saves up for hangs first
        Assert.Equal((false, true), (debt.GuideShown, errand.GuideShown));
        Assert.Equal(SceneGate.SignOf(_play.Place("Bank")), _play.News);
    }

    [Fact]
    public void Only_one_way_at_a_time_is_shown_to_her_and_it_ends_where_it_leads()
    {
        QuestInstance[] ways = [.. ((string[])["Temui Mbah Karto", "Ke Bank Pelundi"]).Select(name => Running(Ask(name)))];
        _play.Tap("phone").Tap("quest").Tap("map");
        Assert.Equal([true, false], ways.Select(static way => way.GuideShown));

        ways[1].ShowGuide(true);
        Assert.Equal([false, true], ways.Select(static way => way.GuideShown));
        _play.Tap("map");
        Assert.Equal([true, false], ways.Select(static way => way.GuideShown));

        _play.Tap("map");
        Assert.DoesNotContain(ways, static way => way.GuideShown);

        _play.Tap("map").Tap("close").RideTo("Area 4");
        Assert.Equal((true, false), (Quests.IsCompleted(ways[0].Data), ways[0].GuideShown));
    }

    [Fact]
    public void The_board_counts_what_she_has_brought_of_all_that_is_wanted()
    {
        const string Saved = """{ "claim": [{ "id": 8 }], "progress": [{ "id": 1151, "data": "{\"countLeft\":2}" }] }""";
        Quests.Load(Saved);
        _play.Tap("phone").Tap("quest").Wait(seconds: 0.5f);
        Assert.StartsWith("4/6 ", ProgressOf(Quests.ActiveQuests.OfType<WantedItem>().Single()));
        Assert.StartsWith("1/1 ", ProgressOf(Quests.QuestsToClaim.Single()));

        _play.Tap("claim");
        Assert.Equal("Kamu dapat: Resep Tumis Kangkung!", _play.News);
    }

    [Fact]
    public void What_she_saves_up_for_hangs_first_on_her_board()
    {
        foreach (string name in (string[])["Kursi Pulang", "Meja Panjang"]) Ask(name);
        _play.Tap("phone").Tap("quest").Wait(seconds: 0.5f);
        Assert.Equal("Meja Panjang", _play.Stage.Canvases.Find("paper")!.Parent!.Name);
    }

    [Fact]
    public void What_she_is_sent_for_leads_her_and_no_longer_what_she_was_told_of()
    {
        QuestInstance told = Running(Ask("Kafe Tanpa Nama"));
        Assert.True(told.GuideShown);
        Assert.Equal((true, false), (Running(Ask("Belanjaan Ibu")).GuideShown, told.GuideShown));
    }

    [Fact]
    public void Called_away_on_her_first_days_she_is_led_on_with_her_errand_afterwards()
    {
        QuestInstance errand = Running(Ask("Jual Tangkapan"));
        Assert.False(IsLedAfter("Pagi Pertama"));
        Assert.True(IsLedAfter("Soang Penjaga", "Shift Pertama"));

        bool IsLedAfter(params ReadOnlySpan<string> scenes)
        {
            foreach (string name in scenes)
            {
                SystemLocator.CutsceneSystem.SetComplete(_play.Stage.Content.Get<CutsceneGraph>(name), Date.Now);
            }
            _play.Wait(seconds: 1);
            return errand.GuideShown;
        }
    }

    [Fact]
    public void To_sell_something_she_is_led_to_the_keeper_of_the_shop_where_she_is()
    {
        Ask("Jual Tangkapan");
        _play.At("10:00").RideTo("Warteg");
        Assert.Equal("so_Scene - Warteg", DirectionGuidePool.Goal?.name);

        _play.GoTo("Area 1");
        Assert.Equal("so_Scene - Toserba", DirectionGuidePool.Goal?.name);

        _play.RideTo("Area 4"); // Mbah Karto buys fish, and has told her to take them to somebody else
        Assert.Equal("so_Scene - Toserba", DirectionGuidePool.Goal?.name);
    }

    [Fact]
    public void What_a_scene_sends_her_for_leads_her_at_its_end_round_a_street_that_is_closed()
    {
        _play.At("08:30").RideTo("Area 4");
        SystemLocator.CutsceneSystem.DirectPlay(_play.Stage.Content.Get<CutsceneGraph>("Joran Mbah Karto"));
        PlayScene();

        Assert.Equal(_play.Place("Area 1"), Arrow?.Current);
    }

    [Fact]
    public void A_tap_on_a_wish_tells_her_where_it_is_sold_and_leads_her_there_and_then_to_whoever_waits()
    {
        var wish = (RequestItemQuest)Ask("Telur untuk Reza");
        Answer(Play.Villager("Reza"), FirstAnswer);
        _play.At("10:00").Tap("phone").Tap("quest").Tap("paper").Wait(seconds: 0.5f);
        string told = _play.News;
        Assert.Contains(wish.target!.Name, told);
        Assert.Contains(_play.Place("Toserba").Name, told);
        Assert.Equal(_play.Place("Toserba"), DirectionGuidePool.Goal);

        CloseAll();
        SystemLocator.InventorySystem.AddItem(wish.target, ItemQuality.Biasa, wish.count - 1);
        _play.Wait(seconds: 2);
        Assert.Equal(_play.Place("Toserba"), DirectionGuidePool.Goal); // one is still missing
        SystemLocator.InventorySystem.AddItem(wish.target, ItemQuality.Biasa);
        _play.Wait(seconds: 2);
        Assert.Equal(Play.Villager("Reza").Scene, DirectionGuidePool.Goal);

        Quests.ActiveQuests.OfType<WantedItem>().Single().TakeAll();
        _play.Hear();
        _play.WaitUntil(() => _play.Stage.Canvases.Find("notification") is not null);
        Assert.Contains(wish.target.Name, _play.News); // by the same name as on her board
    }

    [Theory]
    [InlineData("Belanjaan Ibu", "Toserba")]
    [InlineData("Rambut Baru", "Salon")]
    public void In_a_shop_she_is_led_on_to_its_counter(string quest, string shop)
    {
        Ask(quest);
        _play.At("11:00").RideTo(shop);

        Assert.NotNull(Arrow);
    }

    [Fact]
    public void What_she_has_bought_for_somebody_she_is_led_to_bring_him()
    {
        Ask("Belanjaan Ibu");
        _play.RideTo("Toserba");
        GLOBAL.Player.SetCurrency(Currency.Money, 100);
        SystemLocator.EconomySystem.Buy(_play.Stage.Content.Get<ItemData>("Tempe"), ItemQuality.Biasa);
        _play.Wait(seconds: 2);

        Assert.Equal("so_Scene - Area 2", Arrow!.Current?.name); // out of the shop
    }

    [Fact]
    public void What_she_has_had_all_along_she_is_led_to_bring_and_hands_over_with_a_word()
    {
        ItemData tempe = _play.Stage.Content.Get<ItemData>("Tempe"), soap = _play.Stage.Content.Get<ItemData>("Sabun Colek");
        for (int i = 0; i < 6; i++) // only what lies in front can be dragged to her
        {
            SystemLocator.InventorySystem.BagSlots[i].Locked = false;
            SystemLocator.InventorySystem.BagSlots[i].TryAdd(ItemDatabase.CreateItem(i < 5 ? soap : tempe, ItemQuality.Biasa)!);
        }
        var mother = (WorldNpcActor)Play.Villager("Mama");
        _play.At("10:00").RideTo(mother.Scene!);
        QuestData errand = Ask("Belanjaan Ibu");
        Assert.Equal(GLOBAL.CurrentScene, DirectionGuidePool.Goal);
        Assert.NotNull(Arrow);

        ChatConversation phone = SystemLocator.ChatSystem.Conversations[mother];
        _play.WaitUntil(() => phone.Answers is not null);
        _play.TapVillager("Mama").Tap($"Kasih {tempe.Name}").Wait(seconds: 0.5f);
        ListenToTheEnd();
        Assert.Equal((true, false), (Quests.IsCompleted(errand), SystemLocator.InventorySystem.HasInBag(tempe)));
        Assert.Null(phone.Answers); // or nothing else that she writes would ever come
    }

    [Fact]
    public void An_errand_that_she_has_put_off_does_not_lead_her_after_a_scene()
    {
        SystemLocator.InventorySystem.AddItem(_play.Stage.Content.Get<ItemData>("Tempe"), ItemQuality.Biasa);
        QuestInstance errand = Running(Ask("Belanjaan Ibu"));
        errand.ShowGuide(false);

        SystemLocator.CutsceneSystem.DirectPlay(_play.Stage.Content.Get<CutsceneGraph>("Satu Kursi")); // it gets late in it
        PlayScene();
        _play.Wait(seconds: 0.5f);
        Assert.False(errand.GuideShown);
    }

    [Fact]
    public void That_she_can_pay_for_her_wedding_she_is_told_when_the_scene_is_over()
    {
        SystemLocator.CutsceneSystem.DirectPlay(_play.Stage.Content.Get<CutsceneGraph>("Cermin"));
        _play.WaitUntil(static () => SystemLocator.CutsceneSystem.IsPlaying);
        GLOBAL.Player.SetCurrency(Currency.Money, 9000);
        QuestData wedding = Ask("Indra Wedding");

        PlayScene();
        Assert.False(Quests.IsCompleted(wedding));
        _play.Tap("ok");
        Assert.True(Quests.IsCompleted(wedding));
    }

    /// <summary>Goes where they lead her, until there is none.</summary>
    private void FollowArrows()
    {
        while (Arrow is { } arrow)
        {
            SceneData before = GLOBAL.CurrentScene;
            arrow.Go();
            _play.WaitUntil(() => GLOBAL.CurrentScene != before).Wait(seconds: 2);
        }
    }

    /// <summary>What she has promised leads to a scene. She gives the second answer to everything.</summary>
    private void PlayScene()
    {
        _play.WaitUntil(() => SystemLocator.CutsceneSystem.IsPlaying);
        while (SystemLocator.CutsceneSystem.IsPlaying)
        {
            SystemLocator.CutsceneSystem.Performance?.IsDoneForHer = true; // whatever she has to do there herself
            _play.Strike(Key.D2).Strike(Key.Enter).Wait(seconds: 0.5f);
        }
    }

    private QuestData Ask(string name)
    {
        QuestData quest = _play.Stage.Content.Get<QuestData>(name);
        quest.Start();
        return quest;
    }

    private DirectionGuideInstance? Arrow => _play.Stage.Persistent.Roots
        .SingleOrDefault(static thing => thing is { Name: "Direction guide", IsActive: true })?.Get<DirectionGuideInstance>();

    private static QuestInstance Running(QuestData quest) => (QuestInstance)Quests.ActiveQuests.Single(one => one.Data == quest);

    private static int CoinsFor(WantedItem wish) => wish.Data.reward.OfType<player.CurrencyModifier>().Sum(static reward => reward.coin);

    /// <summary>What her notice board says.</summary>
    private string ProgressOf(IQuestInstance wish) => ((Label)_play.Stage.Canvases.Find(wish.Data.name)!.Find("progress")!).Text;

    /// <summary>Sleeps at her mother's, and it is the morning of this day.</summary>
    private void Wake(Date day)
    {
        if (GLOBAL.CurrentScene != GLOBAL.HomeScene) _play.RideTo("Rumah Ibu");
        SystemLocator.GameClock.Set(Time.Parse("23:00"), day with { date = day.date - 1 });
        GLOBAL.App.ToNextDay();
        _play.Wait(seconds: 3).WaitUntil(() => _play.Has("phone"));
        Assert.Equal(day, Date.Now);
    }

    /// <summary>Reads what people want this week, and answers all of them alike.</summary>
    private WantedItem[] ReadAll(Index answer)
    {
        IQuestInstance[] before = [.. Quests.ActiveQuests];
        _play.Wait(seconds: 8);
        foreach (ChatConversation chat in SystemLocator.ChatSystem.Conversations.Values.ToArray())
        {
            if (chat.Answers is not null) Answer(chat.Actor, answer);
        }
        return [.. Quests.ActiveQuests.Except(before).Cast<WantedItem>()];
    }

    private void Answer(IActor writer, Index answer)
    {
        _play.WaitUntil(() => SystemLocator.ChatSystem.Conversations[writer].Answers is not null);
        string words = SystemLocator.ChatSystem.Conversations[writer].Answers!.Choices[answer].Text;
        _play.Tap("phone").Tap("chat").Tap(writer.Data.name).Tap(words).Wait(seconds: 3);
        CloseAll();
    }

    private void CloseAll()
    {
        while (!_play.Has("phone")) _play.Strike(Key.Escape).Wait(seconds: 0.3f);
    }

    /// <summary>Goes to where he is and hands him one piece after the other.</summary>
    private void Bring(WantedItem wish)
    {
        SystemLocator.InventorySystem.AddItem(wish.Target!, ItemQuality.Biasa, wish.Count);
        _play.At("12:30").RideTo(wish.Holder!.Scene!);
        var villager = (WorldNpcActor)wish.Holder;
        while (wish.CountLeft > 0)
        {
            GLOBAL.Player.Position = villager.Position - new Vector2(2, 0);
            _play.Wait(seconds: 1).Drag("bag1", Play.FaceOf(villager)).Wait(seconds: 0.5f);
            ListenToTheEnd();
        }
        Assert.Contains(wish, Quests.QuestsToClaim);
    }

    private void ListenToTheEnd()
    {
        while (SystemLocator.DialogSystem.Presenter.IsSpeaking) _play.Strike(Key.D1).Strike(Key.Space).Wait(seconds: 0.3f);
    }
}
