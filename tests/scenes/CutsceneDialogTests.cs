/*
 * Plays short scripts through CutsceneHarness and compares what the dialogue presenter reports
 * with what the script says. Load creates the harness and subscribes to the presenter, and Run
 * also starts the steps. Tests with handlers of their own call Load, add them, and only then start
 * the steps, so that the first speech isn't missed. Driver needs the harness, so it can be used
 * only after Load. In the scripts, a line with a bar below a speech is its translation, which
 * isn't among the recorded pages.
 */
using actor;
using core;
using dialog;
using economy;
using outfit;
using tovarine.util;

namespace scenes;

/// <summary>Dialogue in cutscenes: answers, faces, names and portraits.</summary>
public sealed class CutsceneDialogTests : IDisposable
{
    private readonly List<string> _shownPages = [];
    private SpeakerInfo _speaker;
    /// <summary>
    /// Stays null if the harness can't be created, so Dispose has to accept null.
    /// </summary>
    private CutsceneHarness? _harness;

    private static IDialogPresenter Presenter => SystemLocator.DialogSystem.Presenter;
    private GameDriver Driver => _harness!.Driver;

    public void Dispose() => _harness?.Dispose();

    [Theory]
    [InlineData("Mau.", "Nah!", 0)]
    [InlineData("Kubeli terong.", "Terong!", 5)]
    [InlineData(null, "Diam berarti mau.", 0)] // the player gives no answer in time
    public void Each_answer_and_a_timeout_lead_to_their_own_lines(string? answer, string expectedReply, int expectedPrice)
    {
        const int Coins = 20;
        const float TimeLimit = 2;
        RoutineInstance playback = Run($"""
            ~ Mama at the table
            Mama: Mau pare?
              | Bitter gourd?
            * after {TimeLimit} seconds
              Mama: Diam berarti mau.
                | Silence means yes.
            * Mau.
              | Yes.
              Mama: Nah!
                | There!
            * Kubeli terong. [coin 5]
              | I'll buy aubergines.
              Mama: Terong!
                | Aubergines!
            Mama: Makan.
              | Eat.
            """);
        // Set before the answers are shown, so that the one for 5 coins can be paid. It leaves 15
        // of 20, while the other two cases leave all 20.
        GLOBAL.Player.SetCurrency(Currency.Money, Coins);
        ShowAnswers();

        // Silence lasts 2.5 seconds, half a second longer than the limit written into the script.
        if (answer is null) Driver.Wait(TimeLimit + 0.5f);
        else Driver.Tap(answer);
        ReadToEnd(playback);

        // The chosen answer isn't recorded as a page. "Makan." after each reply shows that all
        // three branches join again.
        Assert.Equal(["Mau pare?", expectedReply, "Makan."], _shownPages);
        Assert.Equal(Coins - expectedPrice, GLOBAL.Player.GetCurrency(Currency.Money));
    }

    [Fact]
    public void Repeated_Enter_does_not_choose_the_wedding_dress()
    {
        RoutineInstance playback = Run("""
            ~ Mama at the table
            Mama: Cantik semua.
              | They're all lovely.
            > choose wedding dress
            """);
        // Five presses are more than the single speech needs, so the later ones reach the dresses.
        // Nothing is selected there at first: Enter has no effect until Down is pressed, and the
        // second Down reaches the second dress.
        for (int presses = 0; presses < 5; presses++) Driver.PressKeys(Key.Enter).Wait(seconds: 1);
        Assert.False(playback.IsComplete);

        // The second dress, and then the button that confirms it.
        Driver.PressKeys(Key.Down, Key.Down, Key.Enter, Key.Down, Key.Down, Key.Enter);
        Driver.WaitUntil(() => playback.IsComplete);
        // A new outfit is added at the end of the list, so the last one tells which dress was
        // chosen.
        Assert.Equal("Gaun Putih", SystemLocator.CostumeSystem.OwnedOutfits[^1].name);
    }

    [Fact]
    public void Character_walks_on_while_another_speaks_and_speech_ends_with_the_cutscene()
    {
        RoutineInstance playback = Run("""
            ~ Player at the counter
            ~ together
              ~ Player walks to the table
              Mama: Jangan lari.
                | Don't run.
            """);
        Driver.WaitUntil(() => Presenter.IsSpeaking).Wait(seconds: 0.5f);
        // Still walking half a second into the speech, so the steps under "together" do run side
        // by side.
        Assert.True(GLOBAL.Player.Locomotion!.IsWalkingPath);

        playback.Cancel();
        // Checked without a wait: cancelling must close the speech within the call, although its
        // page was never confirmed.
        Assert.False(Presenter.IsSpeaking);
    }

    [Fact]
    public void No_portrait_is_shown_over_a_full_screen_picture()
    {
        RoutineInstance playback = Run("""
            ~ picture Pulang while they talk
            Player: Bu?
              | Mum?
            """);
        // The handler added in Load sets _speaker when someone speaks. Before that, the field has
        // its default value and the assertion would say nothing about the script.
        Driver.WaitUntil(() => Presenter.IsSpeaking);
        Assert.True(_speaker.IsCovered);

        ReadToEnd(playback);
    }

    [Fact]
    public void Answers_do_not_cover_the_picture_they_are_about()
    {
        Run("""
            ~ Mama at the table
            ~ places/small/cup-from-above appears large
            Mama: Ini gambar apa?
              | What's this a picture of?
            * Bebek.
              | A duck.
            * Hati.
              | A heart.
            * Kursi.
              | A chair.
            * Dua-duanya.
              | Both.
            """);
        ShowAnswers();
        Driver.Wait(seconds: 1); // until the answers have popped up

        Element cup = Driver.Stage.Canvases.Find("large")!;
        // Each button is measured in the coordinates of the cup, where the picture reaches from
        // the zero point to its own size. Any overlap with that rectangle means that an answer
        // covers part of the picture.
        Assert.All(["Bebek.", "Hati.", "Kursi.", "Dua-duanya."], answer =>
            Assert.False(Driver.WaitFor<ChoiceButton>(answer).BoundsIn(cup).Overlaps(new Rect(default, cup.Size))));
    }

    [Fact]
    public void Face_of_an_angry_speaker_is_angry()
    {
        Run("""
            ~ Mama at the table
            Mama (marah): Pare!
              | Bitter gourd!
            """);
        Driver.WaitUntil(() => Presenter.IsSpeaking);

        // A speaker without a body or figure gives null, which fails the test as well.
        Assert.Equal(Face.Marah, _speaker.Body?.Get<PersonFigure>()?.Face);
    }

    [Fact]
    public void Sad_face_lasts_until_its_speaker_talks_again_and_surprise_is_short()
    {
        List<(string Page, Face? PlayerFace)> faces = [];
        CutsceneHarness harness = Load("""
            ~ Mama at the table
            Player (sedih): Maaf.
              | Sorry.
            ~ wait 1
            Mama: Kenapa?
              | Why?
            Player (senang): Nggak apa-apa.
              | Never mind.
            ~ wait 1
            Mama: Nah.
              | There.
            ~ Player feels kaget
            ~ wait 1
            Mama: Itu apa?
              | What's that?
            Mama: Oh.
              | Oh.
            """);
        // The face is read inside the handler, at the moment its page appears, because it may have
        // changed by the end of the script.
        Presenter.PageShown += page => faces.Add((page, GLOBAL.Player.SceneObject!.Get<PersonFigure>()?.Face));
        ReadToEnd(harness.RunSteps());

        // Sedih is still there during Mama's question and ends only with the next speech of the
        // player character. Senang is gone by Mama's next line. Kaget outlasts the wait of one
        // second, but not the page after it.
        Assert.Equal(
            [
                ("Maaf.", Face.Sedih), ("Kenapa?", Face.Sedih), ("Nggak apa-apa.", Face.Senang), ("Nah.", Face.Normal),
                ("Itu apa?", Face.Kaget), ("Oh.", Face.Normal),
            ],
            faces);
    }

    [Fact]
    public void Sleeping_face_lasts_until_the_character_speaks_awake()
    {
        PersonFigure? sleeper = null;
        List<Face?> sleeperFaces = [];
        CutsceneHarness harness = Load("""
            ~ Mama at the table
            Mama (tidur): ...dua ratus kursi...
              | ...two hundred chairs...
            ~ wait 1
            Player: Bu?
              | Mum?
            Mama: Hm?
              | Hm?
            """);
        // Her figure is kept from the first speech, since her face must also be read while the
        // player character speaks. This relies on SpeakerShown being raised before PageShown:
        // otherwise the first recorded face would be null.
        Presenter.SpeakerShown += speaker => sleeper ??= speaker.Body?.Get<PersonFigure>(); // she speaks first
        Presenter.PageShown += _ => sleeperFaces.Add(sleeper?.Face);
        ReadToEnd(harness.RunSteps());

        // The second entry belongs to the player character's page, during which she sleeps on. Her
        // own line without a mood then gives the normal face.
        Assert.Equal([Face.Tidur, Face.Tidur, Face.Normal], sleeperFaces);
    }

    [Fact]
    public void Guest_with_another_name_is_still_shown_as_the_speaker()
    {
        Run("""
            ~ pak-untung at the table
            ~ pak-untung is called Tukang nasi goreng
            "Tukang nasi goreng | The fried-rice man" (senang): Dua telur.
              | Two eggs.
            """);
        Driver.WaitUntil(() => Presenter.IsSpeaking);

        // The name shown is the part before the bar. The body checked below proves that this
        // quoted name was matched to pak-untung, who was renamed one step earlier.
        Assert.Equal("Tukang nasi goreng", _speaker.Name);
        Assert.Equal(Face.Senang, _speaker.Body?.Get<PersonFigure>()?.Face);
    }

    [Fact]
    public void Caller_has_a_portrait_only_in_a_video_call()
    {
        List<(bool IsCalling, bool HasPortrait)> speakers = [];
        CutsceneHarness harness = Load("""
            ~ ibu-angga is too near to the telephone
            "Ibu Angga": Kok gelap?
              | Why is it dark?
            ~ ibu-angga is on the telephone
            "Ibu Angga" (senang): Nah!
              | There!
            ~ ibu-angga is gone
            "Ibu Angga": Halo?
              | Hello?
            """);
        Presenter.SpeakerShown += speaker => speakers.Add((speaker.IsInVideoCall, speaker.Portrait is not null));
        ReadToEnd(harness.RunSteps());

        // In order: in the call but too near for a portrait, in the call with one, and after the
        // call with neither.
        Assert.Equal([(true, false), (true, true), (false, false)], speakers);
    }

    /// <summary>Begins a game with this cutscene, and starts its steps.</summary>
    private RoutineInstance Run(string script) => Load(script).RunSteps();

    /// <summary>Begins a game with this cutscene. What is said later is recorded.</summary>
    private CutsceneHarness Load(string script)
    {
        // Creating the harness begins the game. The handlers are then added before any step runs,
        // so the first speaker and page are recorded too.
        _harness = new CutsceneHarness(script);
        Presenter.SpeakerShown += speaker => _speaker = speaker;
        Presenter.PageShown += _shownPages.Add;
        return _harness;
    }

    /// <summary>Waits for a question, and presses Space until its answers are shown.</summary>
    private void ShowAnswers() => Driver.WaitUntil(() => Presenter.IsSpeaking).PressKeys(Key.Space).PressKeys(Key.Space);

    /// <summary>
    /// Nothing else in the loop waits, so it relies on key presses letting game time go on. It has
    /// no limit, so the steps must be able to end by E alone: a question is answered, or its time
    /// has run out, before this is called.
    /// </summary>
    private void ReadToEnd(RoutineInstance playback)
    {
        while (!playback.IsComplete) Driver.PressKeys(Key.E);
    }
}
