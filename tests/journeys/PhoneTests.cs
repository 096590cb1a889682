using System.Numerics;
using actor;
using audio;
using chat;
using core;
using cutscene;
using dialog;
using economy;
using environment;
using flows;
using item;
using phone;
using quest;
using relation;
using screens;
using time;
using userInterface;

namespace journeys;

/// <summary>What she does on her phone.</summary>
public sealed class PhoneTests : IDisposable
{
    private readonly Play _play = new();

    public PhoneTests() => _play.BeginGame();

    public void Dispose() => _play.Dispose();

    private PhonePrices Prices => _play.Stage.Content.Get<GlobalData>("GlobalData").phonePrices;

    [Fact]
    public void She_reads_a_message_goes_on_with_it_after_a_load_and_answers()
    {
        List<DialogMark> marks = [];
        SystemLocator.ChatSystem.RegisterChat(Request, onMark: marks.Add);
        _play.WaitUntil(static () => Letters.Answers is not null);
        Assert.Equal(2, _play.See<IconButton>("phone").Badge.Count); // today's present waits, too
        string[] written = [.. Lines];
        string answer = Letters.Answers!.Choices[0].Text;

        _play.Tap("phone").Tap("chat").Tap("Angga").See<Choice>(answer);
        Assert.Empty(marks); // she can still refuse
        _play.Tap("close").Save("Local_0").Restart().Load("Local_0");
        Assert.Equal(1, _play.See<IconButton>("phone").Badge.Count); // he still waits for her answer, but she has read it
        Request.MarkReached += marks.Add;

        _play.Tap("phone").Tap("chat").Tap("Angga").Tap(answer).Wait(seconds: 2);

        Assert.Equal([DialogMark.QUEST_START], marks);
        Assert.Equal([.. written, $"> {answer}"], Lines.SkipLast(1)); // he thanks her
        _play.Tap("close");
        Assert.Equal(1, _play.See<IconButton>("phone").Badge.Count);
    }

    [Fact]
    public void Who_writes_while_she_looks_stands_there_at_once_and_a_number_answers_him()
    {
        SystemLocator.ChatSystem.RegisterChat(Request);
        _play.Tap("phone").Tap("chat").Tap("Angga").WaitUntil(static () => Letters.Answers is not null);
        Assert.Contains(_play.Stage.Sounds.Playing, static one => one.Sound == GLOBAL.SoundLibrary.phoneNotif);
        Assert.Null(_play.Stage.Canvases.Find("notification")); // she reads it already
        string answer = Letters.Answers!.Choices[1].Text;
        _play.Wait(seconds: 0.5f).Strike(Key.D2);

        Assert.Contains($"> {answer}", Lines);

        _play.Wait(seconds: 4).Tap("back");
        Assert.Equal(0, _play.See<Widget>("Angga").Children.OfType<Badge>().Single().Count); // she has read it all
    }

    [Fact]
    public void A_pen_stands_beside_whoever_waits_for_her_answer_until_he_has_it_or_waits_no_longer()
    {
        _play.Tap("phone").Tap("chat");
        SystemLocator.ChatSystem.RegisterChat(Request);
        _play.WaitUntil(static () => Letters.Answers is not null);
        Assert.True(HasPen); // it comes while she looks
        SystemLocator.ChatSystem.Withdraw(Request);
        Assert.False(HasPen);

        SystemLocator.ChatSystem.RegisterChat(Request);
        _play.WaitUntil(static () => Letters.Answers is not null).Tap("Angga").Tap("back");
        Assert.True(HasPen); // she has only read it
        _play.Tap("close").Save("Local_0").Restart().Load("Local_0").Tap("phone");
        Assert.True(_play.See<IconButton>("chat").Find("pen")!.IsVisible);
        _play.Tap("chat");
        Assert.True(HasPen);

        _play.Tap("Angga").Tap(Letters.Answers!.Choices[^1].Text).Wait(seconds: 2).Tap("back");
        Assert.False(HasPen);
    }

    [Fact]
    public void What_she_has_read_on_her_board_stays_read_after_a_load()
    {
        const string debt = "Lunasi Utang Ibu", work = "Cari Kerja Lain";
        SystemLocator.QuestSystem.StartQuest(_play.Stage.Content.Get<QuestData>(debt));
        _play.Tap("phone").Tap("quest").Tap("close").Tap("close");
        SystemLocator.QuestSystem.StartQuest(_play.Stage.Content.Get<QuestData>(work));

        _play.Save("Local_0").Restart().Load("Local_0");
        Assert.Equal([(debt, false), (work, true)], from quest in SystemLocator.QuestSystem.ActiveQuests
                                                    select (quest.Data.name, SystemLocator.NotificationState.Quests.Contains(quest)));
    }

    [Fact]
    public void She_knows_whoever_has_spoken_to_her_in_a_scene_and_sees_that_a_present_waits()
    {
        CutsceneGraph scene = _play.Stage.Content.Get<CutsceneGraph>("Amplop Ceria");
        _play.Tap("phone").WaitUntil(() => _play.See<IconButton>("gift").Badge.Count == 1);
        Assert.False(_play.Tap("people").Has("Pak Danu"));

        SystemLocator.CutsceneSystem.SetComplete(scene, Date.Now);
        WorldNpcActor danu = Play.Villager("Pak Danu");
        Assert.False(_play.Tap("close").Tap("phone").Tap("people").Has("Pak Danu")); // he has not come yet
        SystemLocator.ActorSystem.UnlockActor(danu.Data);
        Assert.True(_play.Tap("close").Tap("phone").Tap("people").Has("Pak Danu"));

        SystemLocator.NotificationState.NewActors.Add(danu);
        _play.Tap("Pak Danu");
        Assert.False(SystemLocator.NotificationState.NewActors.Contains(danu));

        SystemLocator.ActorSystem.Ban(danu); // nobody rings him up any more
        Assert.False(_play.Tap("close").Tap("phone").Tap("people").Has("Pak Danu"));
    }

    [Fact]
    public void The_flower_that_leads_her_stands_on_the_map_over_the_same_place()
    {
        SceneData goal = _play.At("12:00").Place("Cafe");
        DirectionGuidePool.Follow(DirectionGuidePool.Set(goal, releaseOnArrival: true));
        _play.Tap("map").Wait(seconds: 1).See<Widget>(goal.name);
        Element way = _play.Stage.Canvases.Find("way")!, cafe = _play.Stage.Canvases.Find(goal.name)!;

        Assert.True(way.IsVisible);
        Assert.Equal(Vector2.Transform(cafe.Size / 2, cafe.ToWindow).X, Vector2.Transform(default, way.ToWindow).X, tolerance: 5);
    }

    [Fact]
    public void No_pin_over_a_house_hides_the_name_of_a_street()
    {
        _play.At("12:00");
        var flower = new Rect(-46, -46, 92, 92); // from its middle
        SceneData[] places = [.. _play.Stage.Content.All<VillageMap>()[0].points.Keys];
        foreach (SceneData place in places) SystemLocator.EnvironmentSystem.Unlock(place);
        foreach (SceneData house in places.Where(house => !house.IsOutdoors && house != GLOBAL.CurrentScene))
        {
            DirectionGuidePool.Follow(DirectionGuidePool.Set(house, releaseOnArrival: true));
            _play.Tap("map").Wait(seconds: 1);
            Element way = _play.Stage.Canvases.Find("way")!;
            Assert.True(way.IsVisible);
            Assert.DoesNotContain(places.Where(static street => street.IsOutdoors), street =>
                _play.Stage.Canvases.Find(street.name)!.Children.OfType<Label>().Single().SeenFrom(way).Overlaps(flower));
            _play.Tap("close");
        }
    }

    [Fact]
    public void Whom_she_has_met_may_wish_for_other_things_if_she_pays()
    {
        ActorRelation nina = SystemLocator.RelationSystem.Records[Play.Villager("Bu Nina")];
        nina.HasMet = true;
        string wanted = Wishes(nina);
        ItemData given = nina.ItemNeeds.At(1).itemData!;
        nina.ItemNeeds.MarkReceived(ItemDatabase.CreateItem(given, ItemQuality.Biasa)!);
        Price price = Prices.wishes;
        GLOBAL.Player.SetCurrency(Currency.Money, price.Coin - 1);

        _play.Tap("phone").Tap("people").Tap("Bu Nina").Tap("reroll").Tap(price);
        Assert.Equal((price.Coin - 1, wanted), (GLOBAL.Player.GetCurrency(Currency.Money), Wishes(nina)));

        GLOBAL.Player.SetCurrency(Currency.Money, price.Coin + 1);
        _play.Tap("ok").Tap(price); // she has read why, and has her choice again
        Assert.Equal((1, given), (GLOBAL.Player.GetCurrency(Currency.Money), nina.ItemNeeds.At(1).itemData));
        Assert.NotEqual(wanted, Wishes(nina));
    }

    [Theory]
    [InlineData("Cafe", "12:00", "Area 2", 85)]
    [InlineData("Area 1", "12:00", "Area 1", 85)]
    [InlineData("Cafe", "07:00", null, 85)] // closed
    [InlineData("Tailor", "12:00", null, 85)] // nobody gets through the street
    [InlineData("Rumah Ibu", "12:00", null, 85)] // there she is
    [InlineData("Warteg", "12:00", null, -1)] // too little for him
    public void Mang_Pepeng_takes_her_to_whatever_is_open(string place, string time, string? street, int change)
    {
        int coins = Prices.ride.Coin + change;
        GLOBAL.Player.SetCurrency(Currency.Money, coins);
        _play.At(time).Tap("map").Tap("so_Scene - " + place);

        if (street is not null) _play.Tap("ride").Arrive(street);
        else if (_play.Has("ride")) _play.Tap("ride").Wait(seconds: 3);

        Assert.Equal($"so_Scene - {street ?? "Rumah Ibu"}", GLOBAL.CurrentScene.name);
        Assert.Equal(street is null ? coins : change, GLOBAL.Player.GetCurrency(Currency.Money));
        if (place == "Cafe" && street is not null) Assert.True(Vector2.Distance(FrontOf(place), GLOBAL.Player.Position) < 0.1f);
    }

    [Fact]
    public void A_message_that_waits_for_her_answer_costs_nothing()
    {
        SystemLocator.ChatSystem.RegisterChat(Request);
        _play.Watch().Wait(seconds: 4).Tap("phone").Tap("chat").Tap("Angga").Wait(seconds: 4);
        long before = GC.GetAllocatedBytesForCurrentThread();

        _play.Wait(seconds: 10);

        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000); // one object a frame would be 14,000 bytes
    }

    [Fact]
    public void Who_is_shown_a_button_can_press_no_other()
    {
        bool isDone = false;
        UISystem.Panels.Push<GamePlayMenu>(phone => phone.SetTutorial((int)PhoneButton.FastTravel, () => isDone = true));

        Assert.False(_play.Wait(seconds: 0.5f).Has("map"));
        _play.Tap("ride").See<Widget>("so_Scene - Area 1");
        Assert.True(isDone);
    }

    [Fact]
    public void There_is_one_present_a_day()
    {
        int coins = GLOBAL.Player.GetCurrency(Currency.Money);
        _play.Tap("phone").Tap("gift").DoubleTap("take");
        string found = ReadNote();
        int purse = GLOBAL.Player.GetCurrency(Currency.Money);
        Assert.True(purse > coins);

        _play.Tap("back").Tap("gift");
        string tomorrow = ReadNote();
        Assert.NotEqual(found, tomorrow);
        _play.Tap("close").Save("Local_0").Restart().Load("Local_0").Tap("phone").Tap("gift");
        Assert.Equal(tomorrow, ReadNote());
        Assert.False(_play.Has("take"));
        Assert.Equal(purse, GLOBAL.Player.GetCurrency(Currency.Money));
    }

    [Fact]
    public void Escape_leads_one_step_back_from_every_page()
    {
        SystemLocator.RelationSystem.Records[Play.Villager("Bu Nina")].HasMet = true;
        _play.Tap("phone");
        foreach (string page in (string[])["chat", "quest", "people", "ride", "gift", "gallery", "profile", "clothes", "settings"])
        {
            _play.Tap(page).Wait(seconds: 0.5f).Strike(Key.Escape).Wait(seconds: 0.5f);
            Assert.True(_play.Has(page), $"Escape leads too far from {page}.");
        }
        _play.Tap("people").Tap("Bu Nina").Strike(Key.Escape).Wait(seconds: 0.5f);
        Assert.True(_play.Has("Bu Nina"));
    }

    [Fact]
    public void A_photo_that_fills_the_screen_closes_by_Escape_or_a_tap_anywhere()
    {
        const string photo = "Pulang";
        SystemLocator.CutsceneSystem.SetComplete(_play.Stage.Content.Get<CutsceneGraph>(photo), Date.Now);

        _play.Tap("phone").Tap("gallery").Tap(photo).Strike(Key.Escape);
        _play.DoubleTap(photo).Wait(seconds: 0.5f).Tap("picture").See<Widget>(photo);
    }

    /// <summary>It comes with the answer of the server.</summary>
    private string ReadNote()
    {
        string note = "";
        _play.WaitUntil(() => (note = (_play.Stage.Canvases.Find("presentNote") as Label)?.Text ?? "") != "");
        return note;
    }

    private Vector2 FrontOf(string place) => GLOBAL.CurrentScene.gatesDic[_play.Place(place)];

    private static string Wishes(ActorRelation villager) =>
        string.Join(", ", Enumerable.Range(0, villager.ItemNeeds.Count).Select(place => villager.ItemNeeds.At(place).itemData));

    private ChatGraph Request => SystemLocator.ChatSystem.Find(_play.Stage.Content.Get<QuestData>("Senter untuk Angga"), "start")!;

    private bool HasPen => _play.Wait(seconds: 0.1f).See<ChatRootSlot>("Angga").Find("pen")!.IsVisible;

    private static ChatConversation Letters => SystemLocator.ChatSystem.Conversations.First().Value;
    private static IEnumerable<string> Lines => Letters.Lines.Select(static line => line.isPlayer ? $"> {line.text}" : line.text);
}
