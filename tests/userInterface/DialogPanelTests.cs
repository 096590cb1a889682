using System.Collections;
using System.Numerics;
using actor;
using ads;
using asset;
using audio;
using core;
using dialog;
using economy;
using gameEvent;
using journeys;
using online;
using relation;
using tovarine.util;

namespace userInterface.tests;

/// <summary>The speech box: pages, answers with prices and time limits, advertisements, and voices.</summary>
public sealed class TalkBoxTests : IDisposable
{
    private readonly Play _play = new Play().BeginGame();
    private readonly List<string> _said = [];

    public void Dispose() => _play.Dispose();

    [Fact]
    public void Unaffordable_answer_shows_what_is_missing_and_stays()
    {
        GLOBAL.Player.SetCurrency(Currency.Money, 10);
        GLOBAL.Player.SetCurrency(Currency.Ticket, 2);
        Ask(("Gratis", default), ("Cukup", new(coin: 10)), ("Mahal", new(coin: 25, kupon: 1)),
            ("Pandai", new(communication: 1)), ("Kupon", new(kupon: 2)), ("Tiga", new(kupon: 3)));

        Assert.False(_play.Stage.Canvases.Find("answerTime")!.IsUsable); // no time limit
        Assert.Equal("Koinmu kurang 15.", Refusal("Mahal"));
        Assert.Equal("Butuh Komunikasi 1. Coba Les Bu Retno.", Refusal("Pandai"));
        Assert.Equal("Pakai kuponnya, yuk.", Refusal("Kupon"));
        Assert.Equal("Kurang 1 kupon. Cek Hadiah.", Refusal("Tiga"));
        _play.Wait(seconds: 2.5f);
        Assert.Equal("Mahal", _play.See<ChoiceButton>("Mahal").Text);
        Assert.Empty(_said);

        _play.Tap("Cukup").Wait(seconds: 0.1f);
        Assert.Equal(["Cukup"], _said);
        Assert.Equal((10, 2), (GLOBAL.Player.GetCurrency(Currency.Money), GLOBAL.Player.GetCurrency(Currency.Ticket)));
        Assert.False(_play.Has("Gratis"));
    }

    [Fact]
    public void Tap_on_the_coupon_button_pays_with_coupons_instead_of_coins()
    {
        GLOBAL.Player.SetCurrency(Currency.Ticket, 3);
        GLOBAL.Player.SetCurrency(Currency.Money, 10);
        var choices = new DialogChoiceSet();
        choices.AddChoice("Beli", () => _said.Add("coins"), new(coin: 10, kupon: 3), onUnlock: () => _said.Add("coupons"));
        choices.AddChoice("Pulang");
        SystemLocator.DialogSystem.Presenter.ShowChoices(SpeakerInfo.Empty, choices);

        _play.Tap("coupon");
        Assert.Equal(["coupons"], _said);
    }

    [Theory]
    [InlineData(5, "Kupon", 2)]
    [InlineData(2, null, 2)]
    public void Coupons_replace_all_requirements_of_an_answer(int coupons, string? said, int left)
    {
        GLOBAL.Player.SetCurrency(Currency.Ticket, coupons);
        Ask(("Kupon", new(coin: 1000, beauty: 3, kupon: 3)), ("Gratis", default));

        _play.Tap("coupon");

        Assert.Equal((said, left), (_said.SingleOrDefault(), GLOBAL.Player.GetCurrency(Currency.Ticket)));
    }

    [Theory]
    [InlineData("Bu Nina", true)]
    [InlineData("Mama", false)]    // has a patience gauge instead
    public void Hearts_or_patience_of_the_villager_are_shown_beside_the_name(string name, bool hasHearts)
    {
        IActor villager = Play.Villager(name);
        villager.AddRelation(1000);

        Presenter.ShowText("Makan dulu, Nduk.", villager.GetSpeakerInfo());

        var hearts = Assert.IsType<HeartView>(_play.Stage.Canvases.Find("hearts"));
        Assert.Equal((hasHearts, hasHearts ? 3 : 0), (hearts.IsVisible, hearts.Count));
        Element patience = _play.Stage.Canvases.Find("patience")!;
        Assert.Equal((!hasHearts, hasHearts ? 0 : 1), (patience.IsVisible, patience.Children.OfType<Gauge>().Single().Value));
    }

    [Fact]
    public void Tap_on_the_text_turns_the_page()
    {
        Presenter.ShowText("Satu.\n\nDua.", Nina, () => _said.Add("read"));
        _play.Hold("talk").Wait(seconds: 1); // the page is written to its end meanwhile

        TapAt("speech").Wait(seconds: 1);
        Assert.Empty(_said);
        TapAt("speech");
        Assert.Equal(["read"], _said);
    }

    [Fact]
    public void Portrait_stays_visible_while_the_player_character_answers()
    {
        RoutineRunner.Run(Talk(), "Talk");
        _play.Strike(Key.Space).Strike(Key.Space).Wait(seconds: 0.1f);

        Assert.Equal(["Mau."], _said);
        Assert.True(_play.Stage.Canvases.Find("speech")!.Parent!.Children.OfType<VillagerPortrait>().Single().IsVisible);

        IEnumerator Talk()
        {
            yield return Presenter.Say("Makan dulu?", Nina);
            _said.Add("Mau.");
            yield return Presenter.Say("Mau.", SpeakerInfo.OfPlayer(Expression.Normal));
        }
    }

    [Fact]
    public void Tap_too_soon_after_a_question_appears_picks_no_answer()
    {
        Ask(("Satu", default), ("Dua", default));
        _play.Wait(seconds: 0.2f);
        TapAt("Satu");
        Assert.Empty(_said);

        _play.Wait(seconds: 0.5f);
        TapAt("Satu");
        Assert.Equal(["Satu"], _said);
    }

    [Fact]
    public void Keys_turn_pages_and_pick_answers()
    {
        Presenter.ShowText("Makan dulu, Nduk.", Nina, () => Ask(("Satu", default), ("Dua", default), ("Tiga", default)));
        _play.Strike(Key.Space).Strike(Key.Enter).Strike(Key.Enter).Wait(seconds: 0.5f);
        Assert.Empty(_said); // pressed too soon to pick an answer

        _play.Strike(Key.D3).Wait(seconds: 0.1f);
        Ask(("Satu", default), ("Dua", default));
        _play.Wait(seconds: 0.5f).Strike(Key.Down).Strike(Key.Down).Strike(Key.Enter);

        Assert.Equal(["Tiga", "Dua"], _said);
    }

    [Fact]
    public void Tap_beside_the_answers_does_nothing_and_the_time_limit_runs_on()
    {
        Vector2 before = GLOBAL.Player.Position;
        GLOBAL.Player.Locomotion!.MoveTo(before + Vector2.UnitX, canInterrupted: true, onReachDestination: null, onInterrupted: null);
        Ask(seconds: 2, ("Satu", default), ("Dua", default)); // stops the player character

        _play.Wait(seconds: 0.9f);
        TapAt("speech");
        Assert.Equal(0.5f, Time, tolerance: 0.05f);
        Assert.True(_play.Has("Satu"));

        _play.Wait(seconds: 1.2f);
        Assert.Equal(["..."], _said);
        Assert.Equal((false, before), (_play.Has("Satu"), GLOBAL.Player.Position));
    }

    [Fact]
    public void Advertisement_counts_only_for_the_answer_it_was_watched_for()
    {
        AdSystem.IsWanted = false;
        Ask(("Iklan", new(coin: 1000, ads: true)), ("Gratis", default));
        _play.Tap("advertisement").Tap("ok"); // none is available
        Assert.Empty(_said);

        var screens = new List<TaskCompletionSource<Result>>();
        EVENT.Register<RewardedAdRequestEvent>(request =>
        {
            screens.Add(new TaskCompletionSource<Result>());
            request.result = screens[^1].Task;
        });
        _play.Tap("advertisement").Tap("advertisement").Tap("Gratis");
        Ask(("Iklan", new(coin: 1000, ads: true)), ("Gratis", default));
        Assert.Single(screens).SetResult(Result.Success());
        _play.Wait(seconds: 0.5f);
        Assert.Equal(["Gratis"], _said);

        _play.Tap("advertisement");
        screens[1].SetResult(Result.Success());
        _play.Wait(seconds: 0.1f);
        Assert.Equal(["Gratis", "Iklan"], _said);
    }

    [Fact]
    public void Time_limit_pauses_while_an_advertisement_is_shown()
    {
        Ask(seconds: 2, ("Iklan", new(ads: true)), ("Gratis", default));
        _play.Tap("advertisement").Tap("closePoster").Wait(seconds: 0.5f);
        Assert.Equal(["Iklan"], _said);
    }

    [Fact]
    public void Waiting_for_an_answer_allocates_almost_no_memory()
    {
        Ask(seconds: 60, ("Satu", new(coin: 5)), ("Dua", default));
        _play.Wait(seconds: 1);
        long before = GC.GetAllocatedBytesForCurrentThread();

        _play.Wait(seconds: 10);

        // One object a frame would be 14,000 bytes.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000);
    }

    [Fact]
    public void Typing_sounds_play_for_some_letters_and_not_for_a_completed_page()
    {
        Presenter.ShowText("Makan dulu, Nduk.\n\nGalau itu lauk belakangan.", Nina);
        Assert.InRange(SoundsOfLetters(seconds: 1), 3, 8);

        Presenter.Next();
        Presenter.Next();
        Assert.Equal(0, SoundsOfLetters(seconds: 1));
    }

    [Fact]
    public void Voice_plays_once_per_page_and_replaces_typing_sounds()
    {
        Task loading = Task.WhenAll(Load("Mama kaget"), Load("Mama malu"));
        _play.WaitUntil(() => loading.IsCompleted);
        Presenter.ShowText("#Mama kaget#Lho, sudah pulang?\n\n#Mama malu#Ibu belum sisiran.\n\n#Mama kaget#Rambutmu!", Nina);
        foreach (string voice in (string[])["Mama kaget", "Mama malu", "Mama kaget"])
        {
            Assert.Equal(0, SoundsOfLetters(seconds: 0.3f));
            Presenter.Next(); // the page ends before its voice
            _play.Wait(seconds: 0.1f);
            SoundSource heard = Assert.Single(_play.Stage.Sounds.Playing, static one => one.Sound!.Name is "Mama kaget" or "Mama malu");
            Assert.Equal((voice, true), (heard.Sound!.Name, heard.Seconds > 0.3f));
            Presenter.Next();
        }

        async Task Load(string name)
        {
            VoiceDialog voice = _play.Stage.Content.Get<VoiceDialog>(name);
            await voice.Download();
            await voice.LoadAsset();
        }
    }

    private static IDialogPresenter Presenter => SystemLocator.DialogSystem.Presenter;

    private float Time => Assert.IsType<Gauge>(_play.Stage.Canvases.Find("answerTime")).Value;

    private static SpeakerInfo Nina => SystemLocator.ActorSystem.FindActor(Stage.Current.Content.Get<NPCData>("Bu Nina")).GetSpeakerInfo();

    private int SoundsOfLetters(float seconds)
    {
        var heard = new HashSet<SoundSource>();
        for (float passed = 0; passed < seconds; passed += 0.02f)
        {
            _play.Wait(seconds: 0.02f);
            heard.UnionWith(_play.Stage.Sounds.Playing.Where(static source => GLOBAL.SoundLibrary.letters.Contains(source.Sound!)));
        }
        return heard.Count;
    }

    private void Ask(params (string Text, ChoicePrice Price)[] answers) => Ask(seconds: 0, answers);

    private void Ask(float seconds, params (string Text, ChoicePrice Price)[] answers)
    {
        var choices = new DialogChoiceSet { TimeLimit = seconds, OnTimeOut = () => _said.Add("...") };
        foreach ((string text, ChoicePrice price) in answers) choices.AddChoice(text, () => _said.Add(text), price);
        Presenter.ShowChoices(Nina, choices);
    }

    private Play TapAt(string name)
    {
        Element target = _play.Stage.Canvases.Find(name)!;
        return _play.TapWorld(_play.Stage.World.View.ToWorld(Vector2.Transform(target.Size / 2, target.ToWindow)));
    }

    /// <summary>Taps an answer that can't be given, and returns the reason that its button shows for a while.</summary>
    private string Refusal(string answer)
    {
        _play.Tap(answer);
        return _play.See<ChoiceButton>(answer).Text;
    }
}
