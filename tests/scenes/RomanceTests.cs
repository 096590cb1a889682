/*
 * Takes a bachelor through his timeline week by week, by sleeping until Sunday, answering his
 * messages and going on the arranged date, until the player character is married. BeginGame works
 * on a private copy of the game content, in which the bachelors' cutscenes are replaced by short
 * scripts, and starts the game from that copy. After each night and each date, RecordSteps adds
 * newly completed events to a shared list, which the tests compare with the expected course. Other
 * tests begin on a Sunday with dates already arranged and look at how the bachelor behaves there.
 */
using EventHandler = pawn.EventHandler;
using actor;
using chat;
using core;
using cutscene;
using economy;
using environment;
using flows;
using outfit;
using quest;
using relation;
using rules;
using time;

namespace scenes;

/// <summary>The usual course of a romance, from the first date to the wedding.</summary>
public sealed class RomanceTests : IDisposable
{
    /// <summary>
    /// Tests delete, write and edit files in this copy. That has to happen before the driver is
    /// created, because the game is started from this folder.
    /// </summary>
    private readonly ContentCopy _content = new();
    private readonly List<string> _steps = [];
    /// <summary>
    /// Null until BeginGame has run, so Dispose must cope with a test that failed earlier.
    /// </summary>
    private GameDriver? _driver;

    public void Dispose()
    {
        // The game goes first because it was started from the folder that the copy owns.
        _driver?.Dispose();
        _content.Dispose();
    }

    [Theory]
    [InlineData("Indra")]
    [InlineData("Angga")]
    [InlineData("Azril")]
    [InlineData("Reza")]
    public void Romance_leads_step_by_step_to_the_wedding(string name)
    {
        GameDriver driver = BeginGame(($"{name} Wedding", $"~ now in Area 4\n> choose wedding dress\n> marry {name}"));
        WorldNpcActor bachelor = GameDriver.Villager(name);
        PintuKebunIbu.Run($"UNLOCK {bachelor.Data.id}");
        PintuKebunIbu.Run($"RELACTOR {bachelor.Data.id} 1500"); // relation points, enough for all steps
        OwnHouse.MoveIn();
        CostumeSystem wardrobe = SystemLocator.CostumeSystem;
        wardrobe.SetSlot(CostumeType.Outer, driver.Stage.Content.Get<CostumeData>("Kardigan Rajut"));
        // A copy taken before the wedding, since the equipped clothes change when the dress is
        // chosen.
        CostumeData[] clothes = [.. wardrobe.Loadout.Equipped];

        const int MaxWeeks = 6;
        for (int weeks = 0; GLOBAL.Husband is null; weeks++)
        {
            // Each round takes at least one night and ends on a Sunday, so a stalled romance fails
            // after six Sundays and lists the steps reached, instead of looping for ever.
            Assert.True(weeks < MaxWeeks, $"The romance does not continue after {string.Join(", ", _steps)}");
            SleepUntilSunday(driver, bachelor);
            GoOnSundayDate(driver, bachelor);
        }

        Assert.Equal(bachelor.Data, GLOBAL.Husband);
        Assert.Equal(GLOBAL.HomeScene, GLOBAL.CurrentScene); // after the wedding, both are at home for breakfast
        Assert.Equal(GLOBAL.HomeScene, bachelor.Scene);
        Assert.Equal(clothes, wardrobe.Loadout.Equipped); // the wedding dress is taken off
        Assert.Contains("Kebaya Melati", wardrobe.OwnedOutfits.Select(static outfit => outfit.name));
        // Compares the order as well as the set, so a step that is skipped or comes too early
        // fails here.
        Assert.Equal(["Hangout1", "Crush", "Hangout2", "Jadian", "Conflict1", "Dating", "Proposal", "Wedding"], _steps);
    }

    [Theory]
    [InlineData("choose", "Reza")]
    [InlineData("refuse", "Indra")]
    public void Answer_at_the_last_try_decides_whom_the_player_character_marries(string answer, string husband)
    {
        GameDriver driver = BeginGame(
            ("Reza LasTry", $"> {answer} Reza"), ("Reza Wedding LasTry", "> marry Reza"), ("Indra Wedding LasTry", "> marry Indra"));
        BachelorRelation indra = Find("Indra"), reza = Find("Reza");
        // Brings Indra to the end of his timeline without playing it: his cutscenes and quests are
        // marked as done, and entries of other kinds are passed over.
        foreach (TimelineEvent step in indra.Timeline.entries.Select(static entry => entry.data))
        {
            if (step is RegisterCutscene { cutscene: var cutscene }) SystemLocator.CutsceneSystem.SetComplete(cutscene, Date.DayOne);
            if (step is RegisterQuest { quest: var quest }) SystemLocator.QuestSystem.MarkCompleted(quest);
        }
        OwnHouse.MoveIn();
        // Makes Indra the current partner, so that Reza's last try has someone to compete with.
        StoryFacts.Partner.Encounter = indra.Data.id;
        // Relation points: Indra is the fiancé, and Reza the rival.
        PintuKebunIbu.Run("ADDINDRA 1200");
        PintuKebunIbu.Run("ADDREZA 445");

        // Runs a fixed number of weeks rather than stopping at the wedding. A Sunday without an
        // appointment does nothing, because GoOnSundayDate returns early.
        for (int weeks = 0; weeks < 4; weeks++)
        {
            SleepUntilSunday(driver, GameDriver.Villager("Reza"));
            GoOnSundayDate(driver, GameDriver.Villager("Reza"));
        }

        (BachelorRelation chosen, BachelorRelation other) = husband == "Reza" ? (reza, indra) : (indra, reza);
        Assert.Equal(chosen.Data, GLOBAL.Husband);
        Assert.True(other.IsRejected);
        // If Reza is chosen, the two men swap roles: he becomes the partner and Indra the rival.
        // If he is refused, the roles stay as they were set above.
        Assert.Equal((chosen.Data.id, other.Data.id),
            (StoryFacts.Partner.Encounter, StoryFacts.Rival.Encounter));
    }

    [Fact]
    public void Bachelor_with_two_dates_at_one_place_appears_only_once()
    {
        // Both dates are active at once. GoOnSundayDate looks for exactly one active body with his
        // name, so a second Azril would already throw there.
        GameDriver driver = BeginOnSunday("Azril", "Azril Hangout1", "Azril LasTry");
        GoOnSundayDate(driver, GameDriver.Villager("Azril"));

        Assert.Equal(["Hangout1"], _steps);
    }

    [Fact]
    public void Direction_guide_leads_to_a_date_until_the_bachelor_is_in_view()
    {
        GameDriver driver = BeginOnSunday("Reza", "Reza Hangout1").SetTime("12:00").GoTo("Area 1").GoTo("Area 2");
        SceneObject reza = driver.Stage.Persistent.Roots.Single(static body => body is { Name: "Reza", IsActive: true });
        // He has to be out of view at first, or the walk below would prove nothing. The walk ends
        // once the guide has no goal left.
        Assert.False(driver.CanTap(reza.Position2D));
        while (DirectionGuidePool.Goal is not null) driver.WalkTowards(reza.Position2D);

        Assert.True(driver.Wait(seconds: 1).CanTap(reza.Position2D));
    }

    [Fact]
    public void Bachelor_waiting_for_a_date_does_not_doze_off()
    {
        GameDriver driver = BeginOnSunday("Azril", "Azril Hangout1").SetTime("12:00").FastTravelTo("Warteg");
        SceneObject azril = driver.Stage.Persistent.Roots.Single(static body => body is { Name: "Azril", IsActive: true });
        PersonFigure figure = azril.Get<PersonFigure>()!;

        const int WaitingSeconds = 300;
        var playedClips = new HashSet<string?>();
        // Looks at the clip once a second for 300 seconds, so it sees the clips that are playing
        // at those moments and not those that fall between them.
        for (int second = 0; second < WaitingSeconds; second++)
        {
            driver.Wait(seconds: 1);
            playedClips.Add(figure.Clip);
        }
        // With fewer clips the next check would pass even if he stood still. A null clip counts as
        // one entry in the set.
        Assert.True(playedClips.Count > 2); // he plays idle animations
        Assert.DoesNotContain("dozeOff", playedClips);
    }

    [Fact]
    public void Bachelor_rejected_by_message_still_replies()
    {
        // Adds a command below this answer in the copied chat, so that picking it rejects him. It
        // must come before BeginGame, which starts the game from the copy.
        _content.ReplaceText("chats/Reza.chat", "  | Not this Sunday.\n", "  | Not this Sunday.\n  > refuse\n");
        GameDriver driver = BeginGame();
        QuestData date = driver.Stage.Content.Get<QuestData>("Reza Hangout2");
        date.Start();
        // Relies on the date having opened the only conversation of this new game; a second one
        // would make Single throw.
        ChatConversation conversation = SystemLocator.ChatSystem.Conversations.Values.Single();
        driver.WaitUntil(() => conversation.Answers is not null);
        conversation.Answers!.Choices[^1].OnPick!();
        driver.Wait(seconds: 3);

        // A rejection closes the invitation as completed, so it doesn't stay open among the active
        // quests.
        Assert.True(SystemLocator.QuestSystem.IsCompleted(date));
        Assert.StartsWith("Oke. Bebeknya", conversation.Lines[^1].text);
    }

    private static BachelorRelation Find(string name) =>
        SystemLocator.RelationSystem.Bachelors.Single(bachelor => bachelor.Data.name == name);

    /// <summary>Begins a game in which all automatic cutscenes are completed, and the romance has these cutscenes.</summary>
    private GameDriver BeginGame(params (string Name, string Script)[] cutscenes)
    {
        // Other tests cover the dialogues. Here each cutscene ends at once.
        string folder = Path.Combine(_content.Folder, "cutscenes");
        // The space in the pattern matters: it matches "Reza Hangout1.scene" but not a file named
        // just "Reza.scene".
        foreach (string bachelor in (string[])["Indra", "Angga", "Azril", "Reza"])
        {
            foreach (string file in Directory.GetFiles(folder, $"{bachelor} *.scene")) File.Delete(file);
        }
        // Written after the deletion because these names, such as "Reza Wedding", fit the same
        // pattern and would be removed again.
        foreach ((string name, string script) in cutscenes)
        {
            File.WriteAllText(Path.Combine(folder, $"{name}.scene"), $"when called\n\n{script}\n");
        }
        _driver = new GameDriver(contentFolder: _content.Folder).BeginGame().EnableRegisteredCutscenes();
        GLOBAL.Player.SetCurrency(Currency.Money, 9000);
        return _driver;
    }

    /// <summary>Begins a game on the first Sunday after these dates were arranged.</summary>
    private GameDriver BeginOnSunday(string name, params string[] dates)
    {
        GameDriver driver = BeginGame();
        WorldNpcActor bachelor = GameDriver.Villager(name);
        PintuKebunIbu.Run($"UNLOCK {bachelor.Data.id}");
        // The dates are started directly, without the messages that would arrange them, and before
        // sleeping, so that they are active when Sunday comes.
        foreach (string date in dates) driver.Stage.Content.Get<QuestData>(date).Start();
        SleepUntilSunday(driver, bachelor);
        return driver;
    }

    /// <summary>Sleeps for at least one night, and answers the messages of this bachelor.</summary>
    private void SleepUntilSunday(GameDriver driver, WorldNpcActor bachelor)
    {
        // Sleeps before it looks at the weekday, so a call on a Sunday moves on seven nights to
        // the next one rather than staying where it is.
        do StartNextDay(driver, bachelor);
        while (Date.Now.GetWeekday() != Weekday.Sun);
    }

    /// <summary>Sleeps until the next morning, and gives the first answer to a new message from this bachelor.</summary>
    private void StartNextDay(GameDriver driver, WorldNpcActor bachelor)
    {
        if (GLOBAL.CurrentScene != GLOBAL.HomeScene) driver.FastTravelTo(GLOBAL.HomeScene);
        PintuKebunIbu.Run("NEXTDAY");
        // The morning may open with a dialog instead of the village, so it waits for either one;
        // waiting for the village alone would hang on the dialog.
        driver.Wait(seconds: 3).WaitUntil(() => driver.IsInVillage || driver.CanUse("ok"));
        if (driver.CanUse("ok")) driver.Tap("ok"); // accepts the wedding day, or the dress
        RecordSteps(bachelor);
        driver.Wait(seconds: 6);
        // Without an answer the story wouldn't go on. Bachelors who haven't written, or whose
        // message offers no choice, are skipped.
        if (SystemLocator.ChatSystem.Conversations.GetValueOrDefault(bachelor)?.Answers is { } answers) answers.Choices[0].OnPick!();
        driver.Wait(seconds: 3);
    }

    private void GoOnSundayDate(GameDriver driver, WorldNpcActor bachelor)
    {
        QuestData? quest = SystemLocator.QuestSystem.ActiveQuests.FirstOrDefault(quest => quest.Holder == bachelor)?.Data;
        // Only the first active quest held by this bachelor is looked at. If there is none, or it
        // isn't an appointment, the Sunday passes without a date.
        if (quest is not AppointmentQuest date) return;

        driver.SetTime("12:00").FastTravelTo(date.scene);
        // Clicks his event handler directly, so he doesn't need to be in view. Single throws if he
        // is missing or there twice.
        driver.Stage.Persistent.Roots.Single(body => body.Name == bachelor.Data.name && body.IsActive).Get<EventHandler>()!.Click();
        driver.WaitUntilStanding().ReadDialog();
        // Completion alone isn't enough: what follows the cutscene may still be running, and the
        // next night must not begin inside it.
        driver.WaitUntil(() => SystemLocator.CutsceneSystem.IsComplete(date.cutsceneToPlay) && !GLOBAL.App.IsInFlow);
        RecordSteps(bachelor);
    }

    /// <summary>
    /// Names are stored without the bachelor, so a test can record only one man; a second one
    /// reaching the same step would not be added. Steps completed between two calls are listed in
    /// the order of the enum.
    /// </summary>
    private void RecordSteps(WorldNpcActor bachelor)
    {
        foreach (BachelorEvent step in Enum.GetValues<BachelorEvent>())
        {
            bool isNew = GLOBAL.BachelorEventBinding.WasCompletedWith((BachelorData)bachelor.Data, step) && !_steps.Contains($"{step}");
            if (isNew && step != BachelorEvent.FirstMeet) _steps.Add($"{step}");
        }
        BachelorRelation relation = Find(bachelor.Data.name);
        // Until the wedding, the relation must offer a hint at each point of the course, so this
        // check runs on each recording and not only at the end.
        Assert.True(GLOBAL.Husband is not null || relation.Timeline.GetStatus(relation, out _) != "", "There is no status hint.");
    }
}
