/*
 * Drives a running game through a player's actions and checks how quests start, progress, guide
 * and end. A typical test starts a quest from the game's content, answers the chat question if
 * there is one, sets the clock, travels, and then reads the result from the quest system, the
 * guide or the screen. The game state sits in the static SystemLocator and GLOBAL, so tests change
 * money, items or completed cutscenes there directly and use the Play driver for taps, travel and
 * waiting. Effects appear only as game time passes, which is why waits stand between an action and
 * its assertion. The private helpers at the end carry the repeated sequences.
 */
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

/// <summary>Quests, from the first message to the reward, and the guides that lead to their places.</summary>
public sealed class QuestTests : IDisposable
{
    /// <summary>
    /// An int constant converts implicitly to Index, so it can be passed to Answer and AnswerAll in
    /// the same place as ^1, the last choice.
    /// </summary>
    private const int FirstAnswer = 0;

    /// <summary>
    /// xUnit creates a new instance of this class for each test case, so each one begins its own
    /// game here, with the same seed, and ends it in Dispose.
    /// </summary>
    private readonly Play _play = new Play(seed: 3).BeginGame().LetEverybodyCome();

    private static QuestSystem Quests => SystemLocator.QuestSystem;

    public void Dispose() => _play.Dispose();

    /// <summary>
    /// The dates are a week apart because requests arrive on Mondays: 8, 15, 22 and 29 January. 6
    /// February is the next one, as 25 February is a Saturday and 19 days earlier is a Monday.
    /// </summary>
    [Fact]
    public void Two_requests_come_on_Monday_and_can_be_fulfilled_refused_or_missed()
    {
        foreach (string friend in (string[])["Indra", "Angga", "Koh Afen", "Sekar", "Pak Broto"]) Play.Villager(friend).AddRelation(5);

        SleepUntil(new Date(8, Month.Jan, 1));
        ItemQuestInstance[] asked = AnswerAll(FirstAnswer);
        Assert.Equal(2, asked.Length);
        foreach (ItemQuestInstance wish in asked) HandOver(wish);
        // Read after the items are handed over and before the rewards are claimed, so that the
        // difference below consists of the claimed coins alone.
        int purse = GLOBAL.Player.GetCurrency(Currency.Money);
        _play.Tap("phone").Tap("quest").Wait(seconds: 0.5f);
        Assert.All(asked, wish => Assert.StartsWith($"{wish.Count}/{wish.Count} ", ProgressOf(wish)));
        // One tap for each of the two finished quests. The missing button afterwards shows that
        // nothing is left to claim.
        _play.Tap("claim").Tap("claim");
        Assert.False(_play.Has("claim"));
        Assert.Equal(purse + asked.Sum(CoinsFor), GLOBAL.Player.GetCurrency(Currency.Money));
        CloseAll();

        SleepUntil(new Date(15, Month.Jan, 1));
        Assert.Empty(AnswerAll(^1)); // all are refused

        SleepUntil(new Date(22, Month.Jan, 1));
        asked = AnswerAll(FirstAnswer);
        Assert.Equal(2, asked.Length);
        // Sleeps night by night instead of jumping, because SleepUntil skips the days in between.
        // The loop ends on the morning of the 28th, six days after the requests were accepted.
        for (int day = 23; day < 29; day++) SleepUntil(new Date(day, Month.Jan, 1));
        Assert.Equal(asked, Quests.ActiveQuests); // still within the deadline

        SleepUntil(new Date(29, Month.Jan, 1));
        // Looks only for the old requests, since other quests may be active by now.
        Assert.Empty(Quests.ActiveQuests.Intersect(asked));
        _play.Wait(seconds: 8); // the new messages stay unread

        SleepUntil(new Date(6, Month.Feb, 1));
        // AnswerAll counts only quests that were not active before, so the two found here are new
        // ones.
        Assert.Equal(2, AnswerAll(FirstAnswer).Length); // new requests come all the same
        foreach (ItemQuestInstance wish in asked)
        {
            IReadOnlyList<ChatLine> lines = SystemLocator.ChatSystem.Conversations[wish.Holder!].Lines;
            Assert.Contains(lines, static line => line is { isPlayer: false, day: 29 }); // message about the missed deadline
        }
    }

    [Fact]
    public void Date_waits_at_agreed_place_on_Sunday_until_player_comes()
    {
        QuestData date = StartQuest("Indra Hangout1");
        Answer(Play.Villager("Indra"), FirstAnswer);
        SleepUntil(new Date(13, Month.Jan, 1));
        _play.RideTo("Area 4");
        Assert.Empty(Waiting());

        // Sets the clock without sleeping, so the night of Saturday simply goes on past midnight.
        // Leaving Area 4 and coming back makes sure that his absence is not just left over from
        // the arrival on Saturday.
        SystemLocator.GameClock.Set(Time.Parse("00:10"), new Date(14, Month.Jan, 1));
        _play.RideTo("Area 1").RideTo("Area 4");
        Assert.Empty(Waiting()); // Sunday has begun, but too early

        SleepUntil(new Date(14, Month.Jan, 1));
        Assert.Null(Play.Villager("Indra").Scene); // the date replaces the usual schedule
        _play.RideTo("Warteg").RideTo("Area 4");
        // The villager has no scene of his own now, so the waiting body is looked up by name among
        // the objects on the stage. Assert.Single also fails if there are two of him.
        SceneObject indra = Assert.Single(Waiting());
        SystemLocator.InventorySystem.AddItem(_play.Stage.Content.Get<ItemData>("Gembor"), ItemQuality.Biasa);
        // The gift is dragged from the first bag slot to a point 3 units from his position in Y,
        // with the player 4 units beside him.
        GLOBAL.Player.Position = new Vector2(indra.Position.X - 4, indra.Position.Y);
        _play.Wait(seconds: 1).Drag("bag1", new Vector2(indra.Position.X, indra.Position.Y + 3));
        Assert.NotEmpty(_play.Hear()); // Indra comments on gifts there, too

        indra.Get<EventHandler>()!.Click();
        _play.Stand();
        Assert.StartsWith("Kamu datang.", _play.Hear());
        // The quest is completed by the talk, before the cutscene has been played. Only after the
        // cutscene is the waiting body gone.
        _play.WaitUntil(() => Quests.IsCompleted(date));
        PlayScene();
        Assert.Empty(Waiting());

        // Searches the stage anew on each call, so the assertions before and after a step see the
        // current state.
        SceneObject[] Waiting() =>
            [.. _play.Stage.Persistent.Roots.Where(static body => body is { Name: "Indra", IsActive: true })];
    }

    [Fact]
    public void Guide_returns_in_the_morning_after_player_fell_asleep_at_place_of_date()
    {
        StartQuest("Angga Hangout1");
        Answer(Play.Villager("Angga"), FirstAnswer);
        SleepUntil(new Date(14, Month.Jan, 1));
        QuestData news = StartQuest("Polisi di Alun-Alun");
        var told = (QuestInstance)Quests.ActiveQuests.Single(one => one.Data == news);
        // Hides the guide first. Otherwise the final assertion would also hold if the morning had
        // changed nothing.
        told.ShowGuide(false);
        _play.RideTo("Area 1");
        // Puts the clock at 01:59 in the night after the Sunday, while the player is still out, so
        // that falling asleep is only moments away. The phone button shows that the new day can be
        // played.
        SystemLocator.GameClock.Set(Time.Parse("01:59"), new Date(15, Month.Jan, 1));
        _play.Tap("ok").WaitUntil(() => _play.Has("phone"));
        Assert.True(told.GuideShown);
    }

    [Theory]
    [InlineData("17:00", true)]
    [InlineData("19:30", false)]
    public void Date_waits_only_until_agreed_hour_and_other_cutscenes_do_not_complete_it(string hour, bool isThere)
    {
        QuestData date = StartQuest("Azril Hangout2");
        Answer(Play.Villager("Azril"), FirstAnswer);
        SleepUntil(new Date(14, Month.Jan, 1));
        _play.At(hour).RideTo("Area 4");
        Assert.Equal(isThere, _play.Stage.Persistent.Roots.Any(static body => body is { Name: "Azril", IsActive: true }));

        // Plays a cutscene that does not belong to the date. The quest must stay open while it
        // runs, whether or not the villager was there.
        SystemLocator.CutsceneSystem.DirectPlay(_play.Stage.Content.Get<CutsceneGraph>("Cermin"));
        _play.WaitUntil(static () => SystemLocator.CutsceneSystem.IsPlaying);
        Assert.False(Quests.IsCompleted(date));
    }

    [Fact]
    public void House_can_be_bought_only_in_office_and_with_all_requirements_met()
    {
        var house = (ScriptedQuest)StartQuest("Rumah Jalan Kamboja");
        // One coin less than the price, which is the 1 in the refusal below. Beauty is raised at
        // once, so that money and then cooking are the only obstacles left to test.
        GLOBAL.Player.SetCurrency(Currency.Money, house.buyHouseData!.moneyCount - 1);
        SystemLocator.StatSystem.AddStat(StatType.Beauty, 300);
        _play.At("07:00").RideTo("Area 2").TapVillager("Pak Broto").Wait(seconds: 2);
        Assert.False(_play.Has(house.questName)); // for sale only in the office
        _play.At("15:00").RideTo("Kantor Pemerintahan").TapVillager("Pak Broto").Tap(house.questName);
        Assert.Equal("Koinmu kurang 1.", (_play.Wait(seconds: 0.1f).Stage.Canvases.Find(house.questName) as ChoiceButton)?.Text);

        GLOBAL.Player.SetCurrency(Currency.Money, house.buyHouseData.moneyCount);
        // The exact price is in the purse now, so the answer can no longer be about money and must
        // be about the next missing requirement.
        _play.RideTo("Area 2").RideTo("Kantor Pemerintahan").TapVillager("Pak Broto").Tap(house.questName);
        // The cooking skill is still missing, and Pak Broto says where to learn it.
        Assert.StartsWith($"{house.questDescription}\n", _play.Hear());
        Assert.False(Quests.IsCompleted(house));

        SystemLocator.SkillSystem.AddExp(SkillType.Cooking, 100);
        _play.TapVillager("Pak Broto").Tap(house.questName).WaitUntil(() => Quests.IsCompleted(house));

        // The cutscene takes the money, and ends in the player's own house.
        PlayScene();
        // The purse held exactly the price, so zero proves that it was taken in full.
        Assert.Equal((0, GLOBAL.PlayerHouseScene), (GLOBAL.Player.GetCurrency(Currency.Money), GLOBAL.CurrentScene));
        Assert.Equal(GLOBAL.PlayerHouseScene, GLOBAL.HomeScene);
        Assert.All(GLOBAL.HomeScene.doors, static door => Assert.False(SystemLocator.EnvironmentSystem.IsLocked(door.to))); // to the garden
    }

    [Fact]
    public void Wedding_is_set_for_next_Sunday_once_player_can_pay_for_it()
    {
        var wedding = (ScriptedQuest)StartQuest("Reza Wedding");
        GLOBAL.Player.SetCurrency(Currency.Money, wedding.moneyNeed - 1);
        Assert.False(_play.Wait(seconds: 1).Has("ok"));

        // Enough money alone must not set the wedding: the message has to stay away while this
        // value is 1, and may come once it is back to 0.
        GLOBAL.AppBlackboard["Minta Putus"]!.Encounter = 1; // the player has asked to break up
        GLOBAL.Player.SetCurrency(Currency.Money, wedding.moneyNeed);
        Assert.False(_play.Wait(seconds: 1).Has("ok"));

        GLOBAL.AppBlackboard["Minta Putus"]!.Encounter = 0; // the player has decided to stay
        _play.Sleep();
        // The message by itself changes nothing. The wedding cutscene is set, and the quest
        // completed, only when the player taps ok.
        Assert.Null(GLOBAL.WeddingCutscene);
        _play.Tap("ok");
        Assert.Equal((wedding.name, true), (GLOBAL.WeddingCutscene?.name, Quests.IsCompleted(wedding)));
    }

    [Theory]
    [InlineData(25, "21:00", "hari Minggu.", "Hari Minggu kamu menikah!")]
    [InlineData(26, "00:30", "hari Minggu.", "Hari Minggu kamu menikah!")] // after midnight, but before sleeping
    [InlineData(26, "21:00", "hari Minggu depan.", "Hari Minggu depan kamu menikah!")] // too late for this Sunday
    public void Wedding_messages_name_the_right_Sunday_and_replace_quest_on_board(int day, string hour, string news, string note)
    {
        // The clock is set before the quests start and the money arrives, because the message
        // names the Sunday as seen from the moment it appears.
        SystemLocator.GameClock.Set(Time.Parse(hour), new Date(day, Month.Feb, 1));
        StartQuest("Menikah");
        StartQuest("Reza Wedding");
        GLOBAL.Player.SetCurrency(Currency.Money, 9000);
        Assert.True(_play.See<Widget>("ok").Canvas!.Root.Says(news));

        _play.Tap("ok").Tap("phone").Tap("quest");
        Assert.True(_play.See<Widget>("close").Canvas!.Root.Says(note));
        Assert.Null(_play.Stage.Canvases.Find("Menikah"));

        GLOBAL.AppBlackboard["Minta Putus"]!.Encounter = 1; // the player has asked to break up
        // Closes the note and opens the board again, so that it is built from the changed state.
        // The wedding note is gone, but the quest it replaced does not come back.
        _play.Tap("close").Tap("quest");
        Assert.False(_play.See<Widget>("close").Canvas!.Root.Says(note));
        Assert.Null(_play.Stage.Canvases.Find("Menikah"));
    }

    [Fact]
    public void Eve_cutscene_plays_even_if_wedding_is_paid_at_home_on_the_eve()
    {
        // The player is already at home on the eve when the wedding is paid, so neither an arrival
        // nor going to bed can start the cutscene. Confirming the message has to be enough.
        CutsceneGraph eve = LiveAtHomeUntil(25, "21:00");
        StartQuest("Reza Wedding");
        GLOBAL.Player.SetCurrency(Currency.Money, 9000);
        _play.Tap("ok");

        PlayScene();
        Assert.True(SystemLocator.CutsceneSystem.IsComplete(eve));
    }

    [Theory]
    [InlineData(25, "07:00")] // already in the morning
    [InlineData(25, "21:00")] // after a day at home
    [InlineData(26, "01:00")] // after midnight
    public void Going_to_bed_before_wedding_plays_eve_cutscene_first(int day, string hour)
    {
        GLOBAL.Player.SetCurrency(Currency.Money, 9000);
        StartQuest("Reza Wedding");
        _play.Tap("ok");
        // The wedding is paid before this setup moves the clock to the eve, the reverse of the
        // order in the test above. Here the cutscene must come between going to bed and the next
        // day.
        CutsceneGraph eve = LiveAtHomeUntil(day, hour);
        GLOBAL.App.ToNextDay();

        PlayScene();
        Assert.True(SystemLocator.CutsceneSystem.IsComplete(eve));
    }

    /// <summary>
    /// Sets up an engaged player character at home. All automatic cutscenes are complete, except for those of the last days
    /// before the wedding. Returns the one that plays on the eve.
    /// </summary>
    private CutsceneGraph LiveAtHomeUntil(int day, string hour)
    {
        CutsceneGraph eve = _play.Stage.Content.Get<CutsceneGraph>("Latihan Pulang");
        foreach (CutsceneGraph scene in _play.Stage.Content.All<CutsceneGraph>())
        {
            // A cutscene without a script fails the pattern and is not marked, nor is one that
            // waits for a call. The proposal is named explicitly, so it is marked whatever its
            // script says.
            bool isPast = scene.name == "Reza Proposal" || scene.Script is { WaitsForCall: false };
            // Takes precedence over isPast: the eve cutscene and the one named here stay open even
            // if they start by themselves.
            bool isMissed = scene == eve || scene.name == "Gladi Resik";
            if (isPast && !isMissed) SystemLocator.CutsceneSystem.SetComplete(scene, new Date(1, Month.Feb, 1));
        }
        GLOBAL.AppBlackboard["Pacar"]!.Encounter = _play.Stage.Content.Get<BachelorData>("Reza").id;
        OwnHouse.MoveIn();
        // Must follow MoveIn, because HomeScene is read at this moment and decides where the ride
        // ends.
        _play.RideTo(GLOBAL.HomeScene);
        SystemLocator.GameClock.Set(Time.Parse(hour), new Date(day, Month.Feb, 1)); // the 25th is a Saturday
        // Switched on last, when past cutscenes are marked and the clock is right. Earlier, one of
        // them could start in the middle of the setup.
        SystemLocator.CutsceneSystem.IsStoryEnabled = true;
        return eve;
    }

    [Theory]
    [InlineData("16:58")]
    [InlineData("16:59")] // starts less than a minute later
    public void Cutscene_starts_for_player_who_arrives_too_early(string arrival)
    {
        CutsceneGraph scene = _play.TellStory().Stage.Content.Get<CutsceneGraph>("Indra Conflict1"); // starts at 17:00
        SystemLocator.CutsceneSystem.RegisterToPlay(scene);
        // The time is set while the player is elsewhere, so the arrival itself happens before
        // 17:00. The cutscene then has to start without the player entering the place again.
        _play.RideTo("Area 1").At(arrival).RideTo("Rumah Ibu");

        PlayScene();
        Assert.True(SystemLocator.CutsceneSystem.IsComplete(scene));
    }

    [Fact]
    public void Guide_leads_to_cutscene_again_when_its_hour_has_come()
    {
        CutsceneGraph scene = _play.TellStory().Stage.Content.Get<CutsceneGraph>("Reza Jadian"); // starts after dark
        SystemLocator.CutsceneSystem.RegisterToPlay(scene);
        _play.At("07:00");
        StartQuest("Panggung Malam Ini");
        FollowArrows();
        Assert.Equal(_play.Place("Area 2"), GLOBAL.CurrentScene);

        _play.GoTo("Area 1").Wait(seconds: 10);
        // FollowArrows returns at once if no arrow is shown, so still being in Area 1 proves that
        // the guide is off during the day.
        FollowArrows();
        Assert.Equal(_play.Place("Area 1"), GLOBAL.CurrentScene);

        _play.At("18:59").Wait(seconds: 2);
        FollowArrows();
        PlayScene();
        Assert.True(SystemLocator.CutsceneSystem.IsComplete(scene));
    }

    /// <summary>Pak Broto invites the player to a cutscene one day after it has become available, from noon on.</summary>
    [Theory]
    [InlineData(0, "13:00", false)] // the player may find it alone
    [InlineData(1, "11:00", false)]
    [InlineData(1, "12:00", true)]
    [InlineData(2, "09:00", true)]
    [InlineData(1, "12:00", true, 1)] // postponed until today: a reminder
    public void Invitation_comes_a_day_later_at_noon_or_as_soon_as_player_is_up(
        int days, string hour, bool isTold, int? againIn = null)
    {
        CutsceneGraph scene = _play.TellStory().Stage.Content.Get<CutsceneGraph>("Indra Jadian");
        SystemLocator.CutsceneSystem.RegisterToPlay(scene);
        // Only the last case postpones. With a pause of 1 and the clock moved on by 1 day, the
        // cutscene is due again on the very day of the check.
        if (againIn is { } pause) SystemLocator.CutsceneSystem.Postpone(scene, pause);
        _play.Wait(seconds: 2);

        // Counts from the day of registration. With 1 day the result changes between 11:00 and
        // 12:00, while with 2 days noon of the first day has already passed, so 09:00 is late
        // enough.
        SystemLocator.GameClock.Set(Time.Parse(hour), Date.FromDayOfStory(Date.Now.GetDayOfStory() + days));
        _play.Wait(seconds: 2);
        Assert.Equal(isTold, Quests.IsActiveOrDone(_play.Stage.Content.Get<QuestData>("Bangku di Tepi Kali")));
    }

    [Fact]
    public void Invitations_come_one_at_a_time_and_end_when_cutscene_is_withdrawn()
    {
        string[] names = ["Indra Jadian", "Reza Jadian"];
        // TellStory runs only once, because the object a method group belongs to is evaluated when
        // the delegate is created, not for each name.
        CutsceneGraph[] scenes = [.. names.Select(_play.TellStory().Stage.Content.Get<CutsceneGraph>)];
        Array.ForEach(scenes, SystemLocator.CutsceneSystem.RegisterToPlay);
        _play.Wait(seconds: 2);
        // After five days both invitations are overdue, so only the rule of one at a time can hold
        // back the second at 13:00.
        SystemLocator.GameClock.Set(Time.Parse("13:00"), Date.FromDayOfStory(Date.Now.GetDayOfStory() + 5));
        Assert.Single(Told());
        _play.At("15:00");
        Assert.Equal(2, Told().Count());

        SystemLocator.CutsceneSystem.Unregister(scenes[0]);
        _play.At("15:01");
        Assert.Equal([scenes[1]], Told());

        IEnumerable<CutsceneGraph> Told()
        {
            _play.Wait(seconds: 2);
            // A quest that is no invitation becomes null instead of being dropped, so an
            // unexpected active quest makes the assertions fail.
            return [.. from quest in Quests.ActiveQuests select quest.Data is Invitation told ? told.scene : null];
        }
    }

    [Theory]
    [InlineData("Lunasi Utang Ibu", "Bank")] // not where Pak Danu is in the evening
    [InlineData("Rumah Jalan Kamboja", "Kantor Pemerintahan")]
    [InlineData("Cari Kerja Lain", "Toserba")]
    public void Map_button_on_notice_board_guides_to_place_of_quest(string goal, string place)
    {
        StartQuest(goal);
        _play.At("10:00").Tap("phone").Tap("quest").Tap("map");
        Assert.Equal(_play.Place(place), DirectionGuidePool.Goal);
    }

    [Fact]
    public void Guide_to_closed_place_is_refused_and_current_guide_stays()
    {
        QuestInstance debt = Running(StartQuest("Lunasi Utang Ibu")), errand = Running(StartQuest("Jual Tangkapan"));
        errand.ShowGuide(true);
        _play.At("16:00").Tap("phone").Tap("quest").Tap("map"); // savings goals come first
        Assert.Equal((false, true), (debt.GuideShown, errand.GuideShown));
        Assert.Equal(SceneGate.GetClosedText(_play.Place("Bank")), _play.News);
    }

    [Fact]
    public void Only_one_guide_is_shown_at_a_time_and_it_ends_at_its_target()
    {
        // Both quests are listed on the board, and "map" taps the button of the first. It switches
        // that guide on if it is off, even when the other one is shown, and off if it is on.
        QuestInstance[] ways = [.. ((string[])["Temui Mbah Karto", "Ke Bank Pelundi"]).Select(name => Running(StartQuest(name)))];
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
    public void Notice_board_shows_progress_of_wanted_items()
    {
        // The data of a quest is itself JSON inside a string, hence the escaped quotes. With 2 of
        // 6 items left, the board must show 4/6, while the quest to claim counts as full.
        const string Saved = """{ "claim": [{ "id": 8 }], "progress": [{ "id": 1151, "data": "{\"countLeft\":2}" }] }""";
        Quests.Load(Saved);
        _play.Tap("phone").Tap("quest").Wait(seconds: 0.5f);
        Assert.StartsWith("4/6 ", ProgressOf(Quests.ActiveQuests.OfType<ItemQuestInstance>().Single()));
        Assert.StartsWith("1/1 ", ProgressOf(Quests.QuestsToClaim.Single()));

        _play.Tap("claim");
        Assert.Equal("Kamu dapat: Resep Tumis Kangkung!", _play.News);
    }

    [Fact]
    public void Savings_goal_comes_first_on_notice_board()
    {
        // The savings goal is started last, so its first place on the board cannot come from the
        // order of starting.
        foreach (string name in (string[])["Kursi Pulang", "Meja Panjang"]) StartQuest(name);
        _play.Tap("phone").Tap("quest").Wait(seconds: 0.5f);
        Assert.Equal("Meja Panjang", _play.Stage.Canvases.Find("paper")!.Parent!.Name);
    }

    [Fact]
    public void New_errand_takes_over_guide_from_invitation()
    {
        QuestInstance told = Running(StartQuest("Kafe Tanpa Nama"));
        Assert.True(told.GuideShown);
        // Tuple elements are evaluated from left to right: the errand starts in the first one, and
        // only then is the guide of the invitation read.
        Assert.Equal((true, false), (Running(StartQuest("Belanjaan Ibu")).GuideShown, told.GuideShown));
    }

    [Fact]
    public void Guide_of_errand_returns_once_first_cutscenes_are_over()
    {
        QuestInstance errand = Running(StartQuest("Jual Tangkapan"));
        Assert.False(IsLedAfter("Pagi Pertama"));
        Assert.True(IsLedAfter("Soang Penjaga", "Shift Pertama"));

        // Marks the cutscenes as complete without playing them. The effect adds up over the calls,
        // so the second call checks the state after all three.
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
    public void Errand_to_sell_guides_to_keeper_of_current_shop_or_else_to_general_store()
    {
        StartQuest("Jual Tangkapan");
        _play.At("10:00").RideTo("Warteg");
        Assert.Equal("so_Scene - Warteg", DirectionGuidePool.Goal?.name);

        _play.GoTo("Area 1");
        Assert.Equal("so_Scene - Toserba", DirectionGuidePool.Goal?.name);

        // Mbah Karto buys fish, too, but he has sent the player to another shop.
        _play.RideTo("Area 4");
        Assert.Equal("so_Scene - Toserba", DirectionGuidePool.Goal?.name);
    }

    [Fact]
    public void Errand_from_cutscene_guides_around_closed_street()
    {
        _play.At("08:30").RideTo("Area 4");
        SystemLocator.CutsceneSystem.DirectPlay(_play.Stage.Content.Get<CutsceneGraph>("Joran Mbah Karto"));
        PlayScene();

        // Current is the next place on the way, whereas DirectionGuidePool.Goal is the final one.
        // A detour shows only in the former.
        Assert.Equal(_play.Place("Area 1"), Arrow?.Current);
    }

    [Fact]
    public void Tapped_request_tells_where_to_buy_and_guides_to_shop_and_then_to_villager()
    {
        var wish = (RequestItemQuest)StartQuest("Telur untuk Reza");
        Answer(Play.Villager("Reza"), FirstAnswer);
        _play.At("10:00").Tap("phone").Tap("quest").Tap("paper").Wait(seconds: 0.5f);
        string told = _play.News;
        Assert.Contains(wish.target!.Name, told);
        Assert.Contains(_play.Place("Toserba").Name, told);
        Assert.Equal(_play.Place("Toserba"), DirectionGuidePool.Goal);

        CloseAll();
        // Adds all but one of the wanted items, to check that the guide changes to the villager
        // only with the last one.
        SystemLocator.InventorySystem.AddItem(wish.target, ItemQuality.Biasa, wish.count - 1);
        _play.Wait(seconds: 2);
        Assert.Equal(_play.Place("Toserba"), DirectionGuidePool.Goal); // one is still missing
        SystemLocator.InventorySystem.AddItem(wish.target, ItemQuality.Biasa);
        _play.Wait(seconds: 2);
        Assert.Equal(Play.Villager("Reza").Scene, DirectionGuidePool.Goal);

        Quests.ActiveQuests.OfType<ItemQuestInstance>().Single().TakeAll();
        _play.Hear();
        _play.WaitUntil(() => _play.Stage.Canvases.Find("notification") is not null);
        Assert.Contains(wish.target.Name, _play.News); // the same name as on the notice board
    }

    [Theory]
    [InlineData("Belanjaan Ibu", "Toserba")]
    [InlineData("Rambut Baru", "Salon")]
    public void Guide_continues_to_counter_inside_shop(string quest, string shop)
    {
        StartQuest(quest);
        _play.At("11:00").RideTo(shop);

        Assert.NotNull(Arrow);
    }

    [Fact]
    public void Buying_requested_item_guides_to_villager_who_wants_it()
    {
        StartQuest("Belanjaan Ibu");
        _play.RideTo("Toserba");
        GLOBAL.Player.SetCurrency(Currency.Money, 100);
        SystemLocator.EconomySystem.Buy(_play.Stage.Content.Get<ItemData>("Tempe"), ItemQuality.Biasa);
        _play.Wait(seconds: 2);

        Assert.Equal("so_Scene - Area 2", Arrow!.Current?.name); // leads out of the shop
    }

    [Fact]
    public void Requested_item_already_in_bag_can_be_handed_over_in_dialogue()
    {
        ItemData tempe = _play.Stage.Content.Get<ItemData>("Tempe"), soap = _play.Stage.Content.Get<ItemData>("Sabun Colek");
        // Fills the item bar, so that the requested item isn't in it and can't be dragged to the villager.
        for (int i = 0; i < 6; i++)
        {
            // Slots 0 to 4 get soap and slot 5 gets the requested item. Each is unlocked first, so
            // that it can be filled whatever the state of the bag at the start.
            SystemLocator.InventorySystem.BagSlots[i].Locked = false;
            SystemLocator.InventorySystem.BagSlots[i].TryAdd(ItemDatabase.CreateItem(i < 5 ? soap : tempe, ItemQuality.Biasa)!);
        }
        var mother = (WorldNpcActor)Play.Villager("Mama");
        _play.At("10:00").RideTo(mother.Scene!);
        QuestData errand = StartQuest("Belanjaan Ibu");
        Assert.Equal(GLOBAL.CurrentScene, DirectionGuidePool.Goal);
        Assert.NotNull(Arrow);

        ChatConversation phone = SystemLocator.ChatSystem.Conversations[mother];
        // The question must be open before the item is handed over, or the last assertion would
        // not show that the handover closes it.
        _play.WaitUntil(() => phone.Answers is not null);
        _play.TapVillager("Mama").Tap($"Kasih {tempe.Name}").Wait(seconds: 0.5f);
        ListenToTheEnd();
        Assert.Equal((true, false), (Quests.IsCompleted(errand), SystemLocator.InventorySystem.HasInBag(tempe)));
        // An open question would hold back all later messages.
        Assert.Null(phone.Answers);
    }

    [Fact]
    public void Hidden_guide_of_errand_stays_hidden_after_cutscene()
    {
        SystemLocator.InventorySystem.AddItem(_play.Stage.Content.Get<ItemData>("Tempe"), ItemQuality.Biasa);
        QuestInstance errand = Running(StartQuest("Belanjaan Ibu"));
        errand.ShowGuide(false);

        SystemLocator.CutsceneSystem.DirectPlay(_play.Stage.Content.Get<CutsceneGraph>("Satu Kursi")); // it takes until late
        PlayScene();
        _play.Wait(seconds: 0.5f);
        Assert.False(errand.GuideShown);
    }

    [Fact]
    public void Wedding_message_waits_until_cutscene_is_over()
    {
        SystemLocator.CutsceneSystem.DirectPlay(_play.Stage.Content.Get<CutsceneGraph>("Cermin"));
        _play.WaitUntil(static () => SystemLocator.CutsceneSystem.IsPlaying);
        GLOBAL.Player.SetCurrency(Currency.Money, 9000);
        QuestData wedding = StartQuest("Indra Wedding");

        PlayScene();
        Assert.False(Quests.IsCompleted(wedding));
        _play.Tap("ok");
        Assert.True(Quests.IsCompleted(wedding));
    }

    /// <summary>Follows the guide from place to place, until there is none.</summary>
    private void FollowArrows()
    {
        // After each step the loop waits for the scene to change and two seconds more, so that it
        // reads the arrow of the new place and does not follow the old one again.
        while (Arrow is { } arrow)
        {
            SceneData before = GLOBAL.CurrentScene;
            arrow.Go();
            _play.WaitUntil(() => GLOBAL.CurrentScene != before).Wait(seconds: 2);
        }
    }

    /// <summary>Waits for a cutscene and plays it to its end, always with the second answer.</summary>
    private void PlayScene()
    {
        // Without this wait, the loop below would end at once if the cutscene had not begun yet.
        _play.WaitUntil(() => SystemLocator.CutsceneSystem.IsPlaying);
        while (SystemLocator.CutsceneSystem.IsPlaying)
        {
            // Set again on each pass, and skipped while there is no playback.
            SystemLocator.CutsceneSystem.Playback?.IsDoneForHer = true; // skips the tasks of the player
            _play.Strike(Key.D2).Strike(Key.Enter).Wait(seconds: 0.5f);
        }
    }

    /// <summary>
    /// Returns the quest's data, not its running instance. Use Running to get at the guide or the
    /// state of an active quest.
    /// </summary>
    private QuestData StartQuest(string name)
    {
        QuestData quest = _play.Stage.Content.Get<QuestData>(name);
        quest.Start();
        return quest;
    }

    /// <summary>
    /// Null if no guide is active. Two active ones make SingleOrDefault throw, so each use also
    /// checks that there is at most one.
    /// </summary>
    private DirectionGuideInstance? Arrow => _play.Stage.Persistent.Roots
        .SingleOrDefault(static thing => thing is { Name: "Direction guide", IsActive: true })?.Get<DirectionGuideInstance>();

    /// <summary>
    /// Throws if the quest is not active, for example because it is already completed.
    /// </summary>
    private static QuestInstance Running(QuestData quest) => (QuestInstance)Quests.ActiveQuests.Single(one => one.Data == quest);

    /// <summary>
    /// Counts only rewards in currency. Other rewards are ignored, and a quest without coins gives
    /// 0.
    /// </summary>
    private static int CoinsFor(ItemQuestInstance wish) =>
        wish.Data.reward.OfType<player.CurrencyModifier>().Sum(static reward => reward.coin);

    /// <summary>Progress of a quest on the notice board.</summary>
    private string ProgressOf(IQuestInstance wish) => ((Label)_play.Stage.Canvases.Find(wish.Data.name)!.Find("progress")!).Text;

    /// <summary>Sleeps at the mother's house until the morning of this day.</summary>
    private void SleepUntil(Date day)
    {
        if (GLOBAL.CurrentScene != GLOBAL.HomeScene) _play.RideTo("Rumah Ibu");
        // Goes to 23:00 of the evening before, so for the 29th to the 28th. Only the day number is
        // lowered, so the day must not be the first of a month.
        SystemLocator.GameClock.Set(Time.Parse("23:00"), day with { date = day.date - 1 });
        GLOBAL.App.ToNextDay();
        _play.Wait(seconds: 3).WaitUntil(() => _play.Has("phone"));
        Assert.Equal(day, Date.Now);
    }

    /// <summary>Gives the same answer to all new messages, and returns the quests that follow.</summary>
    private ItemQuestInstance[] AnswerAll(Index answer)
    {
        // Taken before the wait, so that quests which start while the messages arrive count as
        // new, too. If all requests are refused, the result is empty.
        IQuestInstance[] before = [.. Quests.ActiveQuests];
        _play.Wait(seconds: 8);
        // Iterates over a copy, because answering lets game time pass, and a conversation added
        // meanwhile would break the enumeration.
        foreach (ChatConversation chat in SystemLocator.ChatSystem.Conversations.Values.ToArray())
        {
            if (chat.Answers is not null) Answer(chat.Actor, answer);
        }
        return [.. Quests.ActiveQuests.Except(before).Cast<ItemQuestInstance>()];
    }

    private void Answer(IActor writer, Index answer)
    {
        _play.WaitUntil(() => SystemLocator.ChatSystem.Conversations[writer].Answers is not null);
        // The text of the choice is read first, because the button on the phone is found by its
        // text.
        string words = SystemLocator.ChatSystem.Conversations[writer].Answers!.Choices[answer].Text;
        _play.Tap("phone").Tap("chat").Tap(writer.Data.name).Tap(words).Wait(seconds: 3);
        CloseAll();
    }

    /// <summary>
    /// The phone button serves as the sign that no panel is open. If it is already there, no key is
    /// pressed.
    /// </summary>
    private void CloseAll()
    {
        while (!_play.Has("phone")) _play.Strike(Key.Escape).Wait(seconds: 0.3f);
    }

    /// <summary>Goes to the villager and hands over the requested items, one after the other.</summary>
    private void HandOver(ItemQuestInstance wish)
    {
        SystemLocator.InventorySystem.AddItem(wish.Target!, ItemQuality.Biasa, wish.Count);
        // The villager's scene is read after the clock has been set, so the ride goes to where the
        // villager is at 12:30.
        _play.At("12:30").RideTo(wish.Holder!.Scene!);
        var villager = (WorldNpcActor)wish.Holder;
        while (wish.CountLeft > 0)
        {
            // Repeated for each item, so that the player stands beside the villager again even if
            // one of them has moved.
            GLOBAL.Player.Position = villager.Position - new Vector2(2, 0);
            _play.Wait(seconds: 1).Drag("bag1", Play.FaceOf(villager)).Wait(seconds: 0.5f);
            ListenToTheEnd();
        }
        // Handing over the last item only makes the quest ready to claim. The reward comes later,
        // from the notice board.
        Assert.Contains(wish, Quests.QuestsToClaim);
    }

    /// <summary>
    /// Returns at once if nobody is speaking, so callers wait half a second first to let the
    /// dialogue begin. Unlike PlayScene, it presses 1 at questions.
    /// </summary>
    private void ListenToTheEnd()
    {
        while (SystemLocator.DialogSystem.Presenter.IsSpeaking) _play.Strike(Key.D1).Strike(Key.Space).Wait(seconds: 0.3f);
    }
}
