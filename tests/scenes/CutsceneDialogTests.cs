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
    private const string Question = """
        ~ Mama at the table
        Mama (marah): Mau pare?
          | Bitter gourd?
        * after 2 seconds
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
        """;
    private const string SpeechWhileWalking = """
        ~ Player at the counter
        ~ together
          ~ Player walks to the table
          Mama: Jangan lari.
            | Don't run.
        """;
    private const string FullScreenPicture = """
        ~ picture Pulang while they talk
        Player: Bu?
          | Mum?
        """;
    private const string QuestionAboutPicture = """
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
        """;
    private const string ChangingFaces = """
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
        """;

    private const string SleepTalk = """
        ~ Mama at the table
        Mama (tidur): ...dua ratus kursi...
          | ...two hundred chairs...
        ~ wait 1
        Player: Bu?
          | Mum?
        Mama: Hm?
          | Hm?
        """;

    private const string RenamedGuest = """
        ~ pak-untung at the table
        ~ pak-untung is called Tukang nasi goreng
        "Tukang nasi goreng | The fried-rice man" (senang): Dua telur.
          | Two eggs.
        """;

    private const string VideoCall = """
        ~ ibu-angga is too near to the telephone
        "Ibu Angga": Kok gelap?
          | Why is it dark?
        ~ ibu-angga is on the telephone
        "Ibu Angga" (senang): Nah!
          | There!
        ~ ibu-angga is gone
        "Ibu Angga": Halo?
          | Hello?
        """;

    private const string DressChoice = """
        ~ Mama at the table
        Mama: Cantik semua.
          | They're all lovely.
        > choose wedding dress
        """;

    private readonly CutsceneHarness _harness = new([Question, SpeechWhileWalking, FullScreenPicture, QuestionAboutPicture, ChangingFaces,
        SleepTalk, RenamedGuest, VideoCall, DressChoice]);
    private readonly List<string> _shownPages = [];
    private SpeakerInfo _speaker;

    public CutsceneDialogTests()
    {
        Presenter.SpeakerShown += speaker => _speaker = speaker;
        Presenter.PageShown += _shownPages.Add;
    }

    private static IDialogPresenter Presenter => SystemLocator.DialogSystem.Presenter;

    public void Dispose() => _harness.Dispose();

    [Fact]
    public void Each_answer_and_a_timeout_lead_to_their_own_lines()
    {
        (string?, string, int)[] cases = [("Mau.", "Nah!", 0), ("Kubeli terong.", "Terong!", 5), (null, "Diam berarti mau.", 0)];
        foreach ((string? answer, string reply, int price) in cases)
        {
            _shownPages.Clear();
            GLOBAL.Player.SetCurrency(Currency.Money, 20);
            RoutineInstance playback = _harness.RunSteps(Question);
            _harness.Driver.WaitUntil(() => Presenter.IsSpeaking);
            Assert.Equal(Face.Marah, _speaker.Body?.Get<PersonFigure>()?.Face);

            _harness.Driver.PressKeys(Key.Space).PressKeys(Key.Space);
            if (answer is null) _harness.Driver.Wait(seconds: 2.5f);
            else _harness.Driver.Tap(answer);
            while (!playback.IsComplete) _harness.Driver.PressKeys(Key.Enter);

            Assert.Equal(["Mau pare?", reply, "Makan."], _shownPages);
            Assert.Equal(20 - price, GLOBAL.Player.GetCurrency(Currency.Money));
            _harness.Driver.WaitUntil(() => !GLOBAL.App.IsInFlow);
        }
    }

    [Fact]
    public void Repeated_Enter_does_not_choose_the_wedding_dress()
    {
        RoutineInstance playback = _harness.RunSteps(DressChoice);
        for (int presses = 0; presses < 5; presses++) _harness.Driver.PressKeys(Key.Enter).Wait(seconds: 1);
        Assert.False(playback.IsComplete);

        _harness.Driver.PressKeys(Key.Down).PressKeys(Key.Down).PressKeys(Key.Enter).PressKeys(Key.Down).PressKeys(Key.Down)
            .PressKeys(Key.Enter);
        _harness.Driver.WaitUntil(() => playback.IsComplete);
        Assert.Equal("Gaun Putih", SystemLocator.CostumeSystem.OwnedOutfits[^1].name);
    }

    [Fact]
    public void Character_walks_on_while_another_speaks_and_speech_ends_with_the_cutscene()
    {
        RoutineInstance playback = _harness.RunSteps(SpeechWhileWalking);
        _harness.Driver.WaitUntil(() => Presenter.IsSpeaking);
        Assert.True(GLOBAL.Player.Locomotion!.IsWalkingPath);

        _harness.Driver.Wait(seconds: 0.5f);
        Assert.True(GLOBAL.Player.Locomotion.IsWalkingPath);
        playback.Cancel();
        Assert.False(Presenter.IsSpeaking);
    }

    [Fact]
    public void No_portrait_is_shown_over_a_full_screen_picture()
    {
        RoutineInstance playback = _harness.RunSteps(FullScreenPicture);
        _harness.Driver.WaitUntil(() => Presenter.IsSpeaking);
        Assert.True(_speaker.IsCovered);
        while (!playback.IsComplete) _harness.Driver.PressKeys(Key.E);
    }

    [Fact]
    public void Answers_do_not_cover_the_picture_they_are_about()
    {
        RoutineInstance playback = _harness.RunSteps(QuestionAboutPicture);
        _harness.Driver.WaitUntil(() => Presenter.IsSpeaking).PressKeys(Key.Space).PressKeys(Key.Space).Wait(seconds: 1);

        Element cup = _harness.Driver.Stage.Canvases.Find("large")!;
        foreach (string answer in (string[])["Bebek.", "Hati.", "Kursi.", "Dua-duanya."])
        {
            Assert.False(_harness.Driver.WaitFor<ChoiceButton>(answer).BoundsIn(cup).Overlaps(new Rect(default, cup.Size)), answer);
        }
        while (!playback.IsComplete) _harness.Driver.PressKeys(Key.D1);
    }

    [Fact]
    public void Sad_face_lasts_until_its_speaker_talks_again_and_surprise_is_short()
    {
        List<(string, Face?)> faces = [];
        Presenter.PageShown += page => faces.Add((page, GLOBAL.Player.SceneObject!.Get<PersonFigure>()?.Face));
        RoutineInstance playback = _harness.RunSteps(ChangingFaces);
        while (!playback.IsComplete) _harness.Driver.PressKeys(Key.E);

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
        List<Face?> faces = [];
        Presenter.SpeakerShown += speaker => sleeper ??= speaker.Body?.Get<PersonFigure>();
        Presenter.PageShown += _ => faces.Add(sleeper?.Face);
        RoutineInstance playback = _harness.RunSteps(SleepTalk);
        while (!playback.IsComplete) _harness.Driver.PressKeys(Key.E);
        Assert.Equal([Face.Tidur, Face.Tidur, Face.Normal], faces);
    }

    [Fact]
    public void Guest_with_another_name_is_still_shown_as_the_speaker()
    {
        RoutineInstance playback = _harness.RunSteps(RenamedGuest);
        _harness.Driver.WaitUntil(() => Presenter.IsSpeaking);
        Assert.Equal("Tukang nasi goreng", _speaker.Name);
        Assert.Equal(Face.Senang, _speaker.Body?.Get<PersonFigure>()?.Face);
        while (!playback.IsComplete) _harness.Driver.PressKeys(Key.E);
    }

    [Fact]
    public void Caller_has_a_portrait_only_in_a_video_call()
    {
        List<(bool IsCalling, bool HasFace)> speakers = [];
        Presenter.SpeakerShown += speaker => speakers.Add((speaker.IsInVideoCall, speaker.Portrait is not null));
        RoutineInstance playback = _harness.RunSteps(VideoCall);
        while (!playback.IsComplete) _harness.Driver.PressKeys(Key.E);
        Assert.Equal([(true, false), (true, true), (false, false)], speakers);
    }
}
