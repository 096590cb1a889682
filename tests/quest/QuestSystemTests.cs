using System.Numerics;
using System.Text.Json;
using System.Text.Json.Nodes;
using actor;
using chat;
using core;
using cutscene;
using dialog;
using economy;
using environment;
using item;
using localization;
using minigame;
using outfit;
using phone;
using player;
using relation;
using rules;
using rules.tests;
using time;
using tutorial;

namespace quest.tests;

/// <summary>Quests in a new game: their start, guides, requests, rewards and saves.</summary>
public sealed class QuestSystemTests : IClassFixture<GameFixture>, IDisposable
{
    // Ids of cutscenes.
    private const int LastGuidedCutscene = 8, LastMainStoryCutscene = 30, FirstBachelorCutscene = 100, FirstFailureCutscene = 600;

    private readonly GameFixture _game;
    private readonly ContentStore _content;
    private readonly List<string> _events = [];

    public QuestSystemTests(GameFixture game)
    {
        (_game, _content) = (game, game.Content);
        game.StartGame();
        Quests.QuestStarted += OnStarted;
        Quests.QuestCompleted += OnCompleted;
        Quests.QuestFailed += OnFailed;
    }

    private static QuestSystem Quests => SystemLocator.QuestSystem;

    /// <summary>The quest whose guide is shown, or null.</summary>
    private static IQuestInstance? GuidedQuest =>
        Quests.ActiveQuests.SingleOrDefault(static quest => quest is QuestInstance { GuideShown: true });

    public void Dispose()
    {
        Quests.QuestStarted -= OnStarted;
        Quests.QuestCompleted -= OnCompleted;
        Quests.QuestFailed -= OnFailed;
        SystemLocator.DialogSystem.Abort();
    }

    [Fact]
    public void Every_quest_can_start()
    {
        Assert.Equal(171, _content.All<QuestData>().Count);
        foreach (QuestData quest in _content.All<QuestData>())
        {
            Start(quest);
            Assert.True(Quests.IsActiveOrDone(quest), $"{quest} cannot begin");
            Assert.Single(Quests.ActiveQuests, instance => instance.Data == quest);
        }
    }

    /// <summary>Only small cutscenes may be found by chance. Those of the main story and of romances must be announced.</summary>
    [Fact]
    public void Every_important_cutscene_is_announced()
    {
        HashSet<CutsceneGraph> announced = [.. _content.All<Invitation>().Select(static invitation => invitation.scene)];
        string[] unannounced =
        [
            .. from cutscene in _content.All<CutsceneGraph>()
               where cutscene.id is > LastGuidedCutscene and <= LastMainStoryCutscene or >= FirstBachelorCutscene and < FirstFailureCutscene
               where cutscene.Script is { Places: [var place, ..] } script && !announced.Contains(cutscene)
                   && !cutscene.name.EndsWith("BigRecon", StringComparison.Ordinal) // the bachelor has been left, and his place is known
                   && !(place.name == "so_Scene - Rumah Ibu" && ComesInTheMorning(script)) // begins when the player character gets up
                   && !_content.All<QuestData>().Any(quest => IsAbout(quest, cutscene))
               select cutscene.name,
        ];
        Assert.Empty(unannounced);

        static bool ComesInTheMorning(CutsceneScript script) =>
            script.Rules.OfType<MinMaxTimeRule>().All(static rule => rule.minTime.IsBefore(Time._9AM));
        static bool IsAbout(QuestData quest, CutsceneGraph cutscene) =>
            quest is AppointmentQuest date && date.cutsceneToPlay == cutscene || quest is ScriptedQuest goal && goal.cutscene == cutscene;
    }

    [Theory]
    [InlineData("Tamu dari Kota", "setengah empat", "15:30")]
    [InlineData("Sedekah Kali", "pukul empat", "16:00")]
    [InlineData("Hari Jadi Pelundi", "pukul sembilan", "09:00")]
    [InlineData("Bangku di Tepi Kali", "pukul lima", "17:00")]
    [InlineData("Kursinya Diam", "jam lima", "17:00")]
    [InlineData("Formulir", "pukul empat", "16:00")]
    [InlineData("Lampu Klinik", "jam tiga", "15:00")]
    [InlineData("Kursi Bolak-Balik", "jam empat", "16:00")]
    [InlineData("Hormat ke Pintu", "jam tiga", "15:00")]
    [InlineData("Tinggal Kamu", "jam enam", "18:00")]
    [InlineData("Bangku Sore", "jam lima", "17:00")]
    [InlineData("Dua Gelas Air", "jam lima", "17:00")]
    [InlineData("Tutup Cepat", "jam lima", "17:00")]
    public void Invitation_names_the_hour_from_which_its_cutscene_can_begin(string name, string hourText, string hour)
    {
        var invitation = (Invitation)_content.Get<QuestData>(name);
        Assert.Contains(hourText, invitation.questDescription, StringComparison.Ordinal);
        Assert.Equal(Time.Parse(hour), invitation.scene.Script!.Rules.OfType<MinMaxTimeRule>().Single().minTime);
    }

    [Fact]
    public void Quest_to_visit_a_place_is_completed_on_arrival()
    {
        IQuestInstance visit = Start("Ke Bank Pelundi");
        _game.GoTo("Warteg");
        Assert.Equal(["Ke Bank Pelundi started"], _events);

        _game.GoTo("Bank");
        _game.GoTo("Bank");
        Assert.Equal(["Ke Bank Pelundi started", "Ke Bank Pelundi done"], _events);
        Assert.True(Quests.IsCompleted(visit.Data));
        Assert.Empty(Quests.QuestsToClaim); // no reward

        visit.Data.Start(); // can't start a second time
        Assert.Empty(Quests.ActiveQuests);
    }

    [Fact]
    public void Jasmine_quest_ends_in_the_next_dialogue_with_Sekar_before_all_other_topics()
    {
        Start("Satu Bulan Lagi");
        _game.GoTo("Perpus");
        Assert.Equal(["Satu Bulan Lagi started"], _events);

        GLOBAL.AppBlackboard["Pacar"]!.Encounter = 1;
        IActor sekar = Find("Sekar");
        sekar.Data.dialogData!.Play(sekar.GetSpeakerInfo(), onComplete: null);
        Assert.Equal(1, GLOBAL.AppBlackboard["Melati Sekar"]!.Encounter);
        Assert.Equal(["Satu Bulan Lagi started", "Satu Bulan Lagi done"], _events);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // the father is at home by then
    public void Quest_Saksi_Ahli_leads_to_Uda_Yusman_and_ends_in_a_dialogue_with_him(bool isMarried)
    {
        if (isMarried) Quests.MarkCompleted(_content.Get<QuestData>("Menikah"));
        var quest = (QuestInstance)Start("Saksi Ahli");
        _game.GoTo("Area 3");
        SystemLocator.GameClock.Set(Time.Parse("12:00"), new Date(8, Month.Jan, 1));
        quest.ShowGuide(true);
        IActor tailor = Find("Uda Yusman");
        Assert.Equal(tailor.Scene, DirectionGuidePool.Goal);

        tailor.Data.dialogData!.Play(tailor.GetSpeakerInfo(), onComplete: null);
        Assert.True(Quests.IsCompleted(quest.Data));
    }

    [Theory]
    [InlineData("07:00")]
    [InlineData("08:45")] // in his shop, which is still closed
    [InlineData("12:00")]
    [InlineData("17:30")]
    public void Quest_Saksi_Ahli_names_the_current_place_of_Uda_Yusman(string hour)
    {
        SystemLocator.GameClock.Set(Time.Parse("06:00"), new Date(6, Month.Jan, 1));
        SystemLocator.CutsceneSystem.SetComplete(_content.Get<CutsceneGraph>("Sandal Sebelah"), Date.Now);
        Start("Saksi Ahli");
        _game.GoTo("Area 3");
        SystemLocator.GameClock.Set(Time.Parse(hour), Date.Now);
        FirstStep? next = _content.All<FirstStep>().FirstOrDefault(static step => step.when.AllHold());
        Assert.Equal(Find("Uda Yusman").Scene, next?.place);
    }

    [Theory]
    [InlineData("Bangku di Tepi Kali", "16:59", "17:00")]
    [InlineData("Perlu Saksi", "06:59", "07:00")]    // from when the station opens
    [InlineData("Indra Hangout1", "01:30", "06:00")] // on Sundays
    public void Guide_appears_once_whenever_the_hour_of_a_quest_comes_also_after_loading(string name, string before, string hour)
    {
        Start(name);
        foreach (int sunday in (int[])[7, 14])
        {
            ActiveQuest().ShowGuide(false);
            Assert.False(IsGuideShownAt(before));
            Assert.True(IsGuideShownAt(hour));
            _game.SaveAndReload();
            Assert.True(ActiveQuest().GuideShown);

            ActiveQuest().ShowGuide(false);
            _game.SaveAndReload();
            Assert.False(IsGuideShownAt(hour) || IsGuideShownAt("19:00"));

            bool IsGuideShownAt(string time)
            {
                SystemLocator.GameClock.Set(Time.Parse(time), new Date(sunday, Month.Jan, 1));
                return ActiveQuest().GuideShown;
            }
        }
        static QuestInstance ActiveQuest() => (QuestInstance)Quests.ActiveQuests.Single();
    }

    [Fact]
    public void Dismissed_guide_stays_hidden_after_loading()
    {
        ((QuestInstance)Start("Jual Tangkapan")).ShowGuide(false);
        _game.SaveAndReload();
        Assert.Null(GuidedQuest);
    }

    [Fact]
    public void Dismissed_guide_stays_hidden_although_the_player_had_chosen_it()
    {
        SystemLocator.GameClock.Set(Time.Parse("12:00"), new Date(8, Month.Jan, 1));
        Start("Jual Tangkapan");
        var invitation = (QuestInstance)Start("Polisi di Alun-Alun");
        invitation.ShowGuide(true);
        DirectionGuidePool.ReleaseAll();
        SystemLocator.GameClock.Set(Time.Parse("12:31"), Date.Now);
        Assert.Null(GuidedQuest);
    }

    [Fact]
    public void Dismissed_guide_is_not_replaced_by_another_on_the_same_day()
    {
        SystemLocator.GameClock.Set(Time.Parse("12:00"), new Date(8, Month.Jan, 1));
        var errand = (QuestInstance)Start("Jual Tangkapan");
        var invitation = (QuestInstance)Start("Polisi di Alun-Alun");
        DirectionGuidePool.ReleaseAll();
        SystemLocator.GameClock.Set(Time.Parse("12:31"), Date.Now);
        Assert.Null(GuidedQuest);

        GameEvents.RaiseDayStarted();
        Assert.True(invitation.GuideShown);
    }

    [Theory]
    [InlineData("Belanjaan Ibu", 22)] // the shop has closed
    [InlineData("Resep Uda Yusman", 12)] // on some days there is none
    public void Guide_returns_to_a_waiting_quest_after_another_one_has_ended(string name, int hour)
    {
        int day = 8;
        var errand = (QuestInstance)Start(name);
        errand.ShowGuide(true);
        SleepUntil(static () => DirectionGuidePool.Goal is null, hour);
        var invitation = (QuestInstance)Start("Kabar soal Kamu");
        Assert.Equal(invitation, GuidedQuest);

        _game.SaveAndReload(); // also after loading
        Assert.Equal(invitation.Data, GuidedQuest?.Data);
        Quests.Fail(GuidedQuest!);
        SleepUntil(static () => DirectionGuidePool.Goal is not null, hour: 12);
        Assert.Equal(errand.Data, GuidedQuest?.Data);

        void SleepUntil(Func<bool> condition, int hour)
        {
            do
            {
                SystemLocator.GameClock.Set(new Time(hour, 0), new Date(day++, Month.Jan, 1));
                GameEvents.RaiseDayStarted();
                SystemLocator.GameClock.Set(new Time(hour, 1), Date.Now);
            }
            while (!condition());
        }
    }

    [Fact]
    public void Guide_does_not_lead_away_from_a_date()
    {
        _game.GoTo("Area 3");
        SystemLocator.GameClock.Set(Time.Parse("18:00"), new Date(6, Month.Jan, 1));
        var date = (QuestInstance)Start("Angga Hangout1");
        SystemLocator.GameClock.Set(Time.Parse("18:00"), new Date(7, Month.Jan, 1));
        Assert.True(date.GuideShown);

        var invitation = (QuestInstance)Start("Polisi di Alun-Alun");
        _game.GoTo("Area 1");
        Assert.Equal(date, GuidedQuest); // until Angga is reached
        GLOBAL.Player.Position = DirectionGuidePool.TargetPosition!.Value;
        _game.Play(seconds: 0.1f);
        Start("Klinik Penuh"); // starts while Angga is near
        SystemLocator.GameClock.Set(Time.Parse("18:30"), Date.Now);
        Assert.Null(GuidedQuest);
        _game.SaveAndReload(); // also after loading
        Assert.Null(GuidedQuest);

        _game.GoTo("Area 3");
        SystemLocator.GameClock.Set(Time.Parse("18:31"), Date.Now);
        Assert.Equal(invitation.Data, GuidedQuest?.Data);
    }

    [Fact]
    public void Guide_returns_to_the_interrupted_quest_also_after_a_change_of_place()
    {
        SystemLocator.GameClock.Set(Time.Parse("12:00"), new Date(8, Month.Jan, 1));
        IQuestInstance errand = Start("Jual Tangkapan");
        Start("Polisi di Alun-Alun");
        var chosen = (QuestInstance)Start("Klinik Penuh");
        chosen.ShowGuide(true);
        _game.GoTo("Area 3");
        Quests.Fail(chosen);
        SystemLocator.GameClock.Set(Time.Parse("12:31"), Date.Now);
        Assert.Equal(errand, GuidedQuest);
    }

    [Fact]
    public void Choosing_a_quest_at_the_current_place_keeps_the_present_guide()
    {
        IQuestInstance errand = Start("Jual Tangkapan");
        var debt = (QuestInstance)Start("Lunasi Utang Ibu");
        _game.GoTo("Bank");
        debt.ShowGuide(true);
        Assert.Equal(errand, GuidedQuest);
    }

    [Fact]
    public void Guide_moves_to_another_quest_when_the_first_is_over_for_today()
    {
        SystemLocator.GameClock.Set(Time.Parse("17:00"), new Date(8, Month.Jan, 1));
        IQuestInstance errand = Start("Jual Tangkapan");
        var untilEight = (QuestInstance)Start("Polisi di Alun-Alun");
        untilEight.ShowGuide(true);
        SystemLocator.GameClock.Set(Time.Parse("20:00"), Date.Now);
        Assert.Equal(untilEight, GuidedQuest);
        SystemLocator.GameClock.Set(Time.Parse("20:01"), Date.Now);
        Assert.Equal(errand, GuidedQuest);
    }

    [Fact]
    public void Guide_of_an_all_day_quest_reappears_each_morning()
    {
        SystemLocator.GameClock.Set(Time._6AM, new Date(8, Month.Jan, 1));
        var invitation = (QuestInstance)Start("Polisi di Alun-Alun");
        invitation.ShowGuide(false);
        GameEvents.RaiseDayStarted();
        Assert.True(invitation.GuideShown);
    }

    [Theory]
    [InlineData(2399, false)]
    [InlineData(2400, true)]
    public void Guide_to_a_payment_reappears_only_with_enough_coins(int coins, bool isGuideShown)
    {
        var debt = (QuestInstance)Start("Lunasi Utang Ibu");
        GLOBAL.Player.SetCurrency(Currency.Money, coins);
        debt.ShowGuide(true);
        GameEvents.RaiseDayStarted();
        Assert.Equal(isGuideShown, debt.GuideShown);
    }

    [Fact]
    public void Guide_of_a_quest_received_during_another_one_appears_afterwards_and_once()
    {
        SystemLocator.GameClock.Set(Time.Parse("12:00"), new Date(8, Month.Jan, 1));
        var errand = (QuestInstance)Start("Jual Tangkapan");
        var invitation = (QuestInstance)Start("Polisi di Alun-Alun");
        SystemLocator.GameClock.Set(Time.Parse("12:30"), Date.Now);
        Assert.Equal((true, false), (errand.GuideShown, invitation.GuideShown));

        Quests.Complete(errand);
        SystemLocator.GameClock.Set(Time.Parse("12:31"), Date.Now);
        Assert.True(invitation.GuideShown);

        invitation.EnqueueGuide(); // no effect: already shown
        invitation.ShowGuide(false);
        SystemLocator.GameClock.Set(Time.Parse("12:32"), Date.Now);
        Assert.False(invitation.GuideShown);
    }

    [Fact]
    public void Several_requested_items_can_be_given_one_by_one()
    {
        IQuestInstance quest = Start("Wader untuk Koh Afen");
        IActor afen = Find("Koh Afen");
        int before = SystemLocator.RelationSystem.Records[afen].Relation;
        Assert.False(_game.GiveItem("Koh Afen", "Gembor"));

        for (int i = 0; i < 3; i++) Assert.True(_game.GiveItem("Koh Afen", "Wader", (ItemQuality)i));
        Assert.False(_game.GiveItem("Koh Afen", "Wader")); // the request is fulfilled
        Assert.Equal(before + 25, SystemLocator.RelationSystem.Records[afen].Relation);
        Assert.Equal(["Wader untuk Koh Afen started", "Wader untuk Koh Afen done"], _events);

        Quests.ClaimReward(quest);
        Quests.ClaimReward(quest); // a second claim pays nothing
        Assert.Equal(quest.Data.reward.OfType<CurrencyModifier>().Single().coin, GLOBAL.Player.GetCurrency(Currency.Money));
        Assert.Empty(Quests.QuestsToClaim);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 1)] // a partly fulfilled request stays
    public void Request_of_a_rejected_bachelor_ends_unless_partly_fulfilled(int givenCount, int expectedActive)
    {
        Start("Telur untuk Reza");
        for (int i = 0; i < givenCount; i++) Assert.True(_game.GiveItem("Reza", "Telur"));
        SystemLocator.RelationSystem.RejectBachelor(Find("Reza"));
        Assert.Equal(expectedActive, Quests.ActiveQuests.Count);
    }

    [Fact]
    public void TakeFromBag_takes_only_the_requested_number_of_items()
    {
        var request = (ItemQuestInstance)Start("Wader untuk Koh Afen");
        SystemLocator.InventorySystem.AddItem(request.Target!, ItemQuality.Biasa, request.Count + 2);
        request.TakeFromBag();
        SystemLocator.DialogSystem.Abort();
        Assert.Equal(2, request.CountInBag);
    }

    [Fact]
    public void All_rewards_of_a_quest_are_given()
    {
        IQuestInstance quest = Start("Rambut Baru"); // gives coins and beauty
        Quests.Complete(quest);
        Quests.ClaimReward(quest);
        Assert.Equal(quest.Data.reward.OfType<CurrencyModifier>().Single().coin, GLOBAL.Player.GetCurrency(Currency.Money));
        Assert.True(SystemLocator.StatSystem.GetLevel(StatType.Beauty).totalExp > 0);
    }

    [Theory]
    [InlineData("Wader untuk Koh Afen", 0, 6, false)]
    [InlineData("Wader untuk Koh Afen", 0, 7, true)]
    [InlineData("Wader untuk Koh Afen", 1, 60, false)] // a partly fulfilled request stays
    [InlineData("Kursi Pulang", 0, 60, false)] // no time limit
    public void Request_expires_after_some_days_unless_partly_fulfilled(string name, int givenCount, int days, bool isOver)
    {
        var request = (ItemQuestInstance)Start(name);
        for (int i = 0; i < givenCount; i++) Assert.True(_game.GiveItem(request.Holder!.Data.name, request.Target!.name));
        for (int i = 0; i < days; i++)
        {
            if (i == 3) // loading doesn't extend the time
            {
                Load(JsonSerializer.SerializeToNode(Quests.Save())!);
                GameEvents.RaiseGameplayStarted();
            }
            GameEvents.RaiseDayStarted();
        }

        Assert.Equal(isOver ? [$"{name} started", $"{name} failed"] : [$"{name} started"], _events);
        Assert.Equal(isOver, !Quests.IsActiveOrDone(_content.Get<QuestData>(name)));
    }

    [Fact]
    public void Item_that_a_quest_asks_to_buy_may_come_from_the_bag()
    {
        Assert.False(_game.GiveItem("Mama", "Tempe")); // not requested yet
        Start("Belanjaan Ibu");
        Assert.True(_game.GiveItem("Mama", "Tempe"));
        Assert.Equal(["Belanjaan Ibu started", "Belanjaan Ibu done"], _events);
    }

    [Fact]
    public void Random_item_of_a_quest_is_kept_in_a_save()
    {
        var original = (ScriptedQuest)_content.Get<QuestData>("Belanjaan Ibu");
        var errand = new ScriptedQuest
        {
            name = original.name,
            id = original.id,
            questName = original.questName,
            questDescription = original.questDescription,
            type = original.type,
            targetScene = original.targetScene,
            itemCollection = GLOBAL.EasyGoods,
        };
        IQuestInstance[] instances = [.. Enumerable.Range(0, 50).Select(_ => errand.CreateInstance())];
        Assert.Equal(GLOBAL.EasyGoods.Count,
            instances.Select(static instance => ((IItemReceiver)instance).RequestedItem).Distinct().Count());

        foreach (IQuestInstance instance in instances)
        {
            instance.Restore(new SavedPart(JsonNode.Parse(instances[0].Serialize())!, Quests.SavedPartName, new SkippedSaveData()),
                QuestState.Progress);
        }
        Assert.Single(instances.Select(static instance => ((ISubstitutionTextProcessor)instance).ReplaceTag("[itemquest]")).Distinct());
    }

    [Fact]
    public void Date_proposed_after_a_load_shows_no_guide_before_the_answer()
    {
        SystemLocator.CutsceneSystem.SetComplete(_content.Get<CutsceneGraph>("Reza FirstMeet"), Date.Now);
        Find("Reza").AddRelation(90);
        _game.SaveAndReload();
        Assert.True(Quests.IsActiveOrDone(_content.Get<QuestData>("Reza Hangout1")));

        SystemLocator.GameClock.Set(Time._6AM, Date.FromDayOfStory(7)); // the Sunday on which Reza would wait
        GameEvents.RaiseDayStarted();
        Assert.DoesNotContain(_game.Stage.Persistent.Roots,
            static sceneObject => sceneObject is { Name: "Direction guide", IsActive: true });
    }

    [Fact]
    public void Excused_date_shows_no_guide_on_that_Sunday()
    {
        var date = (AppointmentQuestInstance)Start("Reza Hangout1");
        SystemLocator.ChatSystem.Cancel(date.Data, ChatReason.Start); // the player has answered
        Assert.Equal((true, true), WakeOn(7));
        ((AppointmentQuest)date.Data).Excuse();
        SystemLocator.GameClock.Set(Time.Parse("06:30"), Date.Now);
        Assert.Equal((false, false), (date.IsAgreed, date.GuideShown));
        Assert.Equal((true, false), WakeOn(8));
        Assert.Equal((true, true), WakeOn(14));

        WakeOn(360);
        ((AppointmentQuest)date.Data).Excuse();
        Assert.Equal((false, false), WakeOn(361)); // the new year begins on a Monday
        Assert.Equal((false, false), WakeOn(367));

        (bool, bool) WakeOn(int day)
        {
            SystemLocator.GameClock.Set(Time.Parse("06:00"), Date.FromDayOfStory(day));
            GameEvents.RaiseDayStarted();
            return (date.IsAgreed, date.GuideShown);
        }
    }

    [Theory]
    [InlineData(false, 0, 7)]
    [InlineData(true, 0, 14)] // excused for the first Sunday
    [InlineData(false, 1, null)] // the partner is Indra
    public void Missed_date_is_followed_by_a_message_and_is_mentioned_once(bool isExcused, int partner, int? missedDay)
    {
        (AppointmentQuest date, ChatGraph message) = AcceptDate("Reza Hangout1");
        if (isExcused) date.Excuse();
        GLOBAL.AppBlackboard["Pacar"]!.Encounter = partner;
        foreach (int day in (int[])[6, 7, 8, 9, 14, 15, 21, 22])
        {
            Wake(day);
            _game.SaveAndReload();
            SystemLocator.ActorSystem.RaiseTalkFinished(Find("Reza"));
            (bool, bool) reactions = (SystemLocator.ChatSystem.IsQueuedOrRunning(message), SystemLocator.DialogSystem.Presenter.IsSpeaking);
            Assert.Equal((day == missedDay, day == missedDay + 1), reactions);
            SystemLocator.DialogSystem.Abort();
            GLOBAL.App.Resume();
        }

        (date, message) = AcceptDate("Reza Hangout2");
        Wake(28);
        Assert.Equal(missedDay is not null, SystemLocator.ChatSystem.IsQueuedOrRunning(message));
        Quests.CompleteAll(date); // this date takes place
        Assert.False(SystemLocator.ChatSystem.IsQueuedOrRunning(message));

        (AppointmentQuest, ChatGraph) AcceptDate(string name)
        {
            var appointment = (AppointmentQuest)Start(name).Data;
            SystemLocator.ChatSystem.Cancel(appointment, ChatReason.Start); // the player has answered
            return (appointment, SystemLocator.ChatSystem.Find(appointment, ChatReason.LastDay)!);
        }

        static void Wake(int day)
        {
            SystemLocator.GameClock.Set(Time.Parse("06:00"), new Date(day, Month.Jan, 1));
            GameEvents.RaiseDayStarted();
        }
    }

    [Theory]
    [InlineData("12:00", true)]
    [InlineData("22:30", false)] // cafe closed: the next Sunday is meant
    public void Date_agreed_on_its_own_Sunday_can_be_missed_only_if_the_place_was_open(string hour, bool isMentioned)
    {
        SystemLocator.GameClock.Set(Time.Parse(hour), new Date(7, Month.Jan, 1));
        SystemLocator.ChatSystem.Cancel(Start("Reza Hangout2").Data, ChatReason.Start); // the player has answered
        SystemLocator.GameClock.Set(Time.Now, Date.Now);
        SystemLocator.GameClock.Set(Time.Parse("06:00"), new Date(8, Month.Jan, 1));
        GameEvents.RaiseDayStarted();

        SystemLocator.ActorSystem.RaiseTalkFinished(Find("Reza"));
        Assert.Equal(isMentioned, SystemLocator.DialogSystem.Presenter.IsSpeaking);
    }

    [Fact]
    public void Small_quests_are_completed_only_by_their_own_action()
    {
        foreach (string name in (string[])["Rambut Baru", "Cari Kerja Lain", "Jual Tangkapan"]) Start(name);
        _events.Clear();

        GLOBAL.Player.EquipCostume(CostumeType.Shoes, null);
        GLOBAL.Player.EquipCostume(CostumeType.Dress, _content.Get<CostumeData>("Blus Batik"));
        GameEvents.RaiseWorkStarted("Cuci Piring");
        Assert.Empty(_events);

        GLOBAL.Player.EquipCostume(CostumeType.Hair, _content.Get<CostumeData>("Bob Pendek"));
        GameEvents.RaiseWorkStarted("Penata Rak");
        GameEvents.RaiseItemsSold();
        Assert.Equal(["Rambut Baru done", "Cari Kerja Lain done", "Jual Tangkapan done"], _events);
        Assert.Null(DirectionGuidePool.Goal); // the guide has ended
    }

    [Fact]
    public void Romance_quest_is_completed_with_its_cutscene()
    {
        Start("Jadian");
        _content.Get<QuestData>("Jadian").Complete();
        Assert.Equal(["Jadian started", "Jadian done"], _events);
    }

    [Fact]
    public void Quest_is_not_active_after_loading_if_its_cutscene_was_seen()
    {
        SystemLocator.CutsceneSystem.SetComplete(_content.Get<CutsceneGraph>("Azril Jadian"), Date.DayOne);
        Load(JsonNode.Parse("""{ "progress": [{ "id": 10 }, { "id": 11 }] }""")!);
        GameEvents.RaiseGameplayStarted();
        Assert.Equal("Tunangan", Assert.Single(Quests.ActiveQuests).Data.name);
    }

    [Fact]
    public void Expired_demand_stays_and_can_be_extended_by_a_day()
    {
        var demand = (AntagonistQuestInstance)Start("Permintaan Olivia");
        for (int i = 0; i < 9; i++) GameEvents.RaiseDayStarted();
        Assert.Equal((true, 0), (demand.IsExpired, demand.DaysLeft));
        Assert.False(SystemLocator.NotificationState.Quests.Contains(demand)); // no longer announced
        Assert.False(_game.GiveItem("Olivia", demand.Target!.name));

        CutsceneSystem scenes = SystemLocator.CutsceneSystem;
        var scene = new CutscenePlayback(_content.Get<CutsceneGraph>("Permintaan Olivia Gagal"), scenes.PawnRegistry, scenes.ScreenImage);
        Assert.Equal($"{demand.Target.Name}, Ayu!", scene.FillIn(new BilingualText("#Mama kaget#[itemquest], [player]!", "")).Indonesia);

        Assert.True(demand.AddDay());
        Assert.True(_game.GiveItem("Olivia", demand.Target!.name));
        Assert.Equal(["Permintaan Olivia started", "Permintaan Olivia done"], _events);
    }

    /// <summary>One dialogue each day, with a save and a load every evening.</summary>
    [Fact]
    public void Dialogues_delay_a_demand_by_two_days_at_most()
    {
        Start("Permintaan Tiara");
        List<int> daysLeftEachMorning = [];
        List<bool> hasReply = [];
        while (Demand() is { IsExpired: false } demand)
        {
            daysLeftEachMorning.Add(demand.DaysLeft);
            SystemLocator.ActorSystem.RaiseTalkFinished(Find("Tiara"));
            hasReply.Add(SystemLocator.DialogSystem.Presenter.IsSpeaking);
            SystemLocator.DialogSystem.Abort();
            GLOBAL.App.Resume();
            Load(JsonSerializer.SerializeToNode(Quests.Save())!);
            GameEvents.RaiseGameplayStarted();
            GameEvents.RaiseDayStarted();
        }
        Assert.Equal([7, 7, 7, 6, 5, 4, 3, 2, 1], daysLeftEachMorning);
        Assert.Equal([false, true, false, false, false, false, false, false, false], hasReply);

        static AntagonistQuestInstance Demand() => (AntagonistQuestInstance)Quests.ActiveQuests.Single();
    }

    [Fact]
    public void Reminder_of_the_last_day_of_a_demand_is_sent_only_once()
    {
        ChatGraph reminder = SystemLocator.ChatSystem.Find(_content.Get<QuestData>("Permintaan Olivia"), ChatReason.LastDay)!;
        var demand = (AntagonistQuestInstance)Start("Permintaan Olivia");
        while (demand.DaysLeft > 1) GameEvents.RaiseDayStarted();
        Assert.True(SystemLocator.ChatSystem.IsQueuedOrRunning(reminder));

        demand.DaysLeft++;
        SystemLocator.ChatSystem.Cancel(reminder);
        Load(JsonSerializer.SerializeToNode(Quests.Save())!);
        GameEvents.RaiseGameplayStarted();
        GameEvents.RaiseDayStarted();
        Assert.False(SystemLocator.ChatSystem.IsQueuedOrRunning(reminder));
    }

    [Theory]
    [InlineData(-2, 0, true)]
    [InlineData(2, 2, false)]
    public void Loaded_demand_has_its_remaining_days_but_not_less_than_zero(int saved, int expectedDays, bool isFail)
    {
        Load(JsonNode.Parse($$"""{ "progress": [{ "id": 1081, "data": "{\"dayLeft\":{{saved}}}" }] }""")!);
        GameEvents.RaiseGameplayStarted();
        var demand = (AntagonistQuestInstance)Quests.ActiveQuests.Single();
        Assert.Equal((expectedDays, isFail), (demand.DaysLeft, demand.IsExpired));
    }

    [Fact]
    public void Random_reward_of_a_request_is_named_saved_and_given()
    {
        var request = (RequestItemQuestInstance)Start("Payung Lipat untuk Mang Pepeng");
        Assert.Equal(request.Reward!.Name, request.ReplaceTag("[QuestReward]"));
        JsonNode save = JsonSerializer.SerializeToNode(Quests.Save())!;
        Load(save);
        GameEvents.RaiseGameplayStarted();
        Assert.Equal(request.Reward, ((RequestItemQuestInstance)Quests.ActiveQuests.Single()).Reward);

        Assert.True(_game.GiveItem("Mang Pepeng", "Payung Lipat"));
        Assert.True(SystemLocator.InventorySystem.HasInBag(request.Reward));
        Assert.Contains(SystemLocator.ChatSystem.Conversations.Values.SelectMany(static chat => chat.Lines),
            line => line.text.Contains(request.Reward.Name, StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("Hari Jadi Pelundi", 2)]
    [InlineData("Eni Duduk Terus", 0)]
    public void Cutscene_knows_the_stat_levels_required_by_all_its_answers(string invitation, int fitness)
    {
        CutsceneGraph cutscene = ((Invitation)_content.Get<QuestData>(invitation)).scene;
        Assert.Equal((0, fitness, 0, 0),
            (cutscene.requiredStatBeauty, cutscene.requiredStatFitness, cutscene.requiredStatCommunication,
                cutscene.requiredStatIntelligence));
        Assert.Equal(fitness > 0, cutscene.HasStatRequirement);
    }

    [Theory]
    [InlineData("", "Ikan Gampang")]
    [InlineData("Crush", "Ikan Gampang")]
    [InlineData("Crush, Jadian", "Ikan Sedang")]
    [InlineData("Crush, Jadian, Dating", "Ikan Susah")]
    public void Demanded_items_get_harder_as_the_romance_progresses(string steps, string expectedCollection)
    {
        string bachelor = SystemLocator.RelationSystem.Ranking.At(0)!.Data.name;
        foreach (string step in steps.Split(", ", StringSplitOptions.RemoveEmptyEntries))
        {
            SystemLocator.CutsceneSystem.SetComplete(_content.Get<CutsceneGraph>($"{bachelor} {step}"), default);
        }
        var demand = (AntagonistQuestInstance)Start("Permintaan Olivia");
        Assert.Contains(demand.Target!, _content.Get<ItemDataCollection>(expectedCollection));
    }

    [Fact]
    public void Demanded_item_repeats_only_after_all_others_also_after_loading()
    {
        List<ItemData> demanded = [];
        int kinds = _content.Get<ItemDataCollection>("Ikan Gampang").Count;
        for (int i = 0; i < 3 * kinds; i++)
        {
            var demand = (AntagonistQuestInstance)Start("Permintaan Olivia");
            demanded.Add(demand.Target!);
            Quests.Fail(demand);
            RelationSystem relations = SystemLocator.RelationSystem;
            JsonNode save = JsonSerializer.SerializeToNode(relations.Save())!;
            relations.NewGame();
            relations.Load(save);
        }
        Assert.All(demanded.Chunk(kinds), round => Assert.Equal(kinds, round.Distinct().Count()));
    }

    /// <summary>
    /// Shops offer some items only on random days. Twenty weeks give chance enough occasions to leave the item out.
    /// </summary>
    [Fact]
    public void Demanded_item_is_for_sale_before_the_demand_expires()
    {
        string bachelor = SystemLocator.RelationSystem.Ranking.At(0)!.Data.name;
        SystemLocator.CutsceneSystem.SetComplete(_content.Get<CutsceneGraph>($"{bachelor} Dating"), default);
        var demand = (AntagonistQuestInstance)Start("Permintaan Olivia");
        for (int weeks = 0; weeks < 20; weeks++)
        {
            demand.DaysLeft = 2;
            GameEvents.RaiseDayStarted();
            Assert.Contains(demand.Target!, SystemLocator.EconomySystem.GetOffer(_content.Get<Shop>("Toserba")).Items);
        }

        string other = SystemLocator.RelationSystem.Ranking.At(1)!.Data.name;
        Find(other).AddRelation(2000); // another bachelor now ranks first
        GameEvents.RaiseDayStarted();
        Assert.Equal(other, SystemLocator.RelationSystem.Ranking.At(0)!.Data.name);
        Assert.Contains(demand.Target!, SystemLocator.EconomySystem.GetOffer(_content.Get<Shop>("Toserba")).Items);
    }

    [Fact]
    public void Shop_offers_the_items_of_all_requests_that_expire_soon()
    {
        ItemQuestInstance[] requests =
            [(ItemQuestInstance)Start("Mangga untuk Bu Retno"), (ItemQuestInstance)Start("Kelapa untuk Teh Lilis")];
        foreach (ItemQuestInstance request in requests) request.DaysLeft = 2;
        GameEvents.RaiseDayStarted();

        IReadOnlyList<ItemData> goods = SystemLocator.EconomySystem.GetOffer(_content.Get<Shop>("Toserba")).Items;
        Assert.All(requests, request => Assert.Contains(request.Target!, goods));
    }

    [Fact]
    public void Weekly_request_repeats_only_after_all_others_of_the_villager()
    {
        foreach (IActor villager in SystemLocator.ActorSystem.worldActors) villager.AddRelation(5);
        var monday = new WeeklyRequest(static person => person.name == "Angga");
        RequestItemQuest[] ownRequests =
        [
            .. from request in _content.All<RequestItemQuest>()
               where request.holderData?.name == "Angga" && request.weekly?.Evaluate() == true
               select request,
        ];

        QuestData?[] sentRequests = [.. Enumerable.Range(0, 2 * ownRequests.Length).Select(_ =>
        {
            monday.Draw(ownRequests);
            return monday.Current;
        })];
        Assert.Equal(ownRequests.Length, sentRequests.Take(ownRequests.Length).Distinct().Count());
        Assert.Equal(sentRequests[..ownRequests.Length], sentRequests[ownRequests.Length..]);
    }

    /// <summary>Relations are too low to be taught recipes or to buy better fishing rods.</summary>
    [Fact]
    public void Every_requested_item_is_obtainable_at_that_stage_of_the_game()
    {
        foreach (IActor villager in SystemLocator.ActorSystem.worldActors) villager.AddRelation(5);
        HashSet<ItemData> foundItems = FindObtainableItems();
        Assert.Empty(_content.All<RequestItemQuest>()
            .Where(request => request.weekly?.Evaluate() == true && !foundItems.Contains(request.target!))
            .Select(static request => request.name));

        string bachelor = SystemLocator.RelationSystem.Ranking.At(0)!.Data.name;
        AntagonistQuest[] demands = [.. _content.All<AntagonistQuest>()];
        AssertObtainable(demands.SelectMany(static demand => demand.easyCollection));
        See("Jadian");
        AssertObtainable(demands.SelectMany(static demand => demand.mediumCollection));
        See("Dating");
        AssertObtainable(demands.SelectMany(static demand => demand.hardCollection));

        void See(string step) => SystemLocator.CutsceneSystem.SetComplete(_content.Get<CutsceneGraph>($"{bachelor} {step}"), default);
        void AssertObtainable(IEnumerable<ItemData> items) =>
            Assert.Empty(items.Except(FindObtainableItems()).Select(static item => item.name));
    }

    /// <summary>Items sold to everybody, caught with the first rod, grown, or made of these.</summary>
    private HashSet<ItemData> FindObtainableItems()
    {
        HashSet<ItemData> items =
        [
            .. from shop in _content.All<Shop>()
               from entry in shop.entries.Index()
               where entry.Item.rule?.Evaluate() ?? entry.Index == 0
               from item in entry.Item.items.Concat(entry.Item.randomPerDay)
               select item,
            .. _content.All<FishListContainer>().SelectMany(static water => water.fishTier1.Concat(water.treasureTier1)),
        ];
        foreach (PlantData seed in items.OfType<PlantData>().ToArray()) items.UnionWith(seed.harvestItem.Keys);
        foreach (Recipe.AllEntry variant in SystemLocator.InventorySystem.KnownRecipes.SelectMany(static recipe => recipe.allEntry))
        {
            if (items.IsSupersetOf(variant.materials.Keys)) items.UnionWith(variant.outputs.Keys);
        }
        return items;
    }

    /// <summary>Checks two months, in which every item of a random offer has been for sale.</summary>
    /// <param name="hasRod">Whether the player still has a fishing rod. It may have been discarded.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Every_requested_item_has_a_known_source_at_any_hour(bool hasRod)
    {
        RequestItemQuest[] requests = [.. _content.All<RequestItemQuest>()];
        AntagonistQuest[] demands = [.. _content.All<AntagonistQuest>()];
        string bachelor = SystemLocator.RelationSystem.Ranking.At(0)!.Data.name;
        ItemData rod = _content.Get<ItemData>("Joran Bambu");
        if (hasRod) SystemLocator.InventorySystem.MomStorage.Add(ItemDatabase.CreateItem(rod, ItemQuality.Biasa)!);
        foreach (string street in (string[])["Area 3", "Area 4", "Area 5"]) // unlocked before the first Monday
        {
            SystemLocator.EnvironmentSystem.Unlock(_content.Get<SceneData>($"so_Scene - {street}"));
        }

        RaiseRelations(5);
        AssertHaveSource(requests.Where(static request => request.weekly?.Evaluate() == true).Select(static request => request.target!));
        RaiseRelations(160); // the first heart allows more requests
        AssertHaveSource(requests.Where(static request => request.weekly?.Evaluate() != false).Select(static request => request.target!));
        AssertHaveSource(demands.SelectMany(static demand => demand.easyCollection));
        See("Jadian");
        AssertHaveSource(demands.SelectMany(static demand => demand.mediumCollection));
        See("Dating");
        AssertHaveSource(demands.SelectMany(static demand => demand.hardCollection));

        void See(string step) => SystemLocator.CutsceneSystem.SetComplete(_content.Get<CutsceneGraph>($"{bachelor} {step}"), default);
        static void RaiseRelations(int points)
        {
            foreach (IActor villager in SystemLocator.ActorSystem.worldActors) villager.AddRelation(points);
        }
    }

    private void AssertHaveSource(IEnumerable<ItemData> requestedItems)
    {
        ItemData[] items = [.. requestedItems.Where(static item => item.type != ItemType.Spesial)]; // the mother tells who has the chairs
        HashSet<ItemData> foundItems = [];
        for (int hours = 10; hours < 60 * 24; hours += 12)
        {
            SystemLocator.GameClock.Set(new Time(hours % 24, 0), new Date(8 + hours / 24 % 7, Month.Jan, 1));
            if (hours % 24 == 10) GameEvents.RaiseDayStarted();
            foreach (ItemData item in items)
            {
                ItemSource? source = ItemSource.Find(item);
                Assert.True(source is not null && (!source.IsAvailableToday || ItemsAt(source).Contains(item)), $"{item}: {source}");
                if (source.IsAvailableToday) foundItems.Add(item);
                else Assert.Equal(source.Description.GetText(source.Place.Name), source.Text); // names no opening hour
            }
        }
        Assert.Empty(items.Except(foundItems));
    }

    /// <summary>Items that can be bought, caught, made or grown at the source.</summary>
    private IEnumerable<ItemData> ItemsAt(ItemSource source)
    {
        PlaceLayout place = source.Place.layout!;
        if (place.fishing is { fishListContainer: var water } spot && IsThere(spot.at)) return [.. water.fishTier1, .. water.treasureTier1];

        if (source.Place.worldGrid is not null && SystemLocator.EnvironmentSystem.GetWorld(source.Place) is { } garden)
        {
            return garden.Objects.OfType<PlantInstance>().SelectMany(static plant => plant.plantData.harvestItem.Keys);
        }
        PlaceObject placeObject = place.things.Single(candidate => IsThere(candidate.at));
        if (placeObject.shop is null)
        {
            return SystemLocator.InventorySystem.KnownRecipes.Where(recipe => recipe.tier <= placeObject.tier)
                .SelectMany(static recipe => recipe.allEntry).SelectMany(static variant => variant.outputs.Keys);
        }
        IReadOnlyList<ItemData> goods = SystemLocator.EconomySystem.GetOffer(placeObject.shop).Items;
        IEnumerable<ItemData> caught =
            from tool in goods.OfType<ToolData>()
            where tool.toolType == ToolType.Fisher
            from waters in _content.All<FishListContainer>()
            from candidate in waters.fishTier1.Concat(waters.treasureTier1)
            select candidate;
        return [.. goods, .. goods.OfType<PlantData>().SelectMany(static seed => seed.harvestItem.Keys), .. caught];

        bool IsThere(Vector2 at) => at / WorldDrawable.DrawingUnits == source.Position;
    }

    [Fact]
    public void Guide_to_a_closed_shop_returns_in_the_morning()
    {
        SystemLocator.GameClock.Set(Time.Parse("16:00"), new Date(10, Month.Jan, 1));
        ((QuestInstance)Start("Telur untuk Reza")).ShowGuide(true);
        SceneData shop = DirectionGuidePool.Goal!;

        SystemLocator.GameClock.Set(Time.Parse("23:00"), new Date(10, Month.Jan, 1));
        Assert.Null(DirectionGuidePool.Goal);
        SystemLocator.GameClock.Set(Time._6AM, new Date(11, Month.Jan, 1));
        Assert.Equal(shop, DirectionGuidePool.Goal);
    }

    [Fact]
    public void Source_of_an_item_is_the_chest_that_contains_it()
    {
        ItemData egg = _content.Get<ItemData>("Telur");
        OwnHouse.MoveIn();
        var chest = (PropertyItem)ItemDatabase.CreateItem(_content.Get<ItemData>("Peti Kayu"), ItemQuality.Biasa)!;
        Assert.True(SystemLocator.EnvironmentSystem.GetWorld(GLOBAL.PlayerHouseScene)!.Place(chest, new GridPoint(20, 8)));
        Assert.Equal("so_Scene - Toserba", ItemSource.Find(egg)!.Place.name);

        chest.inventory!.Add(ItemDatabase.CreateItem(egg, ItemQuality.Biasa)!);
        Assert.Equal(GLOBAL.PlayerHouseScene, ItemSource.Find(egg)!.Place);
        SystemLocator.InventorySystem.MomStorage.Add(ItemDatabase.CreateItem(egg, ItemQuality.Biasa)!);
        Assert.Equal(GLOBAL.MotherHouseScene, ItemSource.Find(egg)!.Place); // the player character is there
    }

    [Fact]
    public void Source_of_a_vegetable_is_the_garden_where_it_grows()
    {
        ItemData spinach = _content.Get<ItemData>("Kangkung");
        SceneData garden = _content.Get<SceneData>("so_Scene - Kebun Rumah Ibu");
        Assert.Equal("so_Scene - Toserba", ItemSource.Find(spinach)!.Place.name);

        var plant = (PlantInstance)ItemDatabase.CreateItem(_content.Get<ItemData>("Bibit Kangkung"), ItemQuality.Biasa)!;
        WorldGrid beds = SystemLocator.EnvironmentSystem.GetWorld(garden)!;
        Assert.Contains(beds.area.Points, cell => beds.Place(plant, cell));
        Assert.Equal(garden, ItemSource.Find(spinach)!.Place);
    }

    [Fact]
    public void Request_cannot_start_twice_or_after_its_villager_is_banned()
    {
        IQuestInstance first = Start("Telur untuk Reza");
        first.Data.Start();
        Assert.Same(first, Assert.Single(Quests.ActiveQuests));

        ((ItemQuestInstance)first).DaysLeft = 1;
        SystemLocator.ActorSystem.Ban(Find("Reza"));
        GameEvents.RaiseDayStarted();
        first.Data.Start();
        Assert.Empty(Quests.ActiveQuests);
        ChatSystem chatSystem = SystemLocator.ChatSystem;
        Assert.False(chatSystem.IsQueuedOrRunning(chatSystem.Find(first.Data, ChatReason.Fail)!)); // no message about the failure
        Assert.Equal(["Telur untuk Reza started", "Telur untuk Reza failed"], _events);
    }

    [Fact]
    public void One_bachelor_and_one_other_villager_send_a_request_each_Monday()
    {
        Monday(8);
        Assert.Empty(WeeklyRequests()); // strangers send no requests

        foreach (string name in (string[])["Indra", "Reza", "Sekar", "Mama"]) Find(name).AddRelation(5);
        Monday(1);
        Assert.Empty(WeeklyRequests());

        HashSet<QuestData> allRequests = [];
        QuestData[] previousRequests = [];
        for (int week = 0; week < 100; week++)
        {
            Monday(8 + week % 20);
            QuestData[] sentRequests = WeeklyRequests();
            Assert.Empty(sentRequests.Intersect(previousRequests));
            previousRequests = sentRequests;
            Assert.Equal(["man", "other"], sentRequests.Select(static quest => quest.holderData is BachelorData ? "man" : "other").Order());
            foreach (QuestData quest in sentRequests) _game.AcceptQuest(quest);
            Monday(8);
            Assert.Equal(sentRequests, WeeklyRequests()); // still active

            allRequests.UnionWith(sentRequests);
            foreach (QuestData quest in sentRequests) Quests.ResetQuest(quest);
        }
        Assert.Equal(["Indra", "Reza", "Sekar"], allRequests.Select(static quest => quest.holderData!.name).Distinct().Order());
        Assert.Equal(12, allRequests.Count);

        SystemLocator.ActorSystem.Ban(Find("Reza"));
        for (int week = 0; week < 8; week++)
        {
            Monday(8);
            QuestData[] sentRequests = WeeklyRequests();
            Assert.Equal(2, sentRequests.Length);
            Assert.DoesNotContain("Reza", sentRequests.Select(static quest => quest.holderData!.name)); // another bachelor takes his turn
            foreach (QuestData quest in sentRequests) Quests.ResetQuest(quest);
        }

        void Monday(int day)
        {
            SystemLocator.GameClock.Set(Time._6AM, new Date(day, Month.Jan, 1));
            GameEvents.RaiseWeekStarted();
            GameEvents.RaiseDayStarted();
        }
    }

    [Fact]
    public void Partly_fulfilled_request_does_not_block_new_ones()
    {
        Find("Koh Afen").AddRelation(5);
        SystemLocator.GameClock.Set(Time._6AM, new Date(8, Month.Jan, 1));
        for (int weeks = 1; weeks <= 3; weeks++)
        {
            GameEvents.RaiseWeekStarted();
            for (int days = 0; days < 7; days++) GameEvents.RaiseDayStarted();
            _game.AcceptQuest(WeeklyRequests().Single());
            Assert.Equal(weeks, Quests.ActiveQuests.Count);

            var request = (ItemQuestInstance)Quests.ActiveQuests[^1];
            Assert.True(_game.GiveItem("Koh Afen", request.Target!.name)); // one of several items
        }

        // The remaining items are given after loading.
        Load(JsonSerializer.SerializeToNode(Quests.Save())!);
        GameEvents.RaiseGameplayStarted();
        Assert.Equal(3, Quests.ActiveQuests.Count);
        foreach (ItemQuestInstance request in Quests.ActiveQuests.Cast<ItemQuestInstance>().ToArray())
        {
            while (request.CountLeft > 0) Assert.True(_game.GiveItem("Koh Afen", request.Target!.name));
        }
        Assert.Empty(Quests.ActiveQuests);
        Assert.Equal(3, Quests.QuestsToClaim.Count);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // a restored request listens to the same events, subscribed in another order
    public void Request_that_expires_on_Monday_is_replaced_the_same_morning(bool isLoaded)
    {
        Find("Koh Afen").AddRelation(5);
        SystemLocator.GameClock.Set(Time._6AM, new Date(8, Month.Jan, 1));
        GameEvents.RaiseWeekStarted();
        GameEvents.RaiseDayStarted();
        QuestData expiring = WeeklyRequests().Single();
        _game.AcceptQuest(expiring);
        while (((ItemQuestInstance)Quests.ActiveQuests.Single()).DaysLeft > 1) GameEvents.RaiseDayStarted();

        GameEvents.RaiseWeekStarted();
        if (isLoaded)
        {
            Load(JsonSerializer.SerializeToNode(Quests.Save())!);
            GameEvents.RaiseGameplayStarted();
        }
        GameEvents.RaiseDayStarted();

        Assert.Equal([$"{expiring} started", $"{expiring} failed"], _events);
        Assert.NotEqual(expiring, WeeklyRequests().Single());
    }

    [Fact]
    public void Weekly_requests_arrive_also_after_loading_a_save_made_past_midnight()
    {
        foreach (string name in (string[])["Reza", "Sekar"]) Find(name).AddRelation(5);
        SystemLocator.GameClock.Set(Time.Parse("00:30"), new Date(8, Month.Jan, 1));
        GameEvents.RaiseWeekStarted();
        string saved = JsonSerializer.Serialize(Quests.Save());

        for (int loads = 0; loads < 2; loads++)
        {
            Load(JsonNode.Parse(saved)!);
            GameEvents.RaiseGameplayStarted();
            Assert.Empty(WeeklyRequests());
            GameEvents.RaiseDayStarted();
            QuestData[] sentRequests = WeeklyRequests();
            Assert.Equal(2, sentRequests.Length);
            GameEvents.RaiseDayStarted();
            Assert.Equal(sentRequests, WeeklyRequests()); // only once a week
        }
    }

    [Fact]
    public void Every_quest_type_and_state_is_restored_from_a_save_without_notifications()
    {
        string[] kinds =
        [
            "Temui Mbah Karto", "Indra Hangout1", "Permintaan Mama", "Kursi Pulang", "Lunasi Utang Ibu", "Reza Wedding",
            "Rambut Baru", "Jadian", "Belanjaan Ibu", "Cari Kerja Lain", "Jual Tangkapan",
        ];
        string[] paid = ["Tunangan", "Wader untuk Koh Afen", "Telur Pertama"];
        JsonObject save = JsonSerializer.SerializeToNode(Quests.Save())!.AsObject();
        save["completeUniqueQuest"] = new JsonArray(Id("Ke Bank Pelundi"));
        save["progress"] = Entries(kinds);
        save["claim"] = Entries(paid);
        save["waitToStart"] = Entries("Angga Hangout1", "Telur untuk Reza", "Permintaan Tiara", "Kangkung untuk Angga");
        save["weeklyBachelor"] = new JsonArray(Id("Telur untuk Reza"));
        save["weeklyNpc"] = new JsonArray(Id("Wader untuk Koh Afen"));
        Load(save);
        GameEvents.RaiseGameplayStarted();
        string saved = JsonSerializer.Serialize(Quests.Save()); // random items are chosen by now

        Quests.Clear();
        Load(JsonNode.Parse(saved)!);
        GameEvents.RaiseGameplayStarted();
        Assert.Equal(saved, JsonSerializer.Serialize(Quests.Save()));
        Assert.Equal(kinds, Quests.ActiveQuests.Select(static quest => quest.Data.name));
        Assert.Equal(paid, Quests.QuestsToClaim.Select(static quest => quest.Data.name));
        Assert.Empty(_events);

        JsonArray Entries(params string[] names) =>
            new([.. names.Select(name => new JsonObject { ["id"] = Id(name), ["data"] = "" })]);
    }

    [Theory]
    [InlineData("""{ "progress": [{ "id": 99999, "data": "" }] }""", 0, "there is no quest 99999")]
    [InlineData("""{ "progress": [{ "id": 1 }, { "id": 1 }], "waitToStart": [{ "id": 1 }] }""", 1, null)] // a duplicate is ignored
    [InlineData("""{ "completeUniqueQuest": [1], "progress": [{ "id": 1 }] }""", 0, null)]
    [InlineData("""{ "progress": [{ "id": 1111, "data": "{\"targetItemID\":9999,\"countLeft\":2,\"dayLeft\":5}" }] }""", 1, "there is no item 9999")]
    [InlineData("""{ "progress": [{ "id": 1111, "data": "{\"targetItemID\":100,\"countLeft\":-2}" }] }""", 1, "countLeft cannot be -2")]
    [InlineData("""{ "progress": [{ "id": 1111, "data": "{" }] }""", 1, "data cannot be read")]
    public void Invalid_quests_in_a_save_are_logged_and_the_game_continues(string save, int activeCount, string? fault)
    {
        List<string> log = [];
        Stage.Current.Log.Written += OnLogWritten;
        Load(JsonNode.Parse(save)!);
        Stage.Current.Log.Written -= OnLogWritten;
        GameEvents.RaiseGameplayStarted();

        Assert.Equal(activeCount, Quests.ActiveQuests.Count);
        if (fault is null) Assert.Empty(log);
        else Assert.Contains(fault, Assert.Single(log));
        Assert.All(Quests.ActiveQuests.OfType<ItemQuestInstance>(),
            static quest => Assert.True(quest is { Target: not null, CountLeft: > 0 }));

        void OnLogWritten(LogLine line) => log.Add(line.Text);
    }

    [Fact]
    public void Cleared_quests_no_longer_react_to_events()
    {
        foreach (QuestData quest in _content.All<QuestData>()) Start(quest);
        Quests.Clear();
        _events.Clear();

        GLOBAL.Player.SetCurrency(Currency.Money, 9000);
        GLOBAL.Player.EquipCostume(CostumeType.Hair, _content.Get<CostumeData>("Bob Pendek"));
        GameEvents.RaiseWorkStarted("Penata Rak");
        GameEvents.RaiseItemsSold();
        foreach (string place in (string[])["Bank", "Area 4"]) _game.GoTo(place);
        for (int i = 0; i < 8; i++) GameEvents.RaiseDayStarted();
        foreach (WorldNpcActor villager in SystemLocator.ActorSystem.worldActors)
        {
            Assert.False(_game.GiveItem(villager.Data.name, "Kopi Susu"));
        }
        Assert.Empty(_events);
    }

    private void OnStarted(IQuestInstance quest) => _events.Add($"{quest.Data} started");
    private void OnCompleted(IQuestInstance quest) => _events.Add($"{quest.Data} done");
    private void OnFailed(IQuestInstance quest) => _events.Add($"{quest.Data} failed");

    private static void Load(JsonNode save)
    {
        Quests.NewGame();
        Quests.Load(save);
    }

    private static QuestData[] WeeklyRequests() =>
        [.. JsonSerializer.SerializeToNode(Quests.Save())!.AsObject()
            .Where(static part => part.Key.StartsWith("weekly", StringComparison.Ordinal))
            .SelectMany(static part => part.Value!.AsArray())
            .Select(static id => Stage.Current.Content.All<QuestData>().Single(quest => quest.id == (int)id!))];

    private int Id(string name) => _content.Get<QuestData>(name).id;

    private IQuestInstance Start(string name) => Start(_content.Get<QuestData>(name));

    /// <summary>Starts a quest and accepts it in the name of the player.</summary>
    private IQuestInstance Start(QuestData quest)
    {
        quest.Start();
        _game.AcceptQuest(quest);
        return Quests.ActiveQuests.Single(instance => instance.Data == quest);
    }

    private IActor Find(string name) => SystemLocator.ActorSystem.FindActor(_content.Get<ActorData>(name))!;
}
