using actor;
using core;
using cutscene;
using dialog;
using economy;
using journeys;
using localization;
using time;
using userInterface;

namespace scenes;

/// <summary>Opening the settings with Escape during a cutscene, which pauses until the player returns.</summary>
public sealed class CutscenePauseTests : IDisposable
{
    private const string Question = """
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
        * after 5 seconds
          ~ Mama is gone
        """;

    private const string WalkingTask = """
        ~ she finds the counter
          banner: Piringnya menunggu.
            | The plates are waiting.
        """;

    private const string TrainingTutorial = """
        ~ lesson train
          banner: Latihan.
            | Train.
        """;

    public void Dispose() => Localization.SetLocale(Locale.Indonesia);

    [Fact]
    public void Settings_can_be_opened_and_closed_at_any_moment_of_the_first_days()
    {
        using var driver = new GameDriver(seed: 6);
        var tutorialPlayer = new TutorialPlayer(driver.Stage, () => driver.Wait(seconds: 1 / 60f));
        var random = new RandomSource(seed: 6);
        int visits = 0;

        driver.EnableCutscenes().Tap("newGame").Type("Ay").PressKeys(Key.Escape).Tap("newGame").Type("Ayu").Tap("ok");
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
        Assert.InRange(visits, 100, 1000);

        void PlayCutscene(string name)
        {
            var cutscene = driver.Stage.Content.Get<CutsceneGraph>(name);
            while (!SystemLocator.CutsceneSystem.IsComplete(cutscene) || !driver.CanUse("phone"))
            {
                bool isBagShown = GLOBAL.IsScenePlaying && driver.CanUse("openBag");
                if (isBagShown || random.Range(0, 3) == 0) VisitSettings();
                if (isBagShown) driver.Tap("openBag").Tap("close");
                else if (!tutorialPlayer.MakeMove()) driver.PressKeys(Key.D1, Key.Enter);
                if (name is "Pulang" or "Soang Penjaga") SystemLocator.CutsceneSystem.Playback?.IsTaskSkipped = true;
                driver.Wait(random.Range(0.02f, 0.5f));
            }
        }

        void VisitSettings()
        {
            driver.PressKeys(Key.Escape);
            if (!driver.CanUse("no")) return; // closed a panel or opened the phone

            int? line = SystemLocator.CutsceneSystem.Playback?.Line;
            driver.Tap("settings").Wait(seconds: 10);
            Assert.Equal(line, SystemLocator.CutsceneSystem.Playback?.Line);
            driver.PressKeys(Key.Escape, Key.Escape).Tap("no");
            Assert.Null(UISystem.Panels.Top);
            visits++;
        }
    }

    [Fact]
    public void Time_limit_pauses_in_the_settings_and_answers_follow_a_new_language()
    {
        using var harness = new CutsceneHarness([Question]);
        GameDriver driver = harness.Driver;
        harness.Start(Question);
        driver.Tap("talk").Tap("talk").WaitFor<Widget>("Mau.");

        Time now = Time.Now;
        driver.PressKeys(Key.Escape).Tap("settings").Tap("English").Wait(seconds: 10);
        Assert.Equal(now, Time.Now);
        driver.Tap("report").Type("Ibu lapar").Tap("send").Tap("ok");

        Assert.Equal("Hungry?", ((SpeechBox)driver.Stage.Canvases.Find("speech")!).Page);
        ChoiceButton expensiveAnswer = driver.WaitFor<ChoiceButton>("Semuanya!");
        driver.Tap("Semuanya!");
        Assert.Equal("Coins still missing: 9,000", expensiveAnswer.Text);
        driver.Wait(seconds: 2.2f);
        Assert.Equal("All of it!", expensiveAnswer.Text);
        driver.Tap("Mau.").WaitFor<Widget>("phone");
        Assert.Contains("Ibu", string.Join(", ", harness.CharactersAtEnd));
    }

    [Fact]
    public void Closed_door_names_the_current_task_in_the_new_language()
    {
        using var harness = new CutsceneHarness([WalkingTask]);
        GameDriver driver = harness.Driver;
        harness.Start(WalkingTask);
        driver.WaitUntil(() => !GLOBAL.App.IsBusy && driver.Stage.Canvases.Find("task") is not null);

        driver.PressKeys(Key.Escape).Tap("settings").Tap("English").PressKeys(Key.Escape, Key.Escape).Tap("no");
        driver.TapWorld(GameDriver.CenterOf(driver.Gate("Area 1")));
        Assert.Equal("The plates are waiting.", driver.ReadDialog());
    }

    [Fact]
    public void Tutorial_continues_after_a_report_is_sent_from_the_settings()
    {
        using var harness = new CutsceneHarness([TrainingTutorial]);
        harness.Start(TrainingTutorial);
        harness.Driver.WaitUntil(() => harness.Driver.CanUse("train") && !GLOBAL.App.IsBusy);

        harness.Driver.PressKeys(Key.Escape).Tap("settings").Tap("report").Type("Ibu lapar").Tap("send").Tap("ok");
        harness.Driver.Tap("train").WaitFor<Widget>("phone");
    }
}
