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

/// <summary>The phone: chats, quests, contacts, map, rides, daily present and gallery.</summary>
public sealed class PhoneTests : IDisposable
{
    private readonly Play _play = new();

    public PhoneTests() => _play.BeginGame();

    public void Dispose() => _play.Dispose();

    private PhonePrices Prices => _play.Stage.Content.Get<GlobalData>("GlobalData").phonePrices;

    [Fact]
    public void Chat_continues_after_load_and_answer_starts_quest()
    {
        List<DialogMark> marks = [];
        SystemLocator.ChatSystem.RegisterChat(Request, onMark: marks.Add);
        _play.WaitUntil(static () => Conversation.Answers is not null);
        Assert.Equal(2, _play.See<IconButton>("phone").Badge.Count); // the message and the daily present
        string[] written = [.. Lines];
        string answer = Conversation.Answers!.Choices[0].Text;

        _play.Tap("phone").Tap("chat").Tap("Angga").See<Choice>(answer);
        Assert.Empty(marks); // the player can still refuse
        _play.Tap("close").Save("Local_0").Restart().Load("Local_0");
        Assert.Equal(1, _play.See<IconButton>("phone").Badge.Count); // only the message has been read
        Request.MarkReached += marks.Add;

        _play.Tap("phone").Tap("chat").Tap("Angga").Tap(answer).Wait(seconds: 2);

        Assert.Equal([DialogMark.QUEST_START], marks);
        Assert.Equal([.. written, $"> {answer}"], Lines.SkipLast(1)); // the last line thanks the player
        _play.Tap("close");
        Assert.Equal(1, _play.See<IconButton>("phone").Badge.Count);
    }

    [Fact]
    public void Message_in_open_chat_counts_as_read_and_number_key_answers_it()
    {
        SystemLocator.ChatSystem.RegisterChat(Request);
        _play.Tap("phone").Tap("chat").Tap("Angga").WaitUntil(static () => Conversation.Answers is not null);
        Assert.Contains(_play.Stage.Sounds.Playing, static one => one.Sound == GLOBAL.SoundLibrary.phoneNotif);
        Assert.Null(_play.Stage.Canvases.Find("notification")); // the chat is open already
        string answer = Conversation.Answers!.Choices[1].Text;
        _play.Wait(seconds: 0.5f).Strike(Key.D2);

        Assert.Contains($"> {answer}", Lines);

        _play.Wait(seconds: 4).Tap("back");
        Assert.Equal(0, _play.See<Widget>("Angga").Children.OfType<Badge>().Single().Count); // all messages are read
    }

    [Fact]
    public void Pen_marks_contact_until_question_is_answered_or_withdrawn()
    {
        _play.Tap("phone").Tap("chat");
        SystemLocator.ChatSystem.RegisterChat(Request);
        _play.WaitUntil(static () => Conversation.Answers is not null);
        Assert.True(HasPen); // appears while the list is open
        SystemLocator.ChatSystem.Cancel(Request);
        Assert.False(HasPen);

        SystemLocator.ChatSystem.RegisterChat(Request);
        _play.WaitUntil(static () => Conversation.Answers is not null).Tap("Angga").Tap("back");
        Assert.True(HasPen); // read, but not answered
        _play.Tap("close").Save("Local_0").Restart().Load("Local_0").Tap("phone");
        Assert.True(_play.See<IconButton>("chat").Find("pen")!.IsVisible);
        _play.Tap("chat");
        Assert.True(HasPen);

        _play.Tap("Angga").Tap(Conversation.Answers!.Choices[^1].Text).Wait(seconds: 2).Tap("back");
        Assert.False(HasPen);
    }

    [Fact]
    public void Quest_read_on_notice_board_stays_read_after_load()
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
    public void Contacts_list_villagers_known_from_cutscenes_while_they_are_in_village()
    {
        CutsceneGraph scene = _play.Stage.Content.Get<CutsceneGraph>("Amplop Ceria");
        _play.Tap("phone").WaitUntil(() => _play.See<IconButton>("gift").Badge.Count == 1);
        Assert.False(_play.Tap("people").Has("Pak Danu"));

        SystemLocator.CutsceneSystem.SetComplete(scene, Date.Now);
        WorldNpcActor danu = Play.Villager("Pak Danu");
        Assert.False(_play.Tap("close").Tap("phone").Tap("people").Has("Pak Danu")); // not in the village yet
        SystemLocator.ActorSystem.UnlockActor(danu.Data);
        Assert.True(_play.Tap("close").Tap("phone").Tap("people").Has("Pak Danu"));

        SystemLocator.NotificationState.NewActors.Add(danu);
        _play.Tap("Pak Danu");
        Assert.False(SystemLocator.NotificationState.NewActors.Contains(danu));

        SystemLocator.ActorSystem.Ban(danu); // has left the village for good
        Assert.False(_play.Tap("close").Tap("phone").Tap("people").Has("Pak Danu"));
    }

    [Fact]
    public void Guide_pin_on_map_points_to_the_target()
    {
        SceneData goal = _play.At("12:00").Place("Cafe");
        DirectionGuidePool.Follow(DirectionGuidePool.Set(goal, releaseOnArrival: true));
        _play.Tap("map").Wait(seconds: 1).See<Widget>(goal.name);
        Element way = _play.Stage.Canvases.Find("way")!, cafe = _play.Stage.Canvases.Find(goal.name)!;

        Assert.True(way.IsVisible);
        Assert.Equal(Vector2.Transform(cafe.Size / 2, cafe.ToWindow).X, Vector2.Transform(default, way.ToWindow).X, tolerance: 5);
    }

    [Fact]
    public void Guide_pin_on_map_covers_no_street_name()
    {
        _play.At("12:00");
        var flower = new Rect(-46, -46, 92, 92); // relative to the center of the pin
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
    public void Paid_reroll_changes_open_wishes_of_villager()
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
        _play.Tap("ok").Tap(price); // the same choice as before the message
        Assert.Equal((1, given), (GLOBAL.Player.GetCurrency(Currency.Money), nina.ItemNeeds.At(1).itemData));
        Assert.NotEqual(wanted, Wishes(nina));
    }

    [Theory]
    [InlineData("Cafe", "12:00", "Area 2", 85)]
    [InlineData("Area 1", "12:00", "Area 1", 85)]
    [InlineData("Cafe", "07:00", null, 85)] // closed
    [InlineData("Tailor", "12:00", null, 85)] // the street is closed
    [InlineData("Rumah Ibu", "12:00", null, 85)] // the player is there already
    [InlineData("Warteg", "12:00", null, -1)] // too few coins
    public void Ride_needs_open_and_reachable_place_and_enough_coins(string place, string time, string? street, int change)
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
    public void Chat_with_open_question_allocates_no_objects_per_frame()
    {
        SystemLocator.ChatSystem.RegisterChat(Request);
        _play.Watch().Wait(seconds: 4).Tap("phone").Tap("chat").Tap("Angga").Wait(seconds: 4);
        long before = GC.GetAllocatedBytesForCurrentThread();

        _play.Wait(seconds: 10);

        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000); // one object a frame would be 14,000 bytes
    }

    [Fact]
    public void Phone_tutorial_enables_only_one_button()
    {
        bool isDone = false;
        UISystem.Panels.Push<GamePlayMenu>(phone => phone.SetTutorial((int)PhoneButton.FastTravel, () => isDone = true));

        Assert.False(_play.Wait(seconds: 0.5f).Has("map"));
        _play.Tap("ride").See<Widget>("so_Scene - Area 1");
        Assert.True(isDone);
    }

    [Fact]
    public void Daily_present_can_be_taken_only_once_a_day()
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
            Assert.True(_play.Has(page), $"Escape goes back more than one step from {page}.");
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

    /// <summary>Waits for the text beside the daily present, which comes from the server.</summary>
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

    private static ChatConversation Conversation => SystemLocator.ChatSystem.Conversations.First().Value;
    private static IEnumerable<string> Lines => Conversation.Lines.Select(static line => line.isPlayer ? $"> {line.text}" : line.text);
}
