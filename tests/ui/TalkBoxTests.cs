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

/// <summary>A talk with Bu Nina, as she taps her way through it.</summary>
public sealed class TalkBoxTests : IDisposable
{
    private readonly Play _play = new Play().BeginGame();
    private readonly List<string> _said = [];

    public void Dispose() => _play.Dispose();

    [Fact]
    public void An_answer_that_asks_too_much_says_what_she_lacks_and_waits()
    {
        GLOBAL.Player.SetCurrency(Currency.Money, 10);
        GLOBAL.Player.SetCurrency(Currency.Ticket, 2);
        Ask(("Gratis", default), ("Cukup", new(coin: 10)), ("Mahal", new(coin: 25, kupon: 1)),
            ("Pandai", new(communication: 1)), ("Kupon", new(kupon: 2)), ("Tiga", new(kupon: 3)));

        Assert.False(_play.Stage.Canvases.Find("answerTime")!.IsUsable); // she has all the time in the world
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
    public void Whoever_pays_with_coupons_keeps_her_coins()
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
    public void Coupons_get_her_past_all_that_an_answer_asks(int coupons, string? said, int left)
    {
        GLOBAL.Player.SetCurrency(Currency.Ticket, coupons);
        Ask(("Kupon", new(coin: 1000, beauty: 3, kupon: 3)), ("Gratis", default));

        _play.Tap("coupon");

        Assert.Equal((said, left), (_said.SingleOrDefault(), GLOBAL.Player.GetCurrency(Currency.Ticket)));
    }

    [Theory]
    [InlineData("Bu Nina", true)]
    [InlineData("Mama", false)]    // she has none to give
    public void Beside_his_name_stands_how_fond_a_villager_is_of_her(string name, bool hasHearts)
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
    public void A_tap_on_the_words_reads_on()
    {
        Presenter.ShowText("Satu.\n\nDua.", Nina, () => _said.Add("read"));
        _play.Wait(seconds: 1);

        TapAt("speech").Wait(seconds: 1);
        Assert.Empty(_said);
        TapAt("speech");
        Assert.Equal(["read"], _said);
    }

    [Fact]
    public void Whoever_has_spoken_does_not_vanish_when_she_answers()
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
    public void A_hasty_tap_was_meant_for_the_line_before()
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
    public void The_keys_read_on_and_answer()
    {
        Presenter.ShowText("Makan dulu, Nduk.", Nina, () => Ask(("Satu", default), ("Dua", default), ("Tiga", default)));
        _play.Strike(Key.Space).Strike(Key.Enter).Strike(Key.Enter).Wait(seconds: 0.5f);
        Assert.Empty(_said); // whoever reads in haste has not answered yet

        _play.Strike(Key.D3).Wait(seconds: 0.1f);
        Ask(("Satu", default), ("Dua", default));
        _play.Wait(seconds: 0.5f).Strike(Key.Down).Strike(Key.Down).Strike(Key.Enter);

        Assert.Equal(["Tiga", "Dua"], _said);
    }

    [Fact]
    public void A_tap_beside_the_answers_does_nothing_and_her_time_runs_out()
    {
        Vector2 before = GLOBAL.Player.Position;
        GLOBAL.Player.Locomotion!.MoveTo(before + Vector2.UnitX, canInterrupted: true, onReachDestination: null, onInterrupted: null);
        Ask(seconds: 2, ("Satu", default), ("Dua", default)); // she stops and thinks

        _play.Wait(seconds: 0.9f);
        TapAt("speech");
        Assert.Equal(0.5f, Time, tolerance: 0.05f);
        Assert.True(_play.Has("Satu"));

        _play.Wait(seconds: 1.2f);
        Assert.Equal(["..."], _said);
        Assert.Equal((false, before), (_play.Has("Satu"), GLOBAL.Player.Position));
    }

    [Fact]
    public void An_advertisement_counts_for_the_answer_that_it_was_seen_for()
    {
        AdSystem.IsWanted = false;
        Ask(("Iklan", new(coin: 1000, ads: true)), ("Gratis", default));
        _play.Tap("advertisement").Tap("ok"); // there is none today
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
    public void Her_time_stands_still_while_she_looks_at_a_poster()
    {
        Ask(seconds: 2, ("Iklan", new(ads: true)), ("Gratis", default));
        _play.Tap("advertisement").Tap("closePoster").Wait(seconds: 0.5f);
        Assert.Equal(["Iklan"], _said);
    }

    [Fact]
    public void While_she_thinks_nothing_new_is_made()
    {
        Ask(seconds: 60, ("Satu", new(coin: 5)), ("Dua", default));
        _play.Wait(seconds: 1);
        long before = GC.GetAllocatedBytesForCurrentThread();

        _play.Wait(seconds: 10);

        // One object a frame would be 14,000 bytes.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000);
    }

    [Fact]
    public void Words_are_heard_while_they_are_written_but_not_each_letter_and_not_when_they_come_at_once()
    {
        Presenter.ShowText("Makan dulu, Nduk.\n\nGalau itu lauk belakangan.", Nina);
        Assert.InRange(SoundsOfLetters(seconds: 1), 3, 8);

        Presenter.Next();
        Presenter.Next();
        Assert.Equal(0, SoundsOfLetters(seconds: 1));
    }

    [Fact]
    public void Who_has_a_voice_speaks_each_page_once_and_over_no_letters()
    {
        Task loading = Task.WhenAll(Load("Mama kaget"), Load("Mama malu"));
        _play.WaitUntil(() => loading.IsCompleted);
        Presenter.ShowText("#Mama kaget#Lho, sudah pulang?\n\n#Mama malu#Ibu belum sisiran.\n\n#Mama kaget#Rambutmu!", Nina);
        foreach (string voice in (string[])["Mama kaget", "Mama malu", "Mama kaget"])
        {
            Assert.Equal(0, SoundsOfLetters(seconds: 0.3f));
            Presenter.Next(); // she reads faster than he speaks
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

    /// <summary>Taps an answer that she cannot give. It keeps its name while it speaks for itself.</summary>
    private string Refusal(string answer)
    {
        _play.Tap(answer);
        return _play.See<ChoiceButton>(answer).Text;
    }
}
