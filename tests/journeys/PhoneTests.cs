/*
 * Plays the phone by tapping widgets by name, then checks the widgets, the game's systems or both.
 * xUnit makes a new instance of the class for each test case, so the constructor begins a separate
 * game and Dispose ends it. Game state is reached through statics such as SystemLocator and
 * GLOBAL.Player, and the helpers at the end look it up at each call, which keeps them valid after
 * a restart. Chat tests register RequestChat first and wait for its answers, because messages
 * arrive over time.
 */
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
    private readonly GameDriver _driver = new();

    public PhoneTests() => _driver.BeginGame();

    public void Dispose() => _driver.Dispose();

    /// <summary>
    /// Tests set the player's coins relative to these prices, so a new price in the content doesn't
    /// break them.
    /// </summary>
    private PhonePrices Prices => _driver.Stage.Content.Get<GlobalData>("GlobalData").phonePrices;

    [Fact]
    public void Phone_counts_unread_message_and_daily_present()
    {
        ReceiveQuestion();
        Assert.Equal(2, _driver.WaitFor<IconButton>("phone").Badge.Count);

        // Opening the chat reads the message without answering it. That takes one off the badge, 2
        // - 1 = 1, and the present remains.
        _driver.Tap("phone").Tap("chat").Tap("Angga").Tap("close");
        Assert.Equal(1, _driver.WaitFor<IconButton>("phone").Badge.Count);
    }

    [Fact]
    public void Chat_continues_after_load_and_answer_starts_quest()
    {
        // Gathers marks from before and after the restart, so the empty check below covers both.
        List<DialogMark> marks = [];
        SystemLocator.ChatSystem.RegisterChat(RequestChat, onMark: marks.Add);
        _driver.WaitUntil(static () => Conversation.Answers is not null);
        // Copied into an array, because Lines is evaluated lazily and would otherwise show the
        // conversation as it is after the load.
        string[] linesBefore = [.. Lines];
        string answer = Conversation.Answers!.Choices[0].Text;
        _driver.Save("Local_0").Restart().Load("Local_0");
        // RequestChat is looked up again here and gives the chat of the restarted game, which
        // needs a listener of its own.
        RequestChat.MarkReached += marks.Add;
        Assert.Empty(marks); // the player can still refuse

        _driver.Tap("phone").Tap("chat").Tap("Angga").Tap(answer).Wait(seconds: 2);
        // The list must match exactly, so a mark that is reported twice fails as well.
        Assert.Equal([DialogMark.QUEST_START], marks);
        // With 3 lines before the restart there must be 5 now: the same 3, the answer and the
        // thanks. A line lost or repeated by the load would shift the comparison.
        Assert.Equal([.. linesBefore, $"> {answer}"], Lines.SkipLast(1)); // the last line thanks the player
    }

    [Fact]
    public void Message_in_open_chat_is_heard_and_counts_as_read()
    {
        SystemLocator.ChatSystem.RegisterChat(RequestChat);
        // The chat is opened before the question is there, so the message arrives while the player
        // is looking at it.
        _driver.Tap("phone").Tap("chat").Tap("Angga").WaitUntil(static () => Conversation.Answers is not null);
        // Checked right after the question arrives, while the sound is still playing.
        Assert.Contains(_driver.Stage.Sounds.Playing, static source => source.Sound == GLOBAL.SoundLibrary.phoneNotif);
        Assert.Null(_driver.Stage.Canvases.Find("notification")); // the chat is open already

        _driver.Tap("back");
        // Single demands that the badge exists even when it counts nothing.
        Assert.Equal(0, _driver.WaitFor<Widget>("Angga").Children.OfType<Badge>().Single().Count);
    }

    [Fact]
    public void Number_key_answers_open_chat()
    {
        ReceiveQuestion();
        // Choices count from 0, so index 1 belongs to the key 2.
        string secondAnswer = Conversation.Answers!.Choices[1].Text;
        // A key press names no widget to wait for, so the half second gives the chat time to open.
        _driver.Tap("phone").Tap("chat").Tap("Angga").Wait(seconds: 0.5f).PressKeys(Key.D2);

        Assert.Contains($"> {secondAnswer}", Lines);
    }

    [Fact]
    public void Pen_marks_contact_until_question_is_withdrawn()
    {
        _driver.Tap("phone").Tap("chat"); // the pen also appears while the list is open
        ReceiveQuestion();
        Assert.True(IsPenShown());

        // Takes the question back without an answer, so the pen has to go although the player did
        // nothing.
        SystemLocator.ChatSystem.Cancel(RequestChat);
        Assert.False(IsPenShown());
    }

    [Fact]
    public void Pen_marks_contact_after_load_until_question_is_answered()
    {
        ReceiveQuestion();
        _driver.Tap("phone").Tap("chat").Tap("Angga").Tap("close"); // reads it, but doesn't answer
        _driver.Save("Local_0").Restart().Load("Local_0").Tap("phone");
        // The pen on the phone's chat button is checked before the list opens, the one beside the
        // contact after it.
        Assert.True(_driver.WaitFor<IconButton>("chat").Find("pen")!.IsVisible);
        _driver.Tap("chat");
        Assert.True(IsPenShown());

        // The answer's text is evaluated after the tap on Angga, and so comes from the loaded
        // conversation.
        _driver.Tap("Angga").Tap(Conversation.Answers!.Choices[^1].Text).Wait(seconds: 2).Tap("back");
        Assert.False(IsPenShown());
    }

    [Fact]
    public void Quest_read_on_notice_board_stays_read_after_load()
    {
        const string debt = "Lunasi Utang Ibu", work = "Cari Kerja Lain";
        _driver.StartQuest(debt);
        // Opening the board marks the quests on it as read. The second quest starts after that and
        // must stay new.
        _driver.OpenNoticeBoard().ClosePanels();
        _driver.StartQuest(work);

        _driver.Save("Local_0").Restart().Load("Local_0");
        IReadOnlyList<IQuestInstance> quests = SystemLocator.QuestSystem.ActiveQuests;
        Assert.Equal([debt, work], quests.Select(static quest => quest.Data.name));
        // Contains is true while a quest is new: false for the debt read on the board, true for
        // the work started later.
        Assert.Equal([false, true], quests.Select(SystemLocator.NotificationState.Quests.Contains)); // whether they are new
    }

    /// <summary>
    /// He is listed if isKnown &amp;&amp; hasArrived &amp;&amp; !hasLeftForGood. The third row
    /// meets all three conditions, and each of the others breaks exactly one.
    /// </summary>
    [Theory]
    [InlineData(false, true, false, false)]
    [InlineData(true, false, false, false)] // hasn't come to the village yet
    [InlineData(true, true, false, true)]
    [InlineData(true, true, true, false)]
    public void Contacts_list_villager_known_from_cutscene_while_he_is_in_village(
        bool isKnown, bool hasArrived, bool hasLeftForGood, bool isListed)
    {
        WorldNpcActor danu = GameDriver.Villager("Pak Danu");
        // The completed cutscene alone has to make him known, as HasMet is not set here.
        if (isKnown) SystemLocator.CutsceneSystem.SetComplete(_driver.Stage.Content.Get<CutsceneGraph>("Amplop Ceria"), Date.Now);
        if (hasArrived) SystemLocator.ActorSystem.UnlockActor(danu.Data);
        if (hasLeftForGood) SystemLocator.ActorSystem.Ban(danu);

        // Some rows expect him to be missing, which would also be true of a list that has not
        // filled yet, hence the wait.
        _driver.Tap("phone").Tap("people").Wait(seconds: 0.5f);
        Assert.Equal(isListed, _driver.CanUse("Pak Danu"));
    }

    [Fact]
    public void Opened_contact_no_longer_counts_as_new()
    {
        WorldNpcActor nina = GameDriver.Villager("Bu Nina");
        // She has to be met to appear among the contacts. The next line makes her new by hand.
        SystemLocator.RelationSystem.Records[nina].HasMet = true;
        SystemLocator.NotificationState.NewActors.Add(nina);

        _driver.Tap("phone").Tap("people").Tap("Bu Nina");
        Assert.False(SystemLocator.NotificationState.NewActors.Contains(nina));
    }

    [Fact]
    public void Guide_pin_on_map_points_to_the_target()
    {
        SceneData target = _driver.SetTime("12:00").Place("Cafe");
        DirectionGuidePool.ShowNow(DirectionGuidePool.Set(target, releaseOnArrival: true));
        _driver.Tap("map").Wait(seconds: 1).WaitFor<Widget>(target.name);
        Element pin = _driver.Stage.Canvases.Find("guidePin")!, cafe = _driver.Stage.Canvases.Find(target.name)!;

        Assert.True(pin.IsVisible);
        // Both points are converted to window coordinates: the centre of the café and the origin
        // of the pin. Only the horizontal distance is compared, and it may be up to 5.
        Assert.Equal(Vector2.Transform(cafe.Size / 2, cafe.ToWindow).X, Vector2.Transform(default, pin.ToWindow).X, tolerance: 5);
    }

    [Fact]
    public void Guide_pin_on_map_covers_no_street_name()
    {
        _driver.SetTime("12:00");
        // Reaches from -46 to 46 in both directions.
        var pinBounds = new Rect(-46, -46, 92, 92); // relative to the centre of the pin
        SceneData[] places = [.. _driver.Stage.Content.All<VillageMap>()[0].points.Keys];
        // Unlocks streets and houses alike, so that the map can be checked with all its places
        // open.
        foreach (SceneData place in places) SystemLocator.EnvironmentSystem.Unlock(place);
        // Streets are no targets here, and the scene where the player already is gets skipped.
        foreach (SceneData house in places.Where(house => !house.IsStreet && house != GLOBAL.CurrentScene))
        {
            DirectionGuidePool.ShowNow(DirectionGuidePool.Set(house, releaseOnArrival: true));
            _driver.Tap("map").Wait(seconds: 1);
            Element pin = _driver.Stage.Canvases.Find("guidePin")!;
            Assert.True(pin.IsVisible);
            // BoundsIn gives the label's bounds in the pin's own coordinates, which is why
            // pinBounds lies around zero.
            Assert.DoesNotContain(places.Where(static street => street.IsStreet), street =>
                _driver.Stage.Canvases.Find(street.name)!.Children.OfType<Label>().Single().BoundsIn(pin).Overlaps(pinBounds));
            // The next round taps the map button again, so the map must be closed first.
            _driver.Tap("close");
        }
    }

    [Fact]
    public void Paid_reroll_changes_open_wishes_of_villager()
    {
        ActorRelation nina = SystemLocator.RelationSystem.Records[GameDriver.Villager("Bu Nina")];
        nina.HasMet = true;
        string wishesBefore = WishesOf(nina);
        // This wish is fulfilled before the reroll and must survive it, while the open ones
        // change.
        ItemData receivedItem = nina.ItemNeeds.At(1).itemData!;
        nina.ItemNeeds.MarkReceived(ItemDatabase.CreateItem(receivedItem, ItemQuality.Biasa)!);
        Price price = Prices.wishes;
        // One coin too few. At a price of 50 the player has 49, and neither the coins nor the
        // wishes may change.
        GLOBAL.Player.SetCurrency(Currency.Money, price.Coin - 1);

        _driver.Tap("phone").Tap("people").Tap("Bu Nina").Tap("reroll").Tap(price);
        Assert.Equal((price.Coin - 1, wishesBefore), (GLOBAL.Player.GetCurrency(Currency.Money), WishesOf(nina)));

        // One coin more than needed, so exactly 1 is left if the price is taken once.
        GLOBAL.Player.SetCurrency(Currency.Money, price.Coin + 1);
        _driver.Tap("ok").Tap(price); // the same choice as before the message
        Assert.Equal((1, receivedItem), (GLOBAL.Player.GetCurrency(Currency.Money), nina.ItemNeeds.At(1).itemData));
        Assert.NotEqual(wishesBefore, WishesOf(nina));
    }

    /// <summary>
    /// The street is where the ride ends, or null if there must be no ride. The player starts with
    /// the price plus extraCoins: with 85 extra, 85 remain after a ride, and with -1 the price
    /// can't be paid.
    /// </summary>
    [Theory]
    [InlineData("Cafe", "12:00", "Area 2", 85)]
    [InlineData("Area 1", "12:00", "Area 1", 85)]
    [InlineData("Cafe", "07:00", null, 85)] // closed
    [InlineData("Tailor", "12:00", null, 85)] // the street is closed
    [InlineData("Rumah Ibu", "12:00", null, 85)] // the player is there already
    [InlineData("Warteg", "12:00", null, -1)] // too few coins
    public void Ride_needs_open_and_reachable_place_and_enough_coins(string place, string time, string? street, int extraCoins)
    {
        int coins = Prices.ride.Coin + extraCoins;
        GLOBAL.Player.SetCurrency(Currency.Money, coins);
        _driver.SetTime(time).Tap("map").TapOnMap(place);

        if (street is not null) _driver.Tap("ride").WaitForArrival(street);
        else if (_driver.CanUse("ride")) _driver.Tap("ride").Wait(seconds: 3);

        Assert.Equal(_driver.Place(street ?? "Rumah Ibu"), GLOBAL.CurrentScene);
        // Without a ride the whole sum must still be there, not just the part above the price.
        Assert.Equal(street is null ? coins : extraCoins, GLOBAL.Player.GetCurrency(Currency.Money));
    }

    [Fact]
    public void Ride_to_building_ends_in_front_of_its_door()
    {
        // Exactly the price, which must be enough.
        GLOBAL.Player.SetCurrency(Currency.Money, Prices.ride.Coin);
        _driver.SetTime("12:00").Tap("map").TapOnMap("Cafe").Tap("ride").WaitForArrival("Area 2");

        // FrontOf searches the gates of the current scene, so it works only after the arrival in
        // Area 2.
        Assert.InRange(Vector2.Distance(FrontOf("Cafe"), GLOBAL.Player.Position), 0, 0.1f);
    }

    [Fact]
    public void Chat_with_open_question_allocates_no_objects_per_frame()
    {
        SystemLocator.ChatSystem.RegisterChat(RequestChat);
        // Rendering is on so that drawing is measured too. The waits let the messages arrive and
        // one-time allocations happen before the count starts.
        _driver.EnableRendering().Wait(seconds: 4).Tap("phone").Tap("chat").Tap("Angga").Wait(seconds: 4);
        long before = GC.GetAllocatedBytesForCurrentThread();

        _driver.Wait(seconds: 10);

        // Ten seconds at 60 frames a second are 600 frames, and the smallest object in a 64-bit
        // process takes 24 bytes, together 14,400. The limit leaves room for a few single objects.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000); // one object a frame would be 14,000 bytes
    }

    [Fact]
    public void Phone_tutorial_enables_only_one_button()
    {
        bool isDone = false;
        // The tutorial is set while the panel is being pushed. Its callback must run once the one
        // enabled button is used.
        UISystem.Panels.Push<GamePlayMenu>(phone => phone.SetTutorial((int)PhoneButton.FastTravel, () => isDone = true));

        _driver.Wait(seconds: 0.5f);
        Assert.False(_driver.CanUse("map"));
        _driver.Tap("ride").WaitFor<Widget>(_driver.Place("Area 1").name); // on the map
        Assert.True(isDone);
    }

    [Fact]
    public void Daily_present_can_be_taken_only_once_a_day()
    {
        // The present may arrive after the phone has opened, so the badge is read again until it
        // counts one.
        _driver.Tap("phone").WaitUntil(() => _driver.WaitFor<IconButton>("gift").Badge.Count == 1);
        // The second tap tries to take the same present twice.
        _driver.Tap("gift").DoubleTap("take");
        string noteToday = ReadNote();
        int coins = GLOBAL.Player.GetCurrency(Currency.Money);
        Assert.NotEqual(0, coins);

        // Leaves the page and opens it again, so that the note is filled anew.
        _driver.Tap("back").Tap("gift");
        string noteTomorrow = ReadNote(); // what the next present will be
        Assert.NotEqual(noteToday, noteTomorrow);

        // A restart brings no second present.
        _driver.Tap("close").Save("Local_0").Restart().Load("Local_0").Tap("phone").Tap("gift");
        Assert.Equal(noteTomorrow, ReadNote());
        Assert.False(_driver.CanUse("take"));
        Assert.Equal(coins, GLOBAL.Player.GetCurrency(Currency.Money));
    }

    [Fact]
    public void Escape_leads_one_step_back_from_every_page()
    {
        // Makes her appear among the contacts for the last check.
        SystemLocator.RelationSystem.Records[GameDriver.Villager("Bu Nina")].HasMet = true;
        _driver.Tap("phone");
        foreach (string page in (string[])["chat", "quest", "people", "ride", "gift", "gallery", "profile", "clothes", "settings"])
        {
            _driver.Tap(page).Wait(seconds: 0.5f).PressKeys(Key.Escape).Wait(seconds: 0.5f);
            // The page's button can be used again only if Escape led back to the phone's first
            // page and didn't close the phone.
            Assert.True(_driver.CanUse(page), $"Escape goes back more than one step from {page}.");
        }
        // A contact lies one level deeper, so Escape must lead to the list and not to the first
        // page.
        _driver.Tap("people").Tap("Bu Nina").PressKeys(Key.Escape).Wait(seconds: 0.5f);
        Assert.True(_driver.CanUse("Bu Nina"));
    }

    [Fact]
    public void A_photo_that_fills_the_screen_closes_by_Escape_or_a_tap_anywhere()
    {
        const string photo = "Pulang";
        // The completed cutscene puts its photo into the gallery.
        SystemLocator.CutsceneSystem.SetComplete(_driver.Stage.Content.Get<CutsceneGraph>(photo), Date.Now);

        _driver.Tap("phone").Tap("gallery").Tap(photo).PressKeys(Key.Escape);
        // Reaching the photo again shows that Escape has closed it. The quick second tap must
        // leave it open, since the picture is tapped afterwards.
        _driver.DoubleTap(photo).Wait(seconds: 0.5f).Tap("picture").WaitFor<Widget>(photo);
    }

    /// <summary>Waits for the text beside the daily present, which comes from the server.</summary>
    private string ReadNote()
    {
        string note = "";
        // The label is searched for at each step, and a missing one counts as empty, so the wait
        // also covers a page that is still opening.
        _driver.WaitUntil(() => (note = (_driver.Stage.Canvases.Find("rewardNote") as Label)?.Text ?? "") != "");
        return note;
    }

    private Vector2 FrontOf(string place) => GLOBAL.CurrentScene.gatesDic[_driver.Place(place)];

    /// <summary>
    /// Joins the wishes in their order, so a change of any one of them changes the text.
    /// </summary>
    private static string WishesOf(ActorRelation villager) =>
        string.Join(", ", Enumerable.Range(0, villager.ItemNeeds.Count).Select(index => villager.ItemNeeds.At(index).itemData));

    /// <summary>
    /// Looked up at each use, because a chat kept from before a restart would belong to the old
    /// game.
    /// </summary>
    private ChatGraph RequestChat =>
        SystemLocator.ChatSystem.Find(_driver.Stage.Content.Get<QuestData>("Senter untuk Angga"), ChatReason.Start)!;

    /// <summary>Lets Angga ask for something in a message.</summary>
    private void ReceiveQuestion()
    {
        SystemLocator.ChatSystem.RegisterChat(RequestChat);
        _driver.WaitUntil(static () => Conversation.Answers is not null);
    }

    /// <summary>Whether a pen beside the contact tells that a question is open.</summary>
    private bool IsPenShown() => _driver.Wait(seconds: 0.1f).WaitFor<ChatRootSlot>("Angga").Find("pen")!.IsVisible;

    /// <summary>
    /// These tests register a single chat, so the first conversation is Angga's. First throws if
    /// there is none, so register the chat before using this.
    /// </summary>
    private static ChatConversation Conversation => SystemLocator.ChatSystem.Conversations.First().Value;
    private static IEnumerable<string> Lines => Conversation.Lines.Select(static line => line.isPlayer ? $"> {line.text}" : line.text);
}
