/*
 * Leaves scenes through Escape and checks that they wait, keep what they had opened, and go on in
 * the chosen language. The first test plays the opening days with Play and Pupil and looks up the
 * settings at many moments. The others open one of the scripts below in a Rehearsal, go to the
 * settings or send a report, and then finish the scene or read its texts. The locale is static, so
 * Dispose resets it between tests.
 */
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

/// <summary>In the middle of a scene Escape is the way to the settings. Until she is back, the scene waits.</summary>
public sealed class EscapeTests : IDisposable
{
    /// <summary>
    /// Mama leaves after 5 seconds without an answer, so her presence at the end tells whether the
    /// limit had stopped during the stay in the settings.
    /// </summary>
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

    /// <summary>
    /// Its only goal is the counter, so the door to Area 1 stays shut and answers with this banner.
    /// </summary>
    private const string Errand = """
        ~ she finds the counter
          banner: Piringnya menunggu.
            | The plates are waiting.
        """;

    private const string Training = """
        ~ lesson train
          banner: Latihan.
            | Train.
        """;

    /// <summary>
    /// Without this, a test that taps English would hand that language to the next one, whose taps
    /// use Indonesian texts.
    /// </summary>
    public void Dispose() => Localization.SetLocale(Locale.Indonesia);

    [Fact]
    public void From_every_moment_of_her_first_days_she_finds_the_settings_and_back()
    {
        using var play = new Play(seed: 6);
        var pupil = new Pupil(play.Stage, () => play.Wait(seconds: 1 / 60f));
        var chance = new Chance(seed: 6);
        int visits = 0;

        play.WithStory().Tap("newGame").Type("Ay").Strike(Key.Escape).Tap("newGame").Type("Ayu").Tap("ok");
        Watch("Pulang");
        Watch("Pagi Pertama");
        play.GoTo("Area 1");
        Watch("Soang Penjaga");
        play.Knock("Warteg");
        Watch("Shift Pertama");
        play.GoTo("Area 1").GoTo("Rumah Ibu").Knock("Kebun Rumah Ibu");
        Watch("Kebun Ibu");
        play.Knock("Rumah Ibu");
        Watch("Amplop Ceria");

        Assert.Equal(FirstEveningTests.FirstCoins, GLOBAL.Player.GetCurrency(Currency.Money));
        Assert.InRange(visits, 100, 1000);

        void Watch(string name)
        {
            var scene = play.Stage.Content.Get<CutsceneGraph>(name);
            // The phone is visible only when she is free again, which the walk to the next scene
            // requires.
            while (!SystemLocator.CutsceneSystem.IsComplete(scene) || !play.Has("phone"))
            {
                // The bag can be opened in a running scene only now and then, so these moments are
                // not left to chance: the settings are always looked up, and the bag is opened and
                // closed as the move of this round.
                bool isBagShown = GLOBAL.IsScenePlaying && play.Has("openBag");
                if (isBagShown || chance.Range(0, 3) == 0) LookUpSettings();
                if (isBagShown) play.Tap("openBag").Tap("close");
                else if (!pupil.Act()) play.Strike(Key.D1, Key.Enter);
                // Does nothing if no performance is running. It is repeated in each round, because
                // the performance may begin later than the loop.
                if (name is "Pulang" or "Soang Penjaga") SystemLocator.CutsceneSystem.Performance?.IsDoneForHer = true;
                play.Wait(chance.Range(0.02f, 0.5f));
            }
        }

        void LookUpSettings()
        {
            play.Strike(Key.Escape);
            if (!play.Has("no")) return; // it has closed what she had open, or opened her phone

            // Null between scenes, in which case null is expected again after the visit.
            int? line = SystemLocator.CutsceneSystem.Performance?.Line;
            play.Tap("settings").Wait(seconds: 10);
            Assert.Equal(line, SystemLocator.CutsceneSystem.Performance?.Line);
            // The first Escape closes the settings, the second brings the question whether to
            // quit, and no leads back to the scene.
            play.Strike(Key.Escape, Key.Escape).Tap("no");
            Assert.Null(UISystem.Panels.Top);
            visits++;
        }
    }

    [Fact]
    public void She_has_as_long_for_her_answer_as_before_and_reads_it_in_her_new_language()
    {
        using var stage = new Rehearsal([Question]);
        Play play = stage.Play;
        stage.Open(Question);
        play.Tap("talk").Tap("talk").See<Widget>("Mau.");

        Time now = Time.Now;
        // Ten seconds are twice the time for an answer. The script is moving the clock towards
        // 15:00, so an equal time shows that it stood still.
        play.Strike(Key.Escape).Tap("settings").Tap("English").Wait(seconds: 10);
        Assert.Equal(now, Time.Now);
        play.Tap("report").Type("Ibu lapar").Tap("send").Tap("ok");

        Assert.Equal("Hungry?", ((SpeechBox)play.Stage.Canvases.Find("speech")!).Page);
        // Looked up by the Indonesian text, although the button now shows English.
        ChoiceButton all = play.See<ChoiceButton>("Semuanya!");
        play.Tap("Semuanya!");
        Assert.Equal("Coins still missing: 9,000", all.Text);
        // The message about the coins lasts for a moment only; then the same button shows its
        // answer again.
        play.Wait(seconds: 2.2f);
        Assert.Equal("All of it!", all.Text);
        play.Tap("Mau.").See<Widget>("phone");
        Assert.Contains("Ibu", string.Join(", ", stage.SeenAtEnd));
    }

    [Fact]
    public void A_door_that_stays_shut_tells_her_in_her_new_language_where_to_go()
    {
        using var stage = new Rehearsal([Errand]);
        Play play = stage.Play;
        stage.Open(Errand);
        // The task must be on the screen and the app idle, or Escape would come before the errand
        // has begun.
        play.WaitUntil(() => !GLOBAL.App.IsBusy && play.Stage.Canvases.Find("task") is not null);

        play.Strike(Key.Escape).Tap("settings").Tap("English").Strike(Key.Escape, Key.Escape).Tap("no");
        play.TapWorld(Play.MiddleOf(play.Gate("Area 1")));
        Assert.Equal("The plates are waiting.", play.Hear());
    }

    [Fact]
    public void What_a_lesson_has_opened_is_still_there_when_she_has_sent_a_report()
    {
        using var stage = new Rehearsal([Training]);
        stage.Open(Training);
        stage.Play.WaitUntil(() => stage.Play.Has("train") && !GLOBAL.App.IsBusy);

        stage.Play.Strike(Key.Escape).Tap("settings").Tap("report").Type("Ibu lapar").Tap("send").Tap("ok");
        // The phone returns when the lesson is complete, so the button must have kept its effect
        // and not just its place.
        stage.Play.Tap("train").See<Widget>("phone");
    }
}
