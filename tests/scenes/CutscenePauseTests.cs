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
public sealed class EscapeTests : IDisposable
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

    public void Dispose() => Localization.SetLocale(Locale.Indonesia);

    [Fact]
    public void Settings_can_be_opened_and_closed_at_any_moment_of_the_first_days()
    {
        using var play = new Play(seed: 6);
        var pupil = new Pupil(play.Stage, () => play.Wait(seconds: 1 / 60f));
        var random = new RandomSource(seed: 6);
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
            while (!SystemLocator.CutsceneSystem.IsComplete(scene) || !play.Has("phone"))
            {
                bool isBagShown = GLOBAL.IsScenePlaying && play.Has("openBag");
                if (isBagShown || random.Range(0, 3) == 0) LookUpSettings();
                if (isBagShown) play.Tap("openBag").Tap("close");
                else if (!pupil.Act()) play.Strike(Key.D1, Key.Enter);
                if (name is "Pulang" or "Soang Penjaga") SystemLocator.CutsceneSystem.Playback?.IsDoneForHer = true;
                play.Wait(random.Range(0.02f, 0.5f));
            }
        }

        void LookUpSettings()
        {
            play.Strike(Key.Escape);
            if (!play.Has("no")) return; // closed a panel or opened the phone

            int? line = SystemLocator.CutsceneSystem.Playback?.Line;
            play.Tap("settings").Wait(seconds: 10);
            Assert.Equal(line, SystemLocator.CutsceneSystem.Playback?.Line);
            play.Strike(Key.Escape, Key.Escape).Tap("no");
            Assert.Null(UISystem.Panels.Top);
            visits++;
        }
    }

    [Fact]
    public void Time_limit_pauses_in_the_settings_and_answers_follow_a_new_language()
    {
        using var stage = new Rehearsal([Question]);
        Play play = stage.Play;
        stage.Open(Question);
        play.Tap("talk").Tap("talk").See<Widget>("Mau.");

        Time now = Time.Now;
        play.Strike(Key.Escape).Tap("settings").Tap("English").Wait(seconds: 10);
        Assert.Equal(now, Time.Now);
        play.Tap("report").Type("Ibu lapar").Tap("send").Tap("ok");

        Assert.Equal("Hungry?", ((SpeechBox)play.Stage.Canvases.Find("speech")!).Page);
        ChoiceButton all = play.See<ChoiceButton>("Semuanya!");
        play.Tap("Semuanya!");
        Assert.Equal("Coins still missing: 9,000", all.Text);
        play.Wait(seconds: 2.2f);
        Assert.Equal("All of it!", all.Text);
        play.Tap("Mau.").See<Widget>("phone");
        Assert.Contains("Ibu", string.Join(", ", stage.SeenAtEnd));
    }

    [Fact]
    public void Closed_door_names_the_current_task_in_the_new_language()
    {
        using var stage = new Rehearsal([Errand]);
        Play play = stage.Play;
        stage.Open(Errand);
        play.WaitUntil(() => !GLOBAL.App.IsBusy && play.Stage.Canvases.Find("task") is not null);

        play.Strike(Key.Escape).Tap("settings").Tap("English").Strike(Key.Escape, Key.Escape).Tap("no");
        play.TapWorld(Play.MiddleOf(play.Gate("Area 1")));
        Assert.Equal("The plates are waiting.", play.Hear());
    }

    [Fact]
    public void Tutorial_continues_after_a_report_is_sent_from_the_settings()
    {
        using var stage = new Rehearsal([Training]);
        stage.Open(Training);
        stage.Play.WaitUntil(() => stage.Play.Has("train") && !GLOBAL.App.IsBusy);

        stage.Play.Strike(Key.Escape).Tap("settings").Tap("report").Type("Ibu lapar").Tap("send").Tap("ok");
        stage.Play.Tap("train").See<Widget>("phone");
    }
}
