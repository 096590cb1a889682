/*
 * Interrupts running cutscenes with Escape and checks that they stand still until the player
 * returns from the quit question, the settings or a problem report. One long test plays the first
 * story days with GameDriver and visits the settings at random moments. The others write a small
 * script, run it through CutsceneHarness up to a point where it waits for the player, leave it and
 * come back through the helpers at the end of the class, and then finish it or read its texts. The
 * chosen locale is static state shared by the tests, so it is restored after each one.
 */
using actor;
using core;
using cutscene;
using dialog;
using economy;
using localization;
using time;
using userInterface;

namespace scenes;

/// <summary>
/// Escape during a cutscene: it asks whether to quit, and leads to the settings. The cutscene pauses until the player returns, and
/// then goes on in the chosen language.
/// </summary>
public sealed class CutscenePauseTests : IDisposable
{
    // Seconds for an answer to the question.
    private const int TimeLimit = 5;

    // While the question is shown, the clock advances. The mother leaves if the player gives no answer in time.
    private static readonly string s_question = $"""
        ~ it slowly gets 15:00
        ~ Mama at the counter
        Mama: Mau?
          | Hungry?
        * Mau.
          | Yes.
        * Nggak.
          | No.
        * Semuanya! [coin 9000]
          | All of it!
        * after {TimeLimit} seconds
          ~ Mama is gone
        """;

    /// <summary>
    /// The locale outlives the harness. xUnit calls this after each test, so a test that taps
    /// English does not change the texts which the next one looks for.
    /// </summary>
    public void Dispose() => Localization.SetLocale(Locale.Indonesia);

    /// <summary>
    /// Plays the opening story in its fixed order, walking between the cutscenes by hand, because
    /// each one is awaited in the place where the previous steps have led the player.
    /// </summary>
    [Fact]
    public void Settings_can_be_opened_and_closed_at_any_moment_of_the_first_days()
    {
        using var driver = new GameDriver();
        // The tutorial player cannot advance the game itself; this callback lets a sixtieth of a
        // second pass whenever it needs time.
        var tutorialPlayer = new TutorialPlayer(driver.Stage, () => driver.Wait(seconds: 1 / 60f));
        // The fixed seed repeats the same visits and pauses in each run, so a failure can be
        // reproduced.
        var random = new RandomSource(seed: 6);
        int visits = 0;

        driver.EnableCutscenes().Tap("newGame").Type("Ay").PressKeys(Key.Escape); // closes the question for the name
        driver.Tap("newGame").Type("Ayu").Tap("ok");
        PlayCutscene("Pulang");
        PlayCutscene("Pagi Pertama");
        driver.GoTo("Area 1");
        PlayCutscene("Soang Penjaga");
        driver.TapDoor("Warteg");
        PlayCutscene("Shift Pertama");
        driver.GoTo("Area 1").GoTo("Rumah Ibu").TapDoor("Kebun Rumah Ibu");
        PlayCutscene("Kebun Ibu");
        driver.TapDoor("Rumah Ibu");
        PlayCutscene("Amplop Ceria");

        Assert.Equal(FirstEveningTests.FirstCoins, GLOBAL.Player.GetCurrency(Currency.Money));
        Assert.InRange(visits, 100, 1000); // enough to meet every kind of step

        void PlayCutscene(string name)
        {
            var cutscene = driver.Stage.Content.Get<CutsceneGraph>(name);
            // Completion alone is not enough to leave the loop: the next step walks or taps a
            // door, which needs the player back in the village.
            while (!SystemLocator.CutsceneSystem.IsComplete(cutscene) || !driver.IsInVillage)
            {
                if (random.Range(0, 3) == 0) VisitSettings();
                // The order matters: a task of the cutscene is tried first, then a tutorial step.
                // The keys for the first answer and the next page are pressed only if neither had
                // a move to make.
                if (!CutsceneTasks.MakeMove(driver) && !tutorialPlayer.MakeMove()) driver.PressKeys(Key.D1, Key.Enter);
                driver.Wait(random.Range(0.02f, 0.5f));
            }
        }

        // Pauses in the settings. The cutscene must not go on meanwhile.
        void VisitSettings()
        {
            driver.PressKeys(Key.Escape);
            if (!driver.IsConfirmationOpen) return; // Escape has closed a panel or opened the phone

            // Null if no cutscene is playing at this moment; the comparison below then expects
            // null again.
            int? line = SystemLocator.CutsceneSystem.Playback?.Line;
            // Ten seconds are far longer than the pause of at most half a second between moves, so
            // a cutscene that went on behind the settings would have time to reach another line.
            driver.Tap("settings").Wait(seconds: 10);
            Assert.Equal(line, SystemLocator.CutsceneSystem.Playback?.Line);
            LeaveSettings(driver);
            Assert.Null(UISystem.Panels.Top);
            // Counted only after a complete visit. An Escape that merely closed a panel returns
            // earlier and does not help to reach the minimum of 100.
            visits++;
        }
    }

    [Fact]
    public void Escape_in_a_cutscene_asks_before_quitting()
    {
        using var harness = new CutsceneHarness(s_question);
        harness.Start();
        GameDriver driver = ShowAnswers(harness);

        driver.PressKeys(Key.Escape).Tap("no");
        Assert.False(driver.Stage.Platform.IsQuitting);

        // The answer no must leave the cutscene in a state where Escape can ask again.
        driver.PressKeys(Key.Escape).Tap("yes");
        Assert.True(driver.Stage.Platform.IsQuitting);
    }

    [Fact]
    public void Time_limit_for_an_answer_pauses_while_the_settings_are_open()
    {
        using var harness = new CutsceneHarness(s_question);
        harness.Start();
        GameDriver driver = ShowAnswers(harness);

        Time time = Time.Now;
        // Twice the limit, 10 seconds against 5, so a limit that kept running would have expired
        // in the settings.
        driver.PressKeys(Key.Escape).Tap("settings").Wait(TimeLimit * 2);
        Assert.Equal(time, Time.Now);

        // The answer is still there to be tapped, which it would not be if the mother had left in
        // the meantime.
        LeaveSettings(driver).Tap("Mau.").WaitForVillage();
        AssertMotherStayed(harness);
    }

    [Fact]
    public void Question_can_be_answered_after_a_report_from_the_settings()
    {
        using var harness = new CutsceneHarness(s_question);
        harness.Start();
        GameDriver driver = ShowAnswers(harness);

        SendReport(driver);

        driver.Tap("Mau.").WaitForVillage();
        AssertMotherStayed(harness);
    }

    [Fact]
    public void Question_and_answers_follow_a_new_language()
    {
        using var harness = new CutsceneHarness(s_question);
        harness.Start();
        GameDriver driver = ShowAnswers(harness);

        ChooseEnglish(driver);

        // The page was already open in Indonesian when the language changed, so this shows that
        // the visible text is replaced and not just the following one.
        Assert.Equal("Hungry?", ((SpeechBox)driver.Stage.Canvases.Find("speech")!).Page);
        // The button is still looked up by its Indonesian text, whatever language it displays.
        Assert.Equal("All of it!", driver.WaitFor<ChoiceButton>("Semuanya!").Text);
    }

    [Fact]
    public void Locked_answer_shows_the_missing_coins_for_a_moment_in_the_new_language()
    {
        using var harness = new CutsceneHarness(s_question);
        harness.Start();
        GameDriver driver = ShowAnswers(harness);
        ChooseEnglish(driver);

        ChoiceButton expensiveAnswer = driver.WaitFor<ChoiceButton>("Semuanya!");
        driver.Tap("Semuanya!");
        // The missing amount equals the full price of 9000, as the player has no coins yet. The
        // comma is the English thousands separator.
        Assert.Equal("Coins still missing: 9,000", expensiveAnswer.Text);

        // Long enough for the message to give way to the answer on the same button.
        driver.Wait(seconds: 2.2f);
        Assert.Equal("All of it!", expensiveAnswer.Text);
    }

    [Fact]
    public void Closed_door_names_the_current_task_in_the_new_language()
    {
        using var harness = new CutsceneHarness("""
            ~ she finds the counter
              banner: Piringnya menunggu.
                | The plates are waiting.
            """);
        GameDriver driver = harness.Driver;
        harness.StartTask();

        ChooseEnglish(driver);
        // The task leads to the counter, so the door to Area 1 stays closed and its dialog repeats
        // the banner of the task.
        driver.TapWorld(GameDriver.CenterOf(driver.Gate("Area 1")));
        Assert.Equal("The plates are waiting.", driver.ReadDialog());
    }

    [Fact]
    public void Tutorial_continues_after_a_report_is_sent_from_the_settings()
    {
        using var harness = new CutsceneHarness("""
            ~ lesson train
              banner: Latihan.
                | Train.
            """);
        harness.Start();
        // Both conditions are needed, so that Escape arrives when the lesson is waiting for its
        // tap and nothing else holds the player up.
        harness.Driver.WaitUntil(() => harness.Driver.CanUse("train") && !GLOBAL.App.BlocksPlayer);

        SendReport(harness.Driver);
        // This tap completes the lesson. The village is reached only if the button still works
        // after the report.
        harness.Driver.Tap("train").WaitForVillage();
    }

    private static void ChooseEnglish(GameDriver driver) =>
        LeaveSettings(driver.PressKeys(Key.Escape).Tap("settings").Tap("English"));

    /// <summary>Sends a problem report from the settings, and closes the answer to it, which leads back to the cutscene.</summary>
    private static void SendReport(GameDriver driver) =>
        driver.PressKeys(Key.Escape).Tap("settings").Tap("report").Type("Ibu lapar").Tap("send").Tap("ok");

    /// <summary>Closes the settings by Escape. A second Escape asks whether to quit, and the player answers no.</summary>
    private static GameDriver LeaveSettings(GameDriver driver) => driver.PressKeys(Key.Escape, Key.Escape).Tap("no");

    /// <summary>Taps until the answers to the question are shown.</summary>
    private static GameDriver ShowAnswers(CutsceneHarness harness)
    {
        // Returns once the first answer exists, so callers can tap it at once and lose little of
        // the time limit.
        harness.Driver.Tap("talk").Tap("talk").WaitFor<Widget>("Mau.");
        return harness.Driver;
    }

    /// <summary>
    /// The script removes Mama when the time runs out. Finding her, under the name Ibu, among the
    /// characters at the end therefore proves that the answer came in time.
    /// </summary>
    private static void AssertMotherStayed(CutsceneHarness harness) =>
        Assert.Contains("Ibu", harness.CharactersAtEnd.Select(static character => character.Name));
}
