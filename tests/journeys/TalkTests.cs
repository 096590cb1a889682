/*
 * Holds conversations by tapping villagers and words, and checks what is said first, what it earns
 * and what interrupts it. The constructor begins a game on a Sunday morning and calls Listen,
 * which records the presenter's pages in _heard and the current question in _asked. TalkWith
 * clears _heard, starts a talk through Greet, lets ReadOn tap to the end and returns the first
 * page as the greeting. Most tests compare such greetings: a repeated one means the earlier talk
 * did not count. After a restart Listen has to be called again before anything is heard.
 */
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

/// <summary>She goes to see people and talks with them, by taps alone.</summary>
public sealed class TalkTests : IDisposable
{
    // Where everybody is on a Sunday.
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

    /// <summary>
    /// The seed is fixed because GoOn picks answers by chance, and a failing run should be
    /// repeatable.
    /// </summary>
    private readonly Play _play = new(seed: 11);
    /// <summary>
    /// Pages in the order they were shown since the last Clear, so the first entry is the greeting.
    /// </summary>
    private readonly List<string> _heard = [];
    /// <summary>
    /// The question last shown, or null after the dialogue has closed. GoOn decides by it whether
    /// to tap an answer or the speech.
    /// </summary>
    private DialogChoiceSet? _asked;

    public TalkTests()
    {
        _play.BeginGame().LetEverybodyCome();
        // The seventh is a Sunday, the day for which s_round lists where people are.
        SystemLocator.GameClock.Set(Time.Parse("10:30"), new Date(7, Month.Jan, 1));
        Listen();
    }

    private static IDialogPresenter Presenter => SystemLocator.DialogSystem.Presenter;

    public void Dispose() => _play.Dispose();

    [Fact]
    public void The_goose_takes_no_apple_and_answers_all_the_same()
    {
        SystemLocator.InventorySystem.AddItem(_play.Stage.Content.Get<ItemData>("Apel"), ItemQuality.Biasa);
        SceneObject eni = _play.RideTo("Area 1").Stage.ActiveScene.Roots.Single(static mob => mob.Name == "Eni");
        // The second Foot is read only when WalkTo has returned, so the drag aims at where the
        // goose is by then and not where she was at the start.
        _play.WalkTo(eni.Foot + new Vector2(-3, 0)).Drag("bag1", eni.Foot + new Vector2(0, 1)); // she strolls about

        _play.WaitUntil(() => _heard.Count > 0);
        // The apple is the only thing in the bag and lies in the first slot, so a count of 1 means
        // it was not taken.
        Assert.Equal(1, SystemLocator.InventorySystem.BagSlots[0].Count);
    }

    [Fact]
    public void Everybody_talks_with_her_and_greets_her_only_once()
    {
        Dictionary<string, string> greetings = [];
        foreach ((string hour, string place, string[] people) in s_round)
        {
            // The hour is set before the ride and again after it, so that the talks begin at the
            // listed hour however long the ride took.
            _play.At(hour).RideTo(place).At(hour);
            foreach (string name in people)
            {
                greetings[name] = TalkWith(name);
                Assert.NotEqual(greetings[name], TalkWith(name));
                // The total after two talks, so the second one of the day has added nothing.
                Assert.Equal(name is "Mama" or "Tiara" or "Olivia" ? 0 : 5, Points(name));
            }
        }
        // Fails when a world actor is missing from s_round, so a new villager needs an entry
        // there.
        Assert.Equal(SystemLocator.ActorSystem.worldActors.Count, greetings.Count);

        _play.Save("Local_0").Restart().Load("Local_0");
        // The presenter is looked up afresh after the restart, and the handlers have to be
        // attached to that one.
        Listen();
        // The last place of the round is where she was when the game was saved, so no ride is
        // needed. The greetings must count as spent in the loaded game too.
        foreach (string name in s_round[^1].People) Assert.NotEqual(greetings[name], TalkWith(name));
        Assert.Equal(5, Points("Angga")); // he has had his talk today
    }

    /// <summary>He counts as met then, and would have no first words for her.</summary>
    [Theory]
    [InlineData("Angga", "Kantor Polisi", "16:30", "Angga FirstMeet")]
    [InlineData("Tiara", "Area 2", "10:30", "Kabar Pelundi")]
    [InlineData("Olivia", "Area 2", "10:30", "Enam Koper")]
    [InlineData("Pak Danu", "Bank", "09:30", "Amplop Ceria", "Utang")]
    public void Whom_she_knows_from_a_scene_greets_her_when_they_first_talk(string name, string place, string hour, params string[] scenes)
    {
        foreach (string scene in scenes) SystemLocator.CutsceneSystem.SetComplete(_play.Stage.Content.Get<CutsceneGraph>(scene), Date.Now);
        // Sets by hand what a scene would leave behind: they have met, but have not talked yet.
        SystemLocator.RelationSystem.Records[Play.Villager(name)].HasMet = true;
        SystemLocator.GameClock.Set(Time.Parse(hour), Date.Tomorrow); // a Monday
        _play.RideTo(place).At(hour);

        string greeting = TalkWith(name);
        // The greeting keeps its own count, which HasMet must not have replaced: after the first
        // talk it stands at one.
        Assert.Equal(1, GLOBAL.AppBlackboard[$"Salam {name}"]!.Encounter);
        Assert.NotEqual(greeting, TalkWith(name));
    }

    [Fact]
    public void The_day_after_a_feast_everybody_speaks_of_it_and_then_of_something_else()
    {
        // The sixth is the day before the Sunday on which the test begins.
        SystemLocator.CutsceneSystem.SetComplete(_play.Stage.Content.Get<CutsceneGraph>("Rebut Kursi"), new Date(6, Month.Jan, 1));
        _play.RideTo("Area 2").At("10:30");
        foreach (string name in s_round[^1].People)
        {
            // The words of this first talk are not compared; the second and the third must begin
            // differently.
            TalkWith(name);
            Assert.NotEqual(TalkWith(name), TalkWith(name));
        }
    }

    [Fact]
    public void Of_her_visitor_her_mother_speaks_every_Tuesday_and_once_a_day()
    {
        SystemLocator.CutsceneSystem.SetComplete(_play.Stage.Content.Get<CutsceneGraph>("Amplop Ceria"), new Date(2, Month.Jan, 1));
        _play.RideTo("Rumah Ibu").At("13:30");
        // Uses up what she says at a first talk, so that the greetings on the following Tuesdays
        // are the ones under test.
        TalkWith("Mama");
        // With the seventh a Sunday, the 8th and the 15th are Mondays, and the talks take place on
        // the 9th and the 16th.
        foreach (int monday in new[] { 8, 15 })
        {
            Assert.StartsWith("Hari Selasa!", TalkOnTheDayAfter(monday));
            Assert.DoesNotContain("Hari Selasa!", TalkWith("Mama"));
        }
        // Now two things are waiting to be said. The Tuesday line must come second on the 23rd,
        // and must not be lost.
        SystemLocator.CutsceneSystem.SetComplete(_play.Stage.Content.Get<CutsceneGraph>("Reza BigBreak"), Date.Now);
        Assert.DoesNotContain("Hari Selasa!", TalkOnTheDayAfter(22)); // first she comforts her
        Assert.StartsWith("Hari Selasa!", TalkWith("Mama"));

        // Goes to bed on the given Monday at nine in the evening and talks at seven the next
        // morning: 8 leads to Tuesday the 9th.
        string TalkOnTheDayAfter(int monday)
        {
            SystemLocator.GameClock.Set(Time.Parse("21:00"), new Date(monday, Month.Jan, 1));
            _play.Sleep().At("07:00");
            return TalkWith("Mama");
        }
    }

    [Fact]
    public void Who_says_nothing_has_said_something_too()
    {
        _play.RideTo("Area 2").At("10:30");
        // A limit of zero means that the question waits. The loop talks on, and greets Tiara again
        // whenever a talk is over, until a question with a limit comes up.
        while (_asked is not { TimeLimit: > 0 }) // most of her questions wait
        {
            if (Presenter.IsSpeaking) GoOn();
            else Greet("Tiara");
        }
        (Time asked, int heard) = (Time.Now, _heard.Count);
        // Half a second before the limit the question must still be open; the further second below
        // ends half a second after it.
        _play.Wait(_asked.TimeLimit - 0.5f);
        Assert.NotNull(_asked);

        _play.Wait(seconds: 1);
        // Silence counts as an answer: the talk goes on with one more page.
        Assert.Equal(heard + 1, _heard.Count);
        ReadOn();
        // The clock of the game has stood still since the question was asked.
        Assert.Equal(asked, Time.Now);
        Assert.True(Play.Villager("Tiara").HasMet());
    }

    [Fact]
    public void What_she_cannot_afford_says_so_and_can_be_said_when_she_can()
    {
        const string Fine = "Ini dendanya.";
        _play.At("13:30").RideTo("Cafe");
        LetAsk("Sekar");
        _play.Tap(Fine);
        // The button is still found by the old words while its text now tells what is missing: 5,
        // as she has no coins yet.
        Assert.Equal("Koinmu kurang 5.", _play.See<ChoiceButton>(Fine).Text);
        // The refused answer has not closed the question, so she can choose another.
        Assert.NotNull(_asked);

        _play.RideTo("Area 2").RideTo("Cafe"); // she was taken away: that was no talk yet
        GLOBAL.Player.SetCurrency(Currency.Money, 7);
        LetAsk("Sekar");
        _play.Tap(Fine).Wait(seconds: 0.1f);
        // She had 7 and the fine is 5.
        Assert.Equal(2, GLOBAL.Player.GetCurrency(Currency.Money));
        Assert.StartsWith("<i>Belum pernah ada yang bayar.", _heard[^1]); // she whispers
    }

    [Fact]
    public void News_wait_while_she_looks_at_what_she_gets_in_a_talk()
    {
        GLOBAL.AppBlackboard["Rumah"]!.Encounter = 1; // Bu Nina has rice for her new kitchen
        _play.RideTo("Warteg");
        // Talks on, greeting again after each end, until something she is given opens a pop-up.
        while (!UISystem.HasOpenPopUp)
        {
            if (Presenter.IsSpeaking) GoOn();
            else Greet("Bu Nina");
        }
        SystemLocator.UISystem.Mention("Eh!", icon: null);
        _play.Wait(seconds: 2);
        // Two seconds would be enough to show the news if the pop-up did not hold it back.
        Assert.Empty(SystemLocator.UISystem.News);

        _play.Tap("ok").Wait(seconds: 0.5f);
        // The talk has to end as well, not only the pop-up, before the news is expected.
        ReadOn();
        _play.Wait(seconds: 1);
        Assert.Single(SystemLocator.UISystem.News);
    }

    [Fact]
    public void A_present_is_taken_when_it_is_wanted_and_never_lost()
    {
        WorldNpcActor nina = Play.Villager("Bu Nina");
        ItemData wanted = SystemLocator.RelationSystem.Records[nina].ItemNeeds.At(1).itemData!;
        // Two pieces, so that one is left to offer again after the first has been accepted.
        SystemLocator.InventorySystem.AddItem(wanted, ItemQuality.Biasa, 2);
        SystemLocator.InventorySystem.AddItem(_play.Stage.Content.Get<ItemData>("Gembor"), ItemQuality.Biasa);
        _play.RideTo("Warteg");

        // In turn: an unwanted thing stays in the bag, the wanted one is taken for 25 points, and
        // a second piece of it is refused without changing anything.
        foreach ((string thing, string left, int points) in new[] { ("bag2", "2 1", 0), ("bag1", "1 1", 25), ("bag1", "1 1", 25) })
        {
            // She speaks whether she takes the thing or not, so this waits for her words in all
            // three cases.
            _play.Drag(thing, Play.FaceOf(nina)).See<Widget>("talk");
            ReadOn();
            _play.Wait(seconds: 0.5f);
            Assert.Equal((left, points),
                (string.Join(' ', SystemLocator.InventorySystem.BagSlots.Take(2).Select(slot => slot.Count)), Points("Bu Nina")));
        }
    }

    [Theory]
    [InlineData("bag1", "0 1 1")] // she has wished for it
    [InlineData("bag2", "1 0 1")] // she waits for it
    [InlineData("bag3", "1 1 1")] // she has enough chairs, and says so
    public void Whoever_cannot_drag_taps_a_thing_and_then_the_one_who_would_like_to_have_it(string thing, string left)
    {
        QuestData feast = _play.RideTo("Warteg").Stage.Content.Get<QuestData>("Hidangan Sedekah");
        // With two dollar signs only double braces insert a value and single ones are plain JSON:
        // an id of 12 gives { "progress": [{ "id": 12 }] }. This puts the quest in progress
        // without playing up to it.
        SystemLocator.QuestSystem.Load($$"""{ "progress": [{ "id": {{feast.id}} }] }""");
        GameEvents.RaiseGameplayStarted();
        TalkWith("Bu Nina");
        WorldNpcActor nina = Play.Villager("Bu Nina");
        ItemData wish = SystemLocator.RelationSystem.Records[nina].ItemNeeds.At(1).itemData!;
        // The order decides the slots: the wish is "bag1", the fritter for the quest "bag2" and
        // the apple "bag3".
        foreach (ItemData one in (ItemData[])[wish, Thing("Gorengan"), Thing("Apel")])
        {
            SystemLocator.InventorySystem.AddItem(one, ItemQuality.Biasa);
        }
        // A known value, compared again at the end, so that a tap which used the thing on herself
        // would show.
        GLOBAL.Player.Energy = 40;
        // Close enough to talk without a walk.
        GLOBAL.Player.Position = nina.Position + new Vector2(0.3f, 0.3f);
        _play.Wait(seconds: 1).Tap(thing).TapWorld(Play.FaceOf(nina)).WaitUntil(static () => Presenter.IsSpeaking);
        Assert.Equal((left, 40),
            (string.Join(' ', SystemLocator.InventorySystem.BagSlots.Take(3).Select(slot => slot.Count)), GLOBAL.Player.Energy));

        ItemData Thing(string name) => _play.Stage.Content.Get<ItemData>(name);
    }

    // Nobody is awake at two, and no stall is open so late.
    [Theory]
    [InlineData("Mama", "Rumah Ibu", "01:50", "02:00")]
    [InlineData("Bu Nina", "Warteg", "20:30", "23:30")]
    public void When_she_is_taken_away_they_talk_another_time(string name, string place, string talk, string end)
    {
        // She travels early in the evening, and the clock moves to the late hour only when she is
        // there.
        _play.At("19:00").RideTo(place).At(talk);
        Greet(name);
        _play.See<Widget>("talk");
        string greeting = _heard[0];
        _play.At(end).Tap("ok").Wait(seconds: 4);
        // The phone is back, nobody speaks and the clock runs: she is free to act again.
        Assert.True(_play.Has("phone") && !Presenter.IsSpeaking && SystemLocator.GameClock.IsRunning);

        _play.At("12:00").RideTo(Play.Villager(name).Scene!);
        // The same first words as before, so a talk that was cut off has not used up the greeting.
        Assert.Equal(greeting, TalkWith(name));
    }

    [Fact]
    public void What_was_being_said_is_over_in_the_main_menu_and_in_her_next_life()
    {
        _play.RideTo("Warteg");
        // Leaves a question open, so that the game is left in the middle of a dialogue.
        LetAsk("Bu Nina");
        string greeting = _heard[0];
        _play.WaitUntil(GLOBAL.App.ToMainMenu).BeginGame("Sari");
        Assert.False(Presenter.IsSpeaking);

        _play.GoTo("Area 1").GoTo("Warteg");
        // In the new game they have not met, so the greeting comes again. Listen is not repeated
        // here: the presenter still reports to the same handlers after the main menu.
        Assert.Equal(greeting, TalkWith("Bu Nina"));
    }

    [Fact]
    public void The_cross_over_six_answers_is_seen_whole()
    {
        var asked = new DialogChoiceSet { CanBeLeft = true };
        for (int i = 0; i < 6; i++) asked.AddChoice($"{i}");
        Presenter.ShowChoices(Play.Villager("Koh Afen").GetSpeakerInfo(), asked);
        _play.Wait(seconds: 1);

        // A negative Y would put the corner of the cross outside the window.
        Assert.True(Vector2.Transform(default, _play.Stage.Canvases.Find("leave")!.ToWindow).Y >= 0);
    }

    [Theory]
    [InlineData("Escape")]
    [InlineData("a tap beside it")]
    [InlineData("a slow tap beside it")]
    [InlineData("walking away")]
    [InlineData("the cross")]
    public void Whoever_has_walked_up_to_somebody_by_mistake_may_leave(string way)
    {
        WorldNpcActor afen = Play.Villager("Koh Afen");
        _play.At("10:30").RideTo("Toserba").TapVillager("Koh Afen").Wait(seconds: 0.5f);
        // A keeper at work offers a choice first, with the talk as its first entry.
        Assert.Equal(GLOBAL.LocalizeData.ngobrol, _asked?.Choices[0].Text);
        Element words = _play.Stage.Canvases.Find("speech")!;
        // The middle of the words goes from the element to pixels and then to world units, because
        // TapWorld expects a place in the world.
        _play.TapWorld(_play.Stage.World.View.ToWorld(Vector2.Transform(words.Size / 2, words.ToWindow))).Wait(seconds: 2);
        Assert.True(Presenter.IsSpeaking); // she only wanted to read on

        if (way == "Escape") _play.Strike(Key.Escape);
        else if (way == "the cross") _play.Tap("leave");
        else if (way == "walking away") _play.Strike(Key.A);
        else
        {
            // One unit inside a corner of the visible area, away from the words and from the
            // keeper.
            _play.Stage.Input.MovePointer(_play.Stage.World.View.ToPixels(_play.Stage.World.View.Area.Corner + Vector2.One));
            _play.Stage.Input.Press();
            // The press lasts 0.1 or 0.7 seconds; a press held longer than a tap must close the
            // dialogue as well.
            _play.Wait(seconds: way == "a tap beside it" ? 0.1f : 0.7f).Stage.Input.Release();
        }
        _play.Wait(seconds: 0.5f);

        Assert.Equal((false, true), (Presenter.IsSpeaking, _play.Has("phone")));
        // Leaving must not block him: he can be spoken to again at once, and has something to say.
        Assert.NotEmpty(TalkWith("Koh Afen"));
        Assert.Equal("so_Scene - Toserba", afen.Scene!.name);
    }

    [Fact]
    public void The_key_that_passes_the_last_line_begins_nothing_new()
    {
        _play.At("10:30").RideTo("Warteg").TapVillager("Bu Nina").Tap(GLOBAL.LocalizeData.ngobrol);
        int talks = 0;
        // Attached after the talk has begun, so only further talks are counted.
        SystemLocator.ActorSystem.TalkStarted += _ => talks++;
        while (Presenter.IsSpeaking) _play.Strike(Key.D1, Key.E);
        // The strikes go on for a second in all, longer than the pause of 0.6 below that is
        // enough. What counts is the time since the last strike, not since the end of the talk.
        for (int strikes = 0; strikes < 5; strikes++) _play.Wait(seconds: 0.2f).Strike(Key.E);
        Assert.Equal((0, false), (talks, Presenter.IsSpeaking));

        _play.Wait(seconds: 0.6f).Strike(Key.E).Wait(seconds: 0.5f);
        Assert.Equal(1, talks);
    }

    [Fact]
    public void Of_two_whom_she_taps_she_talks_with_the_second()
    {
        List<string> talks = [];
        SystemLocator.ActorSystem.TalkStarted += villager => talks.Add(villager.Name);
        _play.RideTo("Area 2").At("10:30").TapVillager("Tiara");
        ReadOn();
        // Angga is tapped while she is still on her way to Olivia, so the second tap has to
        // replace the first aim.
        _play.TapWorld(Play.FaceOf(Play.Villager("Olivia"))).TapWorld(Play.FaceOf(Play.Villager("Angga"))).Stand();
        ReadOn();
        _play.Wait(seconds: 3);

        Assert.Equal(["Tiara", "Angga"], talks);
    }

    [Fact]
    public void When_his_hour_has_come_he_ends_the_talk_and_nothing_holds_him()
    {
        WorldNpcActor pepeng = Play.Villager("Mang Pepeng");
        _play.RideTo("Area 1");
        TalkWith("Mang Pepeng");
        _play.Before(pepeng, place: 2);
        Time now = Time.Now;
        TalkWith("Mang Pepeng");
        // Talking takes no time on the game's clock, however many pages there are.
        Assert.Equal(now, Time.Now);
        _play.Wait(seconds: 2);
        // Two seconds after the talk he is on his way, so it has not kept him from leaving.
        Assert.True(pepeng.IsWalking);

        _heard.Clear();
        _play.TapVillager("Mang Pepeng").Wait(seconds: 20);
        // Tapping him while he walks neither starts a talk nor stops him: he arrives, and no page
        // was shown.
        Assert.Equal(("so_Scene - Warteg", 0), (pepeng.Scene!.name, _heard.Count));
        _play.GoTo("Warteg");
        TalkWith("Mang Pepeng");
    }

    private static int Points(string name) => SystemLocator.RelationSystem.Records[Play.Villager(name)].Relation;

    /// <summary>
    /// Attaches to the presenter that is current at the time of the call. Closed clears the
    /// question, so that GoOn does not look for answers of a finished talk.
    /// </summary>
    private void Listen()
    {
        Presenter.PageShown += _heard.Add;
        Presenter.ChoicesShown += (_, choices) => _asked = choices;
        Presenter.Closed += () => _asked = null;
    }

    /// <summary>What he says first. She reads all of it, and says whatever comes into her head.</summary>
    private string TalkWith(string name)
    {
        // Without this the result would be the first words of an earlier talk.
        _heard.Clear();
        Greet(name);
        // Waits until the speech is on the screen. ReadOn returns at once while nobody speaks, and
        // there would be no first page to return.
        _play.See<Widget>("talk");
        ReadOn();
        return _heard[0];
    }

    /// <summary>Whoever stands in his shop has more to offer than a talk.</summary>
    private void Greet(string name)
    {
        _play.TapVillager(name);
        // Only needed when the first choice is the talk itself; others start speaking as soon as
        // they are tapped.
        if (_asked?.Choices[0].Text == GLOBAL.LocalizeData.ngobrol) _play.Tap(GLOBAL.LocalizeData.ngobrol);
    }

    /// <summary>
    /// Taps through the speech until a question is open and leaves it unanswered. The villager must
    /// have one to ask, or the loop finds no end.
    /// </summary>
    private void LetAsk(string name)
    {
        Greet(name);
        while (_asked is null) _play.Tap("talk");
    }

    private void ReadOn()
    {
        while (Presenter.IsSpeaking) GoOn();
    }

    /// <summary>
    /// Takes one step: a random answer if a question is open, found by its text, otherwise a tap on
    /// the speech.
    /// </summary>
    private void GoOn() => _play.Tap(_asked is { } asked ? _play.Stage.Chance.Pick(asked.Choices).Text : "talk");
}
