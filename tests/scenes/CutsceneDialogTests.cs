using actor;
using core;
using dialog;
using economy;
using outfit;
using tovarine.util;

namespace scenes;

/// <summary>Dialogue in cutscenes: answers, faces, names and portraits.</summary>
public sealed class SceneSpeechTests : IDisposable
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
    private const string Walk = """
        ~ Player at the counter
        ~ together
          ~ Player walks to the table
          Mama: Jangan lari.
            | Don't run.
        """;
    private const string Picture = """
        ~ picture Pulang while they talk
        Player: Bu?
          | Mum?
        """;
    private const string Cup = """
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
    private const string Feelings = """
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

    private const string Dream = """
        ~ Mama at the table
        Mama (tidur): ...dua ratus kursi...
          | ...two hundred chairs...
        ~ wait 1
        Player: Bu?
          | Mum?
        Mama: Hm?
          | Hm?
        """;

    private const string Guest = """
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

    private const string Mirror = """
        ~ Mama at the table
        Mama: Cantik semua.
          | They're all lovely.
        > choose wedding dress
        """;

    private readonly Rehearsal _stage = new([Question, Walk, Picture, Cup, Feelings, Dream, Guest, VideoCall, Mirror]);
    private readonly List<string> _heard = [];
    private SpeakerInfo _speaker;

    public SceneSpeechTests()
    {
        Presenter.SpeakerShown += speaker => _speaker = speaker;
        Presenter.PageShown += _heard.Add;
    }

    private static IDialogPresenter Presenter => SystemLocator.DialogSystem.Presenter;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Each_answer_and_a_timeout_lead_to_their_own_lines()
    {
        (string?, string, int)[] ways = [("Mau.", "Nah!", 0), ("Kubeli terong.", "Terong!", 5), (null, "Diam berarti mau.", 0)];
        foreach ((string? answer, string reply, int price) in ways)
        {
            _heard.Clear();
            GLOBAL.Player.SetCurrency(Currency.Money, 20);
            RoutineInstance played = _stage.Begin(Question);
            _stage.Play.WaitUntil(() => Presenter.IsSpeaking);
            Assert.Equal(Face.Marah, _speaker.Body?.Get<PersonFigure>()?.Face);

            _stage.Play.Strike(Key.Space).Strike(Key.Space);
            if (answer is null) _stage.Play.Wait(seconds: 2.5f);
            else _stage.Play.Tap(answer);
            while (!played.IsComplete) _stage.Play.Strike(Key.Enter);

            Assert.Equal(["Mau pare?", reply, "Makan."], _heard);
            Assert.Equal(20 - price, GLOBAL.Player.GetCurrency(Currency.Money));
            _stage.Play.WaitUntil(() => !GLOBAL.App.IsInFlow);
        }
    }

    [Fact]
    public void Repeated_Enter_does_not_choose_the_wedding_dress()
    {
        RoutineInstance played = _stage.Begin(Mirror);
        for (int strikes = 0; strikes < 5; strikes++) _stage.Play.Strike(Key.Enter).Wait(seconds: 1);
        Assert.False(played.IsComplete);

        _stage.Play.Strike(Key.Down).Strike(Key.Down).Strike(Key.Enter).Strike(Key.Down).Strike(Key.Down).Strike(Key.Enter);
        _stage.Play.WaitUntil(() => played.IsComplete);
        Assert.Equal("Gaun Putih", SystemLocator.CostumeSystem.OwnedOutfits[^1].name);
    }

    [Fact]
    public void Character_walks_on_while_another_speaks_and_speech_ends_with_the_cutscene()
    {
        RoutineInstance played = _stage.Begin(Walk);
        _stage.Play.WaitUntil(() => Presenter.IsSpeaking);
        Assert.True(GLOBAL.Player.Locomotion!.IsWalkingPath);

        _stage.Play.Wait(seconds: 0.5f);
        Assert.True(GLOBAL.Player.Locomotion.IsWalkingPath);
        played.Cancel();
        Assert.False(Presenter.IsSpeaking);
    }

    [Fact]
    public void No_portrait_is_shown_over_a_full_screen_picture()
    {
        RoutineInstance played = _stage.Begin(Picture);
        _stage.Play.WaitUntil(() => Presenter.IsSpeaking);
        Assert.True(_speaker.IsUnseen);
        while (!played.IsComplete) _stage.Play.Strike(Key.E);
    }

    [Fact]
    public void Answers_do_not_cover_the_picture_they_are_about()
    {
        RoutineInstance played = _stage.Begin(Cup);
        _stage.Play.WaitUntil(() => Presenter.IsSpeaking).Strike(Key.Space).Strike(Key.Space).Wait(seconds: 1);

        Element cup = _stage.Play.Stage.Canvases.Find("large")!;
        foreach (string answer in (string[])["Bebek.", "Hati.", "Kursi.", "Dua-duanya."])
        {
            Assert.False(_stage.Play.See<ChoiceButton>(answer).SeenFrom(cup).Overlaps(new Rect(default, cup.Size)), answer);
        }
        while (!played.IsComplete) _stage.Play.Strike(Key.D1);
    }

    [Fact]
    public void Sad_face_lasts_until_its_speaker_talks_again_and_surprise_is_short()
    {
        List<(string, Face?)> seen = [];
        Presenter.PageShown += page => seen.Add((page, GLOBAL.Player.SceneObject!.Get<PersonFigure>()?.Face));
        RoutineInstance played = _stage.Begin(Feelings);
        while (!played.IsComplete) _stage.Play.Strike(Key.E);

        Assert.Equal(
            [
                ("Maaf.", Face.Sedih), ("Kenapa?", Face.Sedih), ("Nggak apa-apa.", Face.Senang), ("Nah.", Face.Normal),
                ("Itu apa?", Face.Kaget), ("Oh.", Face.Normal),
            ],
            seen);
    }

    [Fact]
    public void Sleeping_face_lasts_until_the_character_speaks_awake()
    {
        PersonFigure? sleeper = null;
        List<Face?> seen = [];
        Presenter.SpeakerShown += speaker => sleeper ??= speaker.Body?.Get<PersonFigure>();
        Presenter.PageShown += _ => seen.Add(sleeper?.Face);
        RoutineInstance played = _stage.Begin(Dream);
        while (!played.IsComplete) _stage.Play.Strike(Key.E);
        Assert.Equal([Face.Tidur, Face.Tidur, Face.Normal], seen);
    }

    [Fact]
    public void Guest_with_another_name_is_still_shown_as_the_speaker()
    {
        RoutineInstance played = _stage.Begin(Guest);
        _stage.Play.WaitUntil(() => Presenter.IsSpeaking);
        Assert.Equal("Tukang nasi goreng", _speaker.Name);
        Assert.Equal(Face.Senang, _speaker.Body?.Get<PersonFigure>()?.Face);
        while (!played.IsComplete) _stage.Play.Strike(Key.E);
    }

    [Fact]
    public void Caller_has_a_portrait_only_in_a_video_call()
    {
        List<(bool IsCalling, bool HasFace)> seen = [];
        Presenter.SpeakerShown += speaker => seen.Add((speaker.IsCalling, speaker.Portrait is not null));
        RoutineInstance played = _stage.Begin(VideoCall);
        while (!played.IsComplete) _stage.Play.Strike(Key.E);
        Assert.Equal([(true, false), (true, true), (false, false)], seen);
    }
}
