using System.Numerics;
using actor;
using chat;
using core;
using cutscene;
using dialog;
using economy;
using environment;
using item;
using player;
using quest;
using relation;
using time;
using EventHandler = pawn.EventHandler;
using static shared.ItemNames;

namespace journeys;

/// <summary>Quests, from the first message to the reward, and the guides that lead to their places.</summary>
public sealed class GuideTests : IDisposable
{
    private static readonly Index s_firstAnswer = 0, s_lastAnswer = ^1;

    private readonly GameDriver _driver = new GameDriver(seed: 3).BeginGame().UnlockAllVillagers();

    private static QuestSystem Quests => SystemLocator.QuestSystem;

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void Two_requests_come_on_Monday_and_pay_when_fulfilled()
    {
        MakeFriends();
        SleepUntil(new Date(8, Month.Jan, 1));
        ItemQuestInstance[] requests = AnswerAllChats(s_firstAnswer);
        Assert.Equal(2, requests.Length);
        foreach (ItemQuestInstance request in requests) HandOver(request);

        int coinsBefore = GLOBAL.Player.GetCurrency(Currency.Money);
        _driver.Tap("phone").Tap("quest").Wait(seconds: 0.5f);
        Assert.All(requests, request => Assert.StartsWith($"{request.Count}/{request.Count} ", ProgressOf(request)));
        _driver.Tap("claim").Tap("claim");
        Assert.False(_driver.CanUse("claim"));
        Assert.Equal(coinsBefore + requests.Sum(CoinsFor), GLOBAL.Player.GetCurrency(Currency.Money));
    }

    [Fact]
    public void Refused_requests_start_no_quests_and_others_come_next_Monday()
    {
        MakeFriends();
        SleepUntil(new Date(8, Month.Jan, 1));
        Assert.Empty(AnswerAllChats(s_lastAnswer));

        SleepUntil(new Date(15, Month.Jan, 1));
        Assert.Equal(2, AnswerAllChats(s_firstAnswer).Length);
    }

    [Fact]
    public void Missed_requests_end_after_a_week_with_a_message_and_others_come()
    {
        MakeFriends();
        SleepUntil(new Date(22, Month.Jan, 1));
        ItemQuestInstance[] requests = AnswerAllChats(s_firstAnswer);
        Assert.Equal(2, requests.Length);
        for (int day = 23; day < 29; day++) SleepUntil(new Date(day, Month.Jan, 1));
        Assert.Equal(requests, Quests.ActiveQuests); // still within the deadline

        SleepUntil(new Date(29, Month.Jan, 1));
        Assert.Empty(Quests.ActiveQuests.Intersect(requests));
        _driver.Wait(seconds: 8); // the new messages stay unread

        SleepUntil(new Date(6, Month.Feb, 1));
        Assert.Equal(2, AnswerAllChats(s_firstAnswer).Length);
        foreach (ItemQuestInstance request in requests)
        {
            IReadOnlyList<ChatLine> lines = SystemLocator.ChatSystem.Conversations[request.Holder!].Lines;
            Assert.Contains(lines, static line => line is { isPlayer: false, day: 29 }); // message about the missed deadline
        }
    }

    [Fact]
    public void Date_waits_at_agreed_place_on_Sunday_until_player_comes()
    {
        QuestData date = StartQuest("Indra Hangout1");
        AnswerChat(GameDriver.Villager("Indra"), s_firstAnswer);
        SleepUntil(new Date(13, Month.Jan, 1));
        _driver.FastTravelTo("Area 4");
        Assert.Empty(FindWaitingIndra());

        SystemLocator.GameClock.Set(Time.Parse("00:10"), new Date(14, Month.Jan, 1));
        _driver.FastTravelTo("Area 1").FastTravelTo("Area 4");
        Assert.Empty(FindWaitingIndra()); // Sunday has begun, but too early

        SleepUntil(new Date(14, Month.Jan, 1));
        Assert.Null(GameDriver.Villager("Indra").Scene); // the date replaces the usual schedule
        _driver.FastTravelTo("Warteg").FastTravelTo("Area 4");
        SceneObject indra = Assert.Single(FindWaitingIndra());
        _driver.AddToBag(WateringCan);
        _driver.StandBeside(indra.Position2D, distance: 4).Wait(seconds: 1);
        _driver.Drag(_driver.BarSlotOf(WateringCan), indra.Position2D + new Vector2(0, 3));
        Assert.NotEmpty(_driver.ReadDialog()); // Indra comments on gifts there, too

        indra.Get<EventHandler>()!.Click();
        _driver.WaitUntilStanding();
        Assert.StartsWith("Kamu datang.", _driver.ReadDialog());
        _driver.WaitUntil(() => Quests.IsCompleted(date));
        PlayCutscene();
        Assert.Empty(FindWaitingIndra());

        SceneObject[] FindWaitingIndra() =>
            [.. _driver.Stage.Persistent.Roots.Where(static body => body is { Name: "Indra", IsActive: true })];
    }

    [Fact]
    public void Guide_returns_in_the_morning_after_player_fell_asleep_at_place_of_date()
    {
        StartQuest("Angga Hangout1");
        AnswerChat(GameDriver.Villager("Angga"), s_firstAnswer);
        SleepUntil(new Date(14, Month.Jan, 1));
        QuestData invitationData = StartQuest("Polisi di Alun-Alun");
        var invitation = (QuestInstance)Quests.ActiveQuests.Single(quest => quest.Data == invitationData);
        invitation.ShowGuide(false);
        _driver.FastTravelTo("Area 1");
        SystemLocator.GameClock.Set(Time.Parse("01:59"), new Date(15, Month.Jan, 1));
        _driver.Tap("ok").WaitForVillage();
        Assert.True(invitation.GuideShown);
    }

    [Theory]
    [InlineData("17:00", true)]
    [InlineData("19:30", false)]
    public void Date_waits_only_until_agreed_hour_and_other_cutscenes_do_not_complete_it(string hour, bool isWaiting)
    {
        QuestData date = StartQuest("Azril Hangout2");
        AnswerChat(GameDriver.Villager("Azril"), s_firstAnswer);
        SleepUntil(new Date(14, Month.Jan, 1));
        _driver.SetTime(hour).FastTravelTo("Area 4");
        Assert.Equal(isWaiting, _driver.Stage.Persistent.Roots.Any(static body => body is { Name: "Azril", IsActive: true }));

        SystemLocator.CutsceneSystem.DirectPlay(_driver.Stage.Content.Get<CutsceneGraph>("Cermin"));
        _driver.WaitUntil(static () => SystemLocator.CutsceneSystem.IsPlaying);
        Assert.False(Quests.IsCompleted(date));
    }

    [Fact]
    public void House_can_be_bought_only_in_office_and_with_all_requirements_met()
    {
        var house = (ScriptedQuest)StartQuest("Rumah Jalan Kamboja");
        GLOBAL.Player.SetCurrency(Currency.Money, house.buyHouseData!.moneyCount - 1);
        SystemLocator.StatSystem.AddStat(StatType.Beauty, 300);
        _driver.SetTime("07:00").FastTravelTo("Area 2").TapVillager("Pak Broto").Wait(seconds: 2);
        Assert.False(_driver.CanUse(house.questName)); // for sale only in the office
        _driver.SetTime("15:00").FastTravelTo("Kantor Pemerintahan").TapVillager("Pak Broto").Tap(house.questName);
        Assert.Equal("Koinmu kurang 1.", (_driver.Wait(seconds: 0.1f).Stage.Canvases.Find(house.questName) as ChoiceButton)?.Text);

        GLOBAL.Player.SetCurrency(Currency.Money, house.buyHouseData.moneyCount);
        _driver.FastTravelTo("Area 2").FastTravelTo("Kantor Pemerintahan").TapVillager("Pak Broto").Tap(house.questName);
        // The cooking skill is still missing, and Pak Broto says where to learn it.
        Assert.StartsWith($"{house.questDescription}\n", _driver.ReadDialog());
        Assert.False(Quests.IsCompleted(house));

        SystemLocator.SkillSystem.AddExp(SkillType.Cooking, 100);
        _driver.TapVillager("Pak Broto").Tap(house.questName).WaitUntil(() => Quests.IsCompleted(house));

        // The cutscene takes the money, and ends in the player's own house.
        PlayCutscene();
        Assert.Equal((0, GLOBAL.PlayerHouseScene), (GLOBAL.Player.GetCurrency(Currency.Money), GLOBAL.CurrentScene));
        Assert.Equal(GLOBAL.PlayerHouseScene, GLOBAL.HomeScene);
        Assert.All(GLOBAL.HomeScene.doors, static door => Assert.False(SystemLocator.EnvironmentSystem.IsLocked(door.to))); // to the garden
    }

    [Fact]
    public void Wedding_is_set_for_next_Sunday_once_player_can_pay_for_it()
    {
        var wedding = (ScriptedQuest)StartQuest("Reza Wedding");
        GLOBAL.Player.SetCurrency(Currency.Money, wedding.moneyNeed - 1);
        Assert.False(_driver.Wait(seconds: 1).CanUse("ok"));

        _driver.SetFact("Minta Putus", 1); // the player has asked to break up
        GLOBAL.Player.SetCurrency(Currency.Money, wedding.moneyNeed);
        Assert.False(_driver.Wait(seconds: 1).CanUse("ok"));

        _driver.SetFact("Minta Putus", 0); // the player has decided to stay
        _driver.Sleep();
        Assert.Null(GLOBAL.WeddingCutscene);
        _driver.Tap("ok");
        Assert.Equal(wedding.name, GLOBAL.WeddingCutscene?.name);
        Assert.True(Quests.IsCompleted(wedding));
    }

    [Theory]
    [InlineData(25, "21:00", "hari Minggu.", "Hari Minggu kamu menikah!")]
    [InlineData(26, "00:30", "hari Minggu.", "Hari Minggu kamu menikah!")] // after midnight, but before sleeping
    [InlineData(26, "21:00", "hari Minggu depan.", "Hari Minggu depan kamu menikah!")] // too late for this Sunday
    public void Wedding_messages_name_the_right_Sunday_and_replace_quest_on_board(int day, string hour, string message, string note)
    {
        SystemLocator.GameClock.Set(Time.Parse(hour), new Date(day, Month.Feb, 1));
        StartQuest("Menikah");
        StartQuest("Reza Wedding");
        GLOBAL.Player.SetCurrency(Currency.Money, 9000);
        Assert.True(_driver.WaitFor<Widget>("ok").Canvas!.Root.ShowsText(message));

        _driver.Tap("ok").Tap("phone").Tap("quest");
        Assert.True(_driver.WaitFor<Widget>("close").Canvas!.Root.ShowsText(note));
        Assert.Null(_driver.Stage.Canvases.Find("Menikah"));

        _driver.SetFact("Minta Putus", 1); // the player has asked to break up
        _driver.Tap("close").Tap("quest");
        Assert.False(_driver.WaitFor<Widget>("close").Canvas!.Root.ShowsText(note));
        Assert.Null(_driver.Stage.Canvases.Find("Menikah"));
    }

    [Fact]
    public void Eve_cutscene_plays_even_if_wedding_is_paid_at_home_on_the_eve()
    {
        CutsceneGraph eve = SetUpEngagedPlayer(25, "21:00");
        StartQuest("Reza Wedding");
        GLOBAL.Player.SetCurrency(Currency.Money, 9000);
        _driver.Tap("ok");

        PlayCutscene();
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
        _driver.Tap("ok");
        CutsceneGraph eve = SetUpEngagedPlayer(day, hour);
        GLOBAL.App.ToNextDay();

        PlayCutscene();
        Assert.True(SystemLocator.CutsceneSystem.IsComplete(eve));
    }

    /// <summary>
    /// Sets up an engaged player character at home. All automatic cutscenes are complete, except for those of the last days
    /// before the wedding. Returns the one that plays on the eve.
    /// </summary>
    private CutsceneGraph SetUpEngagedPlayer(int day, string hour)
    {
        CutsceneGraph eve = _driver.Stage.Content.Get<CutsceneGraph>("Latihan Pulang");
        foreach (CutsceneGraph cutscene in _driver.Stage.Content.All<CutsceneGraph>())
        {
            bool isAutomatic = cutscene.name == "Reza Proposal" || cutscene.Script is { NeedsRegistration: false };
            bool isBeforeWedding = cutscene == eve || cutscene.name == "Gladi Resik";
            if (isAutomatic && !isBeforeWedding) SystemLocator.CutsceneSystem.SetComplete(cutscene, new Date(1, Month.Feb, 1));
        }
        _driver.SetFact("Pacar", _driver.Stage.Content.Get<BachelorData>("Reza").id);
        OwnHouse.MoveIn();
        _driver.FastTravelTo(GLOBAL.HomeScene);
        SystemLocator.GameClock.Set(Time.Parse(hour), new Date(day, Month.Feb, 1)); // the 25th is a Saturday
        SystemLocator.CutsceneSystem.IsStoryEnabled = true;
        return eve;
    }

    [Theory]
    [InlineData("16:58")]
    [InlineData("16:59")] // starts less than a minute later
    public void Cutscene_starts_for_player_who_arrives_too_early(string arrival)
    {
        CutsceneGraph cutscene = _driver.EnableRegisteredCutscenes().Stage.Content.Get<CutsceneGraph>("Indra Conflict1"); // starts at 17:00
        SystemLocator.CutsceneSystem.RegisterToPlay(cutscene);
        _driver.FastTravelTo("Area 1").SetTime(arrival).FastTravelTo("Rumah Ibu");

        PlayCutscene();
        Assert.True(SystemLocator.CutsceneSystem.IsComplete(cutscene));
    }

    [Fact]
    public void Guide_leads_to_cutscene_again_when_its_hour_has_come()
    {
        CutsceneGraph cutscene = _driver.EnableRegisteredCutscenes().Stage.Content.Get<CutsceneGraph>("Reza Jadian"); // starts after dark
        SystemLocator.CutsceneSystem.RegisterToPlay(cutscene);
        _driver.SetTime("07:00");
        StartQuest("Panggung Malam Ini");
        FollowGuide();
        Assert.Equal(_driver.Place("Area 2"), GLOBAL.CurrentScene);

        _driver.GoTo("Area 1").Wait(seconds: 10);
        FollowGuide();
        Assert.Equal(_driver.Place("Area 1"), GLOBAL.CurrentScene);

        _driver.SetTime("18:59").Wait(seconds: 2);
        FollowGuide();
        PlayCutscene();
        Assert.True(SystemLocator.CutsceneSystem.IsComplete(cutscene));
    }

    /// <summary>Pak Broto invites the player to a cutscene one day after it has become available, from noon on.</summary>
    [Theory]
    [InlineData(0, "13:00", false)] // the player may find it alone
    [InlineData(1, "11:00", false)]
    [InlineData(1, "12:00", true)]
    [InlineData(2, "09:00", true)]
    [InlineData(1, "12:00", true, 1)] // postponed until today: a reminder
    public void Invitation_comes_a_day_later_at_noon_or_as_soon_as_player_is_up(
        int days, string hour, bool isInvited, int? postponedDays = null)
    {
        CutsceneGraph cutscene = _driver.EnableRegisteredCutscenes().Stage.Content.Get<CutsceneGraph>("Indra Jadian");
        SystemLocator.CutsceneSystem.RegisterToPlay(cutscene);
        if (postponedDays is { } pauseDays) SystemLocator.CutsceneSystem.Postpone(cutscene, pauseDays);
        _driver.Wait(seconds: 2);

        SystemLocator.GameClock.Set(Time.Parse(hour), Date.FromDayOfStory(Date.Now.GetDayOfStory() + days));
        _driver.Wait(seconds: 2);
        Assert.Equal(isInvited, Quests.IsActiveOrDone(_driver.Stage.Content.Get<QuestData>("Bangku di Tepi Kali")));
    }

    [Fact]
    public void Invitations_come_one_at_a_time_and_end_when_cutscene_is_withdrawn()
    {
        string[] names = ["Indra Jadian", "Reza Jadian"];
        CutsceneGraph[] cutscenes = [.. names.Select(_driver.EnableRegisteredCutscenes().Stage.Content.Get<CutsceneGraph>)];
        Array.ForEach(cutscenes, SystemLocator.CutsceneSystem.RegisterToPlay);
        _driver.Wait(seconds: 2);
        SystemLocator.GameClock.Set(Time.Parse("13:00"), Date.FromDayOfStory(Date.Now.GetDayOfStory() + 5));
        Assert.Single(InvitedCutscenes());
        _driver.SetTime("15:00");
        Assert.Equal(2, InvitedCutscenes().Count());

        SystemLocator.CutsceneSystem.Unregister(cutscenes[0]);
        _driver.SetTime("15:01");
        Assert.Equal([cutscenes[1]], InvitedCutscenes());

        IEnumerable<CutsceneGraph> InvitedCutscenes()
        {
            _driver.Wait(seconds: 2);
            return [.. from quest in Quests.ActiveQuests select quest.Data is Invitation invitation ? invitation.scene : null];
        }
    }

    [Theory]
    [InlineData("Lunasi Utang Ibu", "Bank")] // not where Pak Danu is in the evening
    [InlineData("Rumah Jalan Kamboja", "Kantor Pemerintahan")]
    [InlineData("Cari Kerja Lain", "Toserba")]
    public void Map_button_on_notice_board_guides_to_place_of_quest(string quest, string place)
    {
        StartQuest(quest);
        _driver.SetTime("10:00").Tap("phone").Tap("quest").Tap("map");
        Assert.Equal(_driver.Place(place), DirectionGuidePool.Goal);
    }

    [Fact]
    public void Guide_to_closed_place_is_refused_and_current_guide_stays()
    {
        QuestInstance debt = InstanceOf(StartQuest("Lunasi Utang Ibu")), errand = InstanceOf(StartQuest("Jual Tangkapan"));
        errand.ShowGuide(true);
        _driver.SetTime("16:00").Tap("phone").Tap("quest").Tap("map"); // savings goals come first
        Assert.False(debt.GuideShown);
        Assert.True(errand.GuideShown);
        Assert.Equal(SceneGate.GetClosedText(_driver.Place("Bank")), _driver.NotificationText);
    }

    [Fact]
    public void Only_one_guide_is_shown_at_a_time_and_it_ends_at_its_target()
    {
        QuestInstance[] quests = [.. ((string[])["Temui Mbah Karto", "Ke Bank Pelundi"]).Select(name => InstanceOf(StartQuest(name)))];
        _driver.Tap("phone").Tap("quest").Tap("map");
        Assert.Equal([true, false], quests.Select(static quest => quest.GuideShown));

        quests[1].ShowGuide(true);
        Assert.Equal([false, true], quests.Select(static quest => quest.GuideShown));
        _driver.Tap("map");
        Assert.Equal([true, false], quests.Select(static quest => quest.GuideShown));

        _driver.Tap("map");
        Assert.DoesNotContain(quests, static quest => quest.GuideShown);

        _driver.Tap("map").Tap("close").FastTravelTo("Area 4");
        Assert.True(Quests.IsCompleted(quests[0].Data));
        Assert.False(quests[0].GuideShown);
    }

    [Fact]
    public void Notice_board_shows_progress_of_wanted_items()
    {
        int fulfilled = _driver.Stage.Content.Get<QuestData>("Telur Pertama").id;
        int inProgress = _driver.Stage.Content.Get<QuestData>("Telur untuk Bang Togar").id; // for six eggs
        Quests.Load($$"""
            { "claim": [{ "id": {{fulfilled}} }], "progress": [{ "id": {{inProgress}}, "data": "{\"countLeft\":2}" }] }
            """);
        _driver.Tap("phone").Tap("quest").Wait(seconds: 0.5f);
        Assert.StartsWith("4/6 ", ProgressOf(Quests.ActiveQuests.OfType<ItemQuestInstance>().Single()));
        Assert.StartsWith("1/1 ", ProgressOf(Quests.QuestsToClaim.Single()));

        _driver.Tap("claim");
        Assert.Equal("Kamu dapat: Resep Tumis Kangkung!", _driver.NotificationText);
    }

    [Fact]
    public void Savings_goal_comes_first_on_notice_board()
    {
        foreach (string name in (string[])["Kursi Pulang", "Meja Panjang"]) StartQuest(name);
        _driver.Tap("phone").Tap("quest").Wait(seconds: 0.5f);
        Assert.Equal("Meja Panjang", _driver.Stage.Canvases.Find("note")!.Parent!.Name);
    }

    [Fact]
    public void New_errand_takes_over_guide_from_invitation()
    {
        QuestInstance invitation = InstanceOf(StartQuest("Kafe Tanpa Nama"));
        Assert.True(invitation.GuideShown);

        QuestInstance errand = InstanceOf(StartQuest("Belanjaan Ibu"));
        Assert.True(errand.GuideShown);
        Assert.False(invitation.GuideShown);
    }

    [Fact]
    public void Guide_of_errand_returns_once_first_cutscenes_are_over()
    {
        QuestInstance errand = InstanceOf(StartQuest("Jual Tangkapan"));
        Assert.False(HasGuideAfter("Pagi Pertama"));
        Assert.True(HasGuideAfter("Soang Penjaga", "Shift Pertama"));

        bool HasGuideAfter(params ReadOnlySpan<string> cutscenes)
        {
            foreach (string name in cutscenes)
            {
                SystemLocator.CutsceneSystem.SetComplete(_driver.Stage.Content.Get<CutsceneGraph>(name), Date.Now);
            }
            _driver.Wait(seconds: 1);
            return errand.GuideShown;
        }
    }

    [Fact]
    public void Errand_to_sell_guides_to_keeper_of_current_shop_or_else_to_general_store()
    {
        StartQuest("Jual Tangkapan");
        _driver.SetTime("10:00").FastTravelTo("Warteg");
        Assert.Equal("so_Scene - Warteg", DirectionGuidePool.Goal?.name);

        _driver.GoTo("Area 1");
        Assert.Equal("so_Scene - Toserba", DirectionGuidePool.Goal?.name);

        // Mbah Karto buys fish, too, but he has sent the player to another shop.
        _driver.FastTravelTo("Area 4");
        Assert.Equal("so_Scene - Toserba", DirectionGuidePool.Goal?.name);
    }

    [Fact]
    public void Errand_from_cutscene_guides_around_closed_street()
    {
        _driver.SetTime("08:30").FastTravelTo("Area 4");
        SystemLocator.CutsceneSystem.DirectPlay(_driver.Stage.Content.Get<CutsceneGraph>("Joran Mbah Karto"));
        PlayCutscene();

        Assert.Equal(_driver.Place("Area 1"), CurrentGuide?.Current);
    }

    [Fact]
    public void Tapped_request_tells_where_to_buy_and_guides_to_shop_and_then_to_villager()
    {
        var request = (RequestItemQuest)StartQuest("Telur untuk Reza");
        AnswerChat(GameDriver.Villager("Reza"), s_firstAnswer);
        _driver.SetTime("10:00").Tap("phone").Tap("quest").Tap("note").Wait(seconds: 0.5f);
        string notification = _driver.NotificationText;
        Assert.Contains(request.target!.Name, notification);
        Assert.Contains(_driver.Place("Toserba").Name, notification);
        Assert.Equal(_driver.Place("Toserba"), DirectionGuidePool.Goal);

        ClosePanels();
        SystemLocator.InventorySystem.AddItem(request.target, ItemQuality.Biasa, request.count - 1);
        _driver.Wait(seconds: 2);
        Assert.Equal(_driver.Place("Toserba"), DirectionGuidePool.Goal); // one is still missing
        SystemLocator.InventorySystem.AddItem(request.target, ItemQuality.Biasa);
        _driver.Wait(seconds: 2);
        Assert.Equal(GameDriver.Villager("Reza").Scene, DirectionGuidePool.Goal);

        Quests.ActiveQuests.OfType<ItemQuestInstance>().Single().TakeFromBag();
        _driver.ReadDialog();
        _driver.WaitUntil(() => _driver.Stage.Canvases.Find("notification") is not null);
        Assert.Contains(request.target.Name, _driver.NotificationText); // the same name as on the notice board
    }

    [Theory]
    [InlineData("Belanjaan Ibu", "Toserba")]
    [InlineData("Rambut Baru", "Salon")]
    public void Guide_continues_to_counter_inside_shop(string quest, string shop)
    {
        StartQuest(quest);
        _driver.SetTime("11:00").FastTravelTo(shop);

        Assert.NotNull(CurrentGuide);
    }

    [Fact]
    public void Buying_requested_item_guides_to_villager_who_wants_it()
    {
        StartQuest("Belanjaan Ibu");
        _driver.FastTravelTo("Toserba");
        GLOBAL.Player.SetCurrency(Currency.Money, 100);
        SystemLocator.EconomySystem.Buy(_driver.Stage.Content.Get<ItemData>(Tempeh), ItemQuality.Biasa);
        _driver.Wait(seconds: 2);

        Assert.Equal("so_Scene - Area 2", CurrentGuide!.Current?.name); // leads out of the shop
    }

    [Fact]
    public void Requested_item_already_in_bag_can_be_handed_over_in_dialogue()
    {
        ItemData tempe = _driver.Stage.Content.Get<ItemData>(Tempeh), soap = _driver.Stage.Content.Get<ItemData>(Soap);
        // Fills the item bar, so that the requested item isn't in it and can't be dragged to the villager.
        for (int i = 0; i < 6; i++)
        {
            SystemLocator.InventorySystem.BagSlots[i].Locked = false;
            SystemLocator.InventorySystem.BagSlots[i].TryAdd(ItemDatabase.CreateItem(i < 5 ? soap : tempe, ItemQuality.Biasa)!);
        }
        var mother = (WorldNpcActor)GameDriver.Villager("Mama");
        _driver.SetTime("10:00").FastTravelTo(mother.Scene!);
        QuestData errand = StartQuest("Belanjaan Ibu");
        Assert.Equal(GLOBAL.CurrentScene, DirectionGuidePool.Goal);
        Assert.NotNull(CurrentGuide);

        ChatConversation conversation = SystemLocator.ChatSystem.Conversations[mother];
        _driver.WaitUntil(() => conversation.Answers is not null);
        _driver.TapVillager("Mama").Tap($"Kasih {tempe.Name}").Wait(seconds: 0.5f);
        _driver.FinishDialog();
        Assert.True(Quests.IsCompleted(errand));
        Assert.False(SystemLocator.InventorySystem.HasInBag(tempe));
        // An open question would hold back all later messages.
        Assert.Null(conversation.Answers);
    }

    [Fact]
    public void Hidden_guide_of_errand_stays_hidden_after_cutscene()
    {
        _driver.AddToBag(Tempeh);
        QuestInstance errand = InstanceOf(StartQuest("Belanjaan Ibu"));
        errand.ShowGuide(false);

        SystemLocator.CutsceneSystem.DirectPlay(_driver.Stage.Content.Get<CutsceneGraph>("Satu Kursi")); // it takes until late
        PlayCutscene();
        _driver.Wait(seconds: 0.5f);
        Assert.False(errand.GuideShown);
    }

    [Fact]
    public void Wedding_message_waits_until_cutscene_is_over()
    {
        SystemLocator.CutsceneSystem.DirectPlay(_driver.Stage.Content.Get<CutsceneGraph>("Cermin"));
        _driver.WaitUntil(static () => SystemLocator.CutsceneSystem.IsPlaying);
        GLOBAL.Player.SetCurrency(Currency.Money, 9000);
        QuestData wedding = StartQuest("Indra Wedding");

        PlayCutscene();
        Assert.False(Quests.IsCompleted(wedding));
        _driver.Tap("ok");
        Assert.True(Quests.IsCompleted(wedding));
    }

    /// <summary>Makes five villagers friends of the player, who then send requests.</summary>
    private static void MakeFriends()
    {
        string[] friends = ["Indra", "Angga", "Koh Afen", "Sekar", "Pak Broto"];
        foreach (string friend in friends) GameDriver.Villager(friend).AddRelation(5);
    }

    /// <summary>Follows the guide from place to place, until there is none.</summary>
    private void FollowGuide()
    {
        while (CurrentGuide is { } guide)
        {
            SceneData before = GLOBAL.CurrentScene;
            guide.WalkToTarget();
            _driver.WaitUntil(() => GLOBAL.CurrentScene != before).Wait(seconds: 2);
        }
    }

    /// <summary>Waits for a cutscene and plays it to its end, always with the second answer.</summary>
    private void PlayCutscene()
    {
        _driver.WaitUntil(() => SystemLocator.CutsceneSystem.IsPlaying);
        while (SystemLocator.CutsceneSystem.IsPlaying)
        {
            SystemLocator.CutsceneSystem.Playback?.IsTaskSkipped = true; // skips the tasks of the player
            _driver.PressKeys(Key.D2).PressKeys(Key.Enter).Wait(seconds: 0.5f);
        }
    }

    private QuestData StartQuest(string name)
    {
        QuestData quest = _driver.Stage.Content.Get<QuestData>(name);
        quest.Start();
        return quest;
    }

    private DirectionGuideInstance? CurrentGuide => _driver.Stage.Persistent.Roots
        .SingleOrDefault(static sceneObject => sceneObject is { Name: "Direction guide", IsActive: true })?.Get<DirectionGuideInstance>();

    private static QuestInstance InstanceOf(QuestData quest) =>
        (QuestInstance)Quests.ActiveQuests.Single(instance => instance.Data == quest);

    private static int CoinsFor(ItemQuestInstance request) =>
        request.Data.reward.OfType<player.CurrencyModifier>().Sum(static reward => reward.coin);

    /// <summary>Progress of a quest on the notice board.</summary>
    private string ProgressOf(IQuestInstance request) => ((Label)_driver.Stage.Canvases.Find(request.Data.name)!.Find("progress")!).Text;

    /// <summary>Sleeps at the mother's house until the morning of this day.</summary>
    private void SleepUntil(Date day)
    {
        if (GLOBAL.CurrentScene != GLOBAL.HomeScene) _driver.FastTravelTo("Rumah Ibu");
        SystemLocator.GameClock.Set(Time.Parse("23:00"), day with { date = day.date - 1 });
        GLOBAL.App.ToNextDay();
        _driver.Wait(seconds: 3).WaitForVillage();
        Assert.Equal(day, Date.Now);
    }

    /// <summary>Gives the same answer to all new messages, and returns the quests that follow.</summary>
    private ItemQuestInstance[] AnswerAllChats(Index answer)
    {
        IQuestInstance[] before = [.. Quests.ActiveQuests];
        _driver.Wait(seconds: 8);
        foreach (ChatConversation chat in SystemLocator.ChatSystem.Conversations.Values.ToArray())
        {
            if (chat.Answers is not null) AnswerChat(chat.Actor, answer);
        }
        return [.. Quests.ActiveQuests.Except(before).Cast<ItemQuestInstance>()];
    }

    private void AnswerChat(IActor sender, Index answer)
    {
        _driver.WaitUntil(() => SystemLocator.ChatSystem.Conversations[sender].Answers is not null);
        string text = SystemLocator.ChatSystem.Conversations[sender].Answers!.Choices[answer].Text;
        _driver.Tap("phone").Tap("chat").Tap(sender.Data.name).Tap(text).Wait(seconds: 3);
        ClosePanels();
    }

    private void ClosePanels()
    {
        while (!_driver.IsInVillage) _driver.PressKeys(Key.Escape).Wait(seconds: 0.3f);
    }

    /// <summary>Goes to the villager and hands over the requested items, one after the other.</summary>
    private void HandOver(ItemQuestInstance request)
    {
        SystemLocator.InventorySystem.AddItem(request.Target!, ItemQuality.Biasa, request.Count);
        _driver.SetTime("12:30").FastTravelTo(request.Holder!.Scene!);
        var villager = (WorldNpcActor)request.Holder;
        while (request.CountLeft > 0)
        {
            _driver.StandBeside(villager.Position).Wait(seconds: 1).Drag("bag1", GameDriver.FaceOf(villager)).Wait(seconds: 0.5f);
            _driver.FinishDialog();
        }
        Assert.Contains(request, Quests.QuestsToClaim);
    }
}
