/*
 * Plays the game through GameDriver and checks what villagers say, when a dialogue ends and what
 * it leaves behind. The constructor starts a game on a Sunday morning and subscribes to the
 * presenter, whose events fill _shownPages and _shownChoices. The tests then tap villagers and
 * read these two fields to learn what is on the screen. TalkWith plays a dialogue to its end and
 * returns the first page, so two dialogues are told apart by comparing their first pages. After a
 * restart, RecordDialogs has to run again before anything else is read.
 */
using System.Numerics;
using actor;
using core;
using cutscene;
using dialog;
using economy;
using player;
using relation;
using rules;
using time;
using userInterface;

namespace journeys;

/// <summary>Dialogues with villagers: greetings, answers, and what interrupts them.</summary>
public sealed class VillagerDialogTests : IDisposable
{
    // Where the villagers are on a Sunday.
    private static readonly (string Hour, string Place, string[] Villagers)[] s_sundayPlaces =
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

    // With these words, the mother mentions Pak Danu, who comes on Tuesdays.
    private const string Tuesday = "Hari Selasa!";

    private readonly GameDriver _driver = new();
    /// <summary>
    /// Page texts in the order shown. Only TalkWith and one test clear the list, so without them
    /// index 0 is the first page since the test began.
    /// </summary>
    private readonly List<string> _shownPages = [];
    /// <summary>
    /// The choices shown last, or null before the first ones and after the presenter's Closed
    /// event. The helpers use it to decide between tapping an answer and turning the page.
    /// </summary>
    private DialogChoiceSet? _shownChoices;

    public VillagerDialogTests()
    {
        // The game must have begun before RecordDialogs, which takes the presenter from the
        // running DialogSystem.
        _driver.BeginGame().UnlockAllVillagers();
        // 7 January is a Sunday, as 8 and 15 January are used as Mondays below. The places in
        // s_sundayPlaces depend on this date.
        SystemLocator.GameClock.Set(Time.Parse("10:30"), new Date(7, Month.Jan, 1));
        RecordDialogs();
    }

    /// <summary>
    /// Looked up at each use, so after a restart it gives the presenter of the current
    /// DialogSystem.
    /// </summary>
    private static IDialogPresenter Presenter => SystemLocator.DialogSystem.Presenter;

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void Each_villager_greets_player_only_once_and_gives_points_once_a_day()
    {
        HashSet<string> greetings = [];
        foreach ((string hour, string place, string[] villagers) in s_sundayPlaces)
        {
            // The hour is set again after the trip, so the talks begin at the hour in the table
            // even if the clock has moved on the way.
            _driver.SetTime(hour).FastTravelTo(place).SetTime(hour);
            foreach (string name in villagers)
            {
                string greeting = TalkWith(name);
                greetings.Add(greeting);
                // The second dialogue of the day must open with another page than the greeting.
                Assert.NotEqual(greeting, TalkWith(name));
                bool isAntagonist = name is "Mama" or "Tiara" or "Olivia"; // no points for talking with them
                // Both dialogues are over by now, so 5 means that only one of them gave points;
                // two would have made 10.
                Assert.Equal(isAntagonist ? 0 : 5, RelationWith(name));
            }
        }
        // The set drops duplicates. The table has 20 names, so two villagers with the same
        // greeting would leave 19. A new villager must be added to the table too, or the counts
        // differ.
        Assert.Equal(SystemLocator.ActorSystem.worldActors.Count, greetings.Count); // each has a greeting of his own
    }

    [Fact]
    public void Villager_who_has_greeted_player_remembers_it_after_load()
    {
        _driver.FastTravelTo("Area 2").SetTime("10:30");
        string greeting = TalkWith("Angga");

        _driver.Save("Local_0").Restart().Load("Local_0");
        // The handlers from the constructor belong to the presenter before the restart, so new
        // ones are needed for the pages to reach _shownPages.
        RecordDialogs();
        Assert.NotEqual(greeting, TalkWith("Angga"));
        Assert.Equal(5, RelationWith("Angga")); // points only for one dialogue a day
    }

    /// <summary>A villager known from a cutscene counts as met, but the first dialogue must still begin with a greeting.</summary>
    [Theory]
    [InlineData("Angga", "Kantor Polisi", "16:30", "Angga FirstMeet")]
    [InlineData("Tiara", "Area 2", "10:30", "Kabar Pelundi")]
    [InlineData("Olivia", "Area 2", "10:30", "Enam Koper")]
    [InlineData("Pak Danu", "Bank", "09:30", "Amplop Ceria", "Utang")]
    public void Villager_known_from_cutscene_still_greets_player_at_first(string name, string place, string hour, params string[] cutscenes)
    {
        // The cutscenes are dated with the current Sunday, before the clock moves on, so they lie
        // one day back when the dialogue begins.
        foreach (string cutscene in cutscenes)
        {
            SystemLocator.CutsceneSystem.SetComplete(_driver.Stage.Content.Get<CutsceneGraph>(cutscene), Date.Now);
        }
        SystemLocator.RelationSystem.Records[GameDriver.Villager(name)].HasMet = true;
        SystemLocator.GameClock.Set(Time.Parse(hour), Date.Tomorrow); // a Monday
        _driver.FastTravelTo(place).SetTime(hour);

        string greeting = TalkWith(name);
        // Checked between the two dialogues: the first one must have counted the greeting, exactly
        // once.
        Assert.Equal(1, GLOBAL.AppBlackboard[$"Salam {name}"]!.Encounter);
        Assert.NotEqual(greeting, TalkWith(name));
    }

    [Fact]
    public void Villagers_talk_about_feast_on_next_day_and_then_of_something_else()
    {
        // 6 January is the day before the Sunday on which the constructor sets the clock.
        SystemLocator.CutsceneSystem.SetComplete(_driver.Stage.Content.Get<CutsceneGraph>("Rebut Kursi"), new Date(6, Month.Jan, 1));
        _driver.FastTravelTo("Area 2").SetTime("10:30");
        // Takes the last entry of the table, which must therefore remain the one for Area 2.
        foreach (string name in s_sundayPlaces[^1].Villagers)
        {
            // Uses up the greeting. The next two dialogues are compared with each other: the
            // second of the day must open differently from the third.
            TalkWith(name);
            Assert.NotEqual(TalkWith(name), TalkWith(name));
        }
    }

    [Fact]
    public void Mother_mentions_visitor_every_Tuesday_but_only_once_a_day()
    {
        SystemLocator.CutsceneSystem.SetComplete(_driver.Stage.Content.Get<CutsceneGraph>("Amplop Ceria"), new Date(2, Month.Jan, 1));
        _driver.FastTravelTo("Rumah Ibu").SetTime("13:30");
        TalkWith("Mama"); // the greeting comes first
        // The helper sleeps after these Mondays, so the mother is asked on Tuesday 9 and Tuesday
        // 16 January. The second round shows that the remark comes back after a week.
        foreach (int monday in (int[])[8, 15])
        {
            Assert.StartsWith(Tuesday, TalkWithMotherOnTheDayAfter(monday));
            // Still the same Tuesday. Only the first page is checked, as TalkWith returns no more.
            Assert.DoesNotContain(Tuesday, TalkWith("Mama"));
        }
    }

    [Fact]
    public void Mother_gives_comfort_after_break_up_before_she_mentions_visitor()
    {
        SystemLocator.CutsceneSystem.SetComplete(_driver.Stage.Content.Get<CutsceneGraph>("Amplop Ceria"), new Date(2, Month.Jan, 1));
        _driver.FastTravelTo("Rumah Ibu").SetTime("13:30");
        TalkWith("Mama"); // the greeting comes first
        // The clock still shows 7 January here. The helper moves it to the evening of the 15th and
        // then to Tuesday the 16th, so the break-up is one day old when the mother speaks.
        SystemLocator.CutsceneSystem.SetComplete(_driver.Stage.Content.Get<CutsceneGraph>("Reza BigBreak"), new Date(15, Month.Jan, 1));

        Assert.DoesNotContain(Tuesday, TalkWithMotherOnTheDayAfter(monday: 15));
        // The comfort took the first dialogue of the day but must not use up the remark about the
        // visitor, which follows in the second.
        Assert.StartsWith(Tuesday, TalkWith("Mama"));
    }

    [Fact]
    public void Silence_until_time_limit_counts_as_answer()
    {
        _driver.FastTravelTo("Area 2").SetTime("10:30");
        // Answers are random, so it isn't known when the timed question comes. The loop reads on,
        // and starts a new dialogue whenever one has ended, until a question with a limit is open.
        while (_shownChoices is not { TimeLimit: > 0 }) // most questions have no time limit
        {
            if (Presenter.IsSpeaking) ContinueDialog();
            else StartDialog("Tiara");
        }
        Time questionTime = Time.Now;
        int pageCount = _shownPages.Count;
        // Half a second before the limit the question must still be open. The next wait of one
        // second then ends half a second after the limit.
        _driver.Wait(_shownChoices.TimeLimit - 0.5f);
        Assert.NotNull(_shownChoices);

        _driver.Wait(seconds: 1);
        // Exactly one more page: the silence was taken as an answer, and the following page waits
        // for a tap.
        Assert.Equal(pageCount + 1, _shownPages.Count); // Tiara goes on
        // The game clock stands still during a dialogue, although the time limit runs.
        Assert.Equal(questionTime, Time.Now);
    }

    [Fact]
    public void Unaffordable_answer_shows_missing_coins_and_works_later()
    {
        const string Fine = "Ini dendanya.";
        _driver.SetTime("13:30").FastTravelTo("Cafe");
        TalkUntilQuestion("Sekar");
        _driver.Tap(Fine);
        // The button is still found by the words of the answer, while its text now tells the
        // missing sum. The answer costs 5 and the player has no coins yet.
        Assert.Equal("Koinmu kurang 5.", _driver.WaitFor<ChoiceButton>(Fine).Text); // "Coins still missing: 5"
        Assert.NotNull(_shownChoices);

        // Leaving the place breaks off the dialogue with its question open, so the same question
        // can be reached again.
        _driver.FastTravelTo("Area 2").FastTravelTo("Cafe"); // an interrupted dialogue doesn't count
        GLOBAL.Player.SetCurrency(Currency.Money, 7);
        TalkUntilQuestion("Sekar");
        _driver.Tap(Fine).Wait(seconds: 0.1f);
        // 7 coins less the price of 5.
        Assert.Equal(2, GLOBAL.Player.GetCurrency(Currency.Money));
        Assert.StartsWith("<i>Belum pernah ada yang bayar.", _shownPages[^1]); // italics: Sekar whispers
    }

    [Fact]
    public void Notification_waits_while_received_item_is_shown()
    {
        StoryFacts.OwnsHouse.Encounter = 1; // Bu Nina gives rice for the new house
        _driver.FastTravelTo("Warteg");
        // The gift may come in a later dialogue than the first, so the loop talks with her again
        // until the pop-up opens.
        while (!UISystem.HasOpenPopUp)
        {
            if (Presenter.IsSpeaking) ContinueDialog();
            else StartDialog("Bu Nina");
        }
        SystemLocator.UISystem.Notify("Eh!", icon: null);
        _driver.Wait(seconds: 2);
        // Two seconds have passed with the pop-up open, and the notification must still be held
        // back.
        Assert.Empty(SystemLocator.UISystem.VisibleNotifications);

        _driver.Tap("ok").Wait(seconds: 0.5f);
        // The gift came in the middle of a dialogue, which is read to its end before the
        // notification is expected.
        ReadToEnd();
        _driver.Wait(seconds: 1);
        Assert.Single(SystemLocator.UISystem.VisibleNotifications);
    }

    // The player character falls asleep at 2:00, and the stall has closed by 23:30.
    [Theory]
    [InlineData("Mama", "Rumah Ibu", "01:50", "02:00")]
    [InlineData("Bu Nina", "Warteg", "20:30", "23:30")]
    public void Dialogue_interrupted_by_late_hour_starts_again_next_time(string name, string place, string startTime, string endTime)
    {
        _driver.SetTime("19:00").FastTravelTo(place).SetTime(startTime);
        StartDialog(name);
        // The first page has to be on the screen before it is read from the list, which was empty
        // until now.
        _driver.WaitFor<Widget>("talk");
        string greeting = _shownPages[0];
        // The clock jumps to the late hour while the dialogue is open. The tap on "ok" and the
        // wait let the interruption run its course before the state is checked.
        _driver.SetTime(endTime).Tap("ok").Wait(seconds: 4);
        Assert.True(_driver.IsInVillage);
        Assert.False(Presenter.IsSpeaking);
        // A dialogue stops the clock, so one that is broken off must set it going again.
        Assert.True(SystemLocator.GameClock.IsRunning);

        // The villager's place is read only after the clock has been set to 12:00, as C# evaluates
        // the call before the dot first.
        _driver.SetTime("12:00").FastTravelTo(GameDriver.Villager(name).Scene!);
        // The greeting was not read to the end, so it must not count as given.
        Assert.Equal(greeting, TalkWith(name));
    }

    [Fact]
    public void Dialogue_ends_in_main_menu_and_starts_again_in_next_game()
    {
        _driver.FastTravelTo("Warteg");
        TalkUntilQuestion("Bu Nina");
        // The list has not been cleared since the test began, so index 0 is her greeting.
        string greeting = _shownPages[0];
        // The second game starts without a restart, so the handlers from the constructor still
        // record its pages.
        _driver.ReturnToMainMenu().BeginGame("Sari");
        Assert.False(Presenter.IsSpeaking);

        _driver.GoTo("Area 1").GoTo("Warteg");
        Assert.Equal(greeting, TalkWith("Bu Nina"));
    }

    [Fact]
    public void Close_button_above_six_answers_is_fully_visible()
    {
        var choiceSet = new DialogChoiceSet { IsCancelable = true };
        for (int i = 0; i < 6; i++) choiceSet.AddChoice($"{i}");
        // Shows the choices directly, without a dialogue, so the number of answers doesn't depend
        // on any villager's text.
        Presenter.ShowChoices(GameDriver.Villager("Koh Afen").GetSpeakerInfo(), choiceSet);
        _driver.Wait(seconds: 1);

        // The default vector is the button's own upper left corner. Y grows downwards, so a
        // negative value would put its upper edge outside the window.
        Assert.True(Vector2.Transform(default, _driver.Stage.Canvases.Find("leave")!.ToWindow).Y >= 0);
    }

    [Fact]
    public void Opening_choice_of_dialogue_stays_open_after_tap_on_its_text()
    {
        OpenChoiceOfShopkeeper();
        Element speechBox = _driver.Stage.Canvases.Find("speech")!;
        // The middle of the speech box is turned from its own coordinates into those of the window
        // and then of the world, because TapWorld expects a place in the world.
        _driver.TapWorld(_driver.Stage.World.View.ToWorld(Vector2.Transform(speechBox.Size / 2, speechBox.ToWindow))).Wait(seconds: 2);
        Assert.True(Presenter.IsSpeaking);
    }

    [Fact]
    public void Opening_choice_of_dialogue_stays_open_after_tap_between_two_answers()
    {
        OpenChoiceOfShopkeeper();
        Element answers = _driver.Stage.Canvases.Find(GLOBAL.LocalizeData.ngobrol)!.Parent!;
        Rect firstAnswer = answers.Children[0].Bounds, secondAnswer = answers.Children[1].Bounds;
        // Halfway between the lower edge of the first answer and the upper edge of the second:
        // with edges at 40 and 48, Y would be 44. The bounds are relative to the parent, whose
        // ToWindow is therefore used below.
        Vector2 gap = new(firstAnswer.Center.X, (firstAnswer.Bottom + secondAnswer.Y) / 2);
        _driver.MovePointer(Vector2.Transform(gap, answers.ToWindow)).PressPointer().ReleasePointer().Wait(seconds: 2);
        Assert.True(Presenter.IsSpeaking);
    }

    [Fact]
    public void Opening_choice_of_dialogue_is_closed_by_Escape() => CheckClosesOpeningChoice(() => _driver.PressKeys(Key.Escape));

    [Fact]
    public void Opening_choice_of_dialogue_is_closed_by_its_close_button() => CheckClosesOpeningChoice(() => _driver.Tap("leave"));

    [Fact]
    public void Opening_choice_of_dialogue_is_closed_by_walking_away() => CheckClosesOpeningChoice(() => _driver.PressKeys(Key.A));

    /// <summary>
    /// A short and a long press must both close the choice, so the result doesn't depend on how
    /// long the pointer is held.
    /// </summary>
    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.7f)] // a slow hand
    public void Opening_choice_of_dialogue_is_closed_by_tap_beside_it(float pressedSeconds) => CheckClosesOpeningChoice(() =>
    {
        // One world unit inside the corner of the visible area, away from the speech box and the
        // answers.
        _driver.MovePointer(_driver.Stage.World.View.ToPixels(_driver.Stage.World.View.Area.Corner + Vector2.One));
        _driver.PressPointer().Wait(pressedSeconds).ReleasePointer();
    });

    [Fact]
    public void Key_press_that_closes_dialogue_does_not_start_next_one()
    {
        _driver.SetTime("10:30").FastTravelTo("Warteg").TapVillager("Bu Nina").Tap(GLOBAL.LocalizeData.ngobrol);
        int dialogCount = 0;
        // Subscribed after the first dialogue has begun, so only further ones are counted.
        SystemLocator.ActorSystem.TalkStarted += _ => dialogCount++;
        while (Presenter.IsSpeaking) _driver.PressKeys(Key.D1, Key.E); // answers, or turns the page
        // The five presses stretch over at least a second, more than the pause of 0.6 seconds that
        // suffices below. Each press must therefore prolong the block, as if the key were still
        // being hammered.
        for (int presses = 0; presses < 5; presses++) _driver.Wait(seconds: 0.2f).PressKeys(Key.E);
        Assert.False(Presenter.IsSpeaking);
        Assert.Equal(0, dialogCount);

        _driver.Wait(seconds: 0.6f).PressKeys(Key.E).Wait(seconds: 0.5f);
        Assert.Equal(1, dialogCount);
    }

    [Fact]
    public void Tapping_second_villager_on_the_way_cancels_talk_with_first()
    {
        List<string> speakers = [];
        SystemLocator.ActorSystem.TalkStarted += villager => speakers.Add(villager.Name);
        _driver.FastTravelTo("Area 2").SetTime("10:30").TapVillager("Tiara");
        ReadToEnd();
        // No wait follows, so the player is still on the way to Olivia when Angga is tapped.
        _driver.TapWorld(GameDriver.FaceOf(GameDriver.Villager("Olivia")));
        _driver.TapWorld(GameDriver.FaceOf(GameDriver.Villager("Angga"))).WaitUntilStanding();
        ReadToEnd();
        // Leaves time for a belated talk with Olivia, which would then appear in the list.
        _driver.Wait(seconds: 3);

        Assert.Equal(["Tiara", "Angga"], speakers);
    }

    [Fact]
    public void Villager_whose_hour_has_come_leaves_only_after_dialogue()
    {
        WorldNpcActor pepeng = TalkWithPepengBeforeLunch();
        Time beforeDeparture = Time.Now;
        TalkWith("Mang Pepeng");
        // The dialogue took no game time, so his minute of departure has not come yet.
        Assert.Equal(beforeDeparture, Time.Now);

        _driver.Wait(seconds: 2);
        Assert.True(pepeng.IsWalking);
    }

    [Fact]
    public void Villager_on_the_way_cannot_be_held_up_but_talks_on_arrival()
    {
        WorldNpcActor pepeng = TalkWithPepengBeforeLunch();
        // Long enough for the clock to reach his departure, as the test above shows.
        _driver.Wait(seconds: 2);
        // Removes the pages of the talk before lunch, so any page found later comes from the tap
        // on the way.
        _shownPages.Clear();
        _driver.TapVillager("Mang Pepeng").Wait(seconds: 20);
        Assert.Empty(_shownPages);
        Assert.Equal(_driver.Place("Warteg"), pepeng.Scene);

        _driver.GoTo("Warteg");
        Assert.NotEmpty(TalkWith("Mang Pepeng"));
    }

    /// <summary>Sleeps after a Monday in January, and returns what the mother says first on Tuesday.</summary>
    private string TalkWithMotherOnTheDayAfter(int monday)
    {
        // Makes no trip to the mother; the callers have gone to her house before.
        SystemLocator.GameClock.Set(Time.Parse("21:00"), new Date(monday, Month.Jan, 1));
        _driver.Sleep().SetTime("07:00");
        return TalkWith("Mama");
    }

    /// <summary>Talks with Mang Pepeng in the street. Afterwards it is the last minute before he goes to lunch.</summary>
    private WorldNpcActor TalkWithPepengBeforeLunch()
    {
        WorldNpcActor pepeng = GameDriver.Villager("Mang Pepeng");
        _driver.FastTravelTo("Area 1");
        TalkWith("Mang Pepeng");
        // Set after the talk, so the callers begin just before the departure.
        _driver.SetTimeBeforeDeparture(pepeng, placeNumber: 2);
        return pepeng;
    }

    /// <summary>Goes to Koh Afen, who asks whether the player wants to talk or to buy something.</summary>
    private void OpenChoiceOfShopkeeper()
    {
        // Doesn't use StartDialog, which would answer the opening choice at once.
        _driver.SetTime("10:30").FastTravelTo("Toserba").TapVillager("Koh Afen").Wait(seconds: 0.5f);
        Assert.Equal(GLOBAL.LocalizeData.ngobrol, _shownChoices?.Choices[0].Text);
    }

    /// <summary>
    /// Opens the shopkeeper's choice, runs the action that should close it, and checks that the
    /// village is usable again and the shopkeeper is still in his shop.
    /// </summary>
    private void CheckClosesOpeningChoice(Action action)
    {
        OpenChoiceOfShopkeeper();
        action();
        _driver.Wait(seconds: 0.5f);

        Assert.False(Presenter.IsSpeaking);
        Assert.True(_driver.IsInVillage);
        Assert.NotEmpty(TalkWith("Koh Afen")); // the villager can still be talked to
        Assert.Equal(_driver.Place("Toserba"), GameDriver.Villager("Koh Afen").Scene);
    }

    private static int RelationWith(string name) => SystemLocator.RelationSystem.Records[GameDriver.Villager(name)].Relation;

    /// <summary>
    /// To be called once for each presenter: a second call on the same one would record each page
    /// twice and upset the page counts.
    /// </summary>
    private void RecordDialogs()
    {
        Presenter.PageShown += _shownPages.Add;
        Presenter.ChoicesShown += (_, choices) => _shownChoices = choices;
        Presenter.Closed += () => _shownChoices = null;
    }

    /// <summary>Talks with a villager to the end, with random answers. Returns the villager's first line.</summary>
    private string TalkWith(string name)
    {
        _shownPages.Clear();
        StartDialog(name);
        // Without this wait, ReadToEnd could find nobody speaking yet and return at once, leaving
        // no first page.
        _driver.WaitFor<Widget>("talk");
        ReadToEnd();
        return _shownPages[0];
    }

    /// <summary>Starts a dialogue. Shopkeepers first let the player choose between talking and shopping.</summary>
    private void StartDialog(string name)
    {
        _driver.TapVillager(name);
        // The choice between talking and shopping is known by its first answer. Without open
        // choices the comparison is with null, and nothing more is tapped.
        if (_shownChoices?.Choices[0].Text == GLOBAL.LocalizeData.ngobrol) _driver.Tap(GLOBAL.LocalizeData.ngobrol);
    }

    /// <summary>
    /// Leaves the question open for the caller. Unlike TalkWith, it doesn't clear the recorded
    /// pages.
    /// </summary>
    private void TalkUntilQuestion(string name)
    {
        StartDialog(name);
        while (_shownChoices is null) _driver.Tap("talk");
    }

    private void ReadToEnd()
    {
        while (Presenter.IsSpeaking) ContinueDialog();
    }

    /// <summary>
    /// Answers are picked at random, so a caller can't rely on a certain branch after the first
    /// question.
    /// </summary>
    private void ContinueDialog() =>
        _driver.Tap(_shownChoices is { } choiceSet ? _driver.Stage.Random.Pick(choiceSet.Choices).Text : "talk");
}
