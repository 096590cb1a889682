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
using online;
using relation;
using tovarine.util;

namespace userInterface.tests;

/// <summary>The speech box: pages, answers with prices and time limits, advertisements, and voices.</summary>
public sealed class DialogPanelTests : IDisposable
{
    private const string TimeOut = "time is over";

    private readonly GameDriver _driver = new GameDriver().BeginGame();
    private readonly List<string> _events = [];

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void Unaffordable_answer_shows_what_is_missing_and_stays()
    {
        GLOBAL.Player.SetCurrency(Currency.Money, 10);
        GLOBAL.Player.SetCurrency(Currency.Ticket, 2);
        Ask(("Gratis", default), ("Mahal", new(coin: 25, kupon: 1)),
            ("Pandai", new(communication: 1)), ("Kupon", new(kupon: 2)), ("Tiga", new(kupon: 3)));

        Assert.Equal("Koinmu kurang 15.", TapRefused("Mahal")); // 15 coins are missing
        Assert.Equal("Butuh Komunikasi 1. Coba Les Bu Retno.", TapRefused("Pandai")); // names the stat, and where to train it
        Assert.Equal("Pakai kuponnya, yuk.", TapRefused("Kupon")); // the button with the ticket has to be tapped
        Assert.Equal("Kurang 1 kupon. Cek Hadiah.", TapRefused("Tiga")); // a ticket is missing; names the app for rewards
        _driver.Wait(seconds: 2.5f); // until the answers show their own texts again
        Assert.Equal("Mahal", _driver.WaitFor<ChoiceButton>("Mahal").Text);
        Assert.Empty(_events);
    }

    [Fact]
    public void Affordable_answer_closes_the_question_and_leaves_the_payment_to_the_caller()
    {
        GLOBAL.Player.SetCurrency(Currency.Money, 10);
        Ask(("Gratis", default), ("Cukup", new(coin: 10)));

        _driver.Tap("Cukup").Wait(seconds: 0.1f);
        Assert.Equal(["Cukup"], _events);
        Assert.Equal(10, GLOBAL.Player.GetCurrency(Currency.Money));
        Assert.False(_driver.CanUse("Gratis"));
    }

    [Fact]
    public void Question_without_time_limit_shows_no_remaining_time()
    {
        Ask(("Gratis", default), ("Pulang", default));
        _driver.WaitFor<ChoiceButton>("Gratis");
        Assert.False(_driver.Stage.Canvases.Find("answerTime")!.IsUsable);
    }

    [Fact]
    public void Tap_on_the_ticket_button_pays_with_tickets_instead_of_coins()
    {
        GLOBAL.Player.SetCurrency(Currency.Ticket, 3);
        GLOBAL.Player.SetCurrency(Currency.Money, 10);
        var choices = new DialogChoiceSet();
        choices.AddChoice("Beli", () => _events.Add("coins"), new(coin: 10, kupon: 3), onUnlock: () => _events.Add("tickets"));
        choices.AddChoice("Pulang");
        SystemLocator.DialogSystem.Presenter.ShowChoices(SpeakerInfo.Empty, choices);

        _driver.Tap("ticket");
        Assert.Equal(["tickets"], _events);
    }

    [Theory]
    [InlineData(5, "Kupon", 2)]
    [InlineData(2, null, 2)]
    public void Tickets_replace_all_requirements_of_an_answer(int tickets, string? expected, int remaining)
    {
        GLOBAL.Player.SetCurrency(Currency.Ticket, tickets);
        Ask(("Kupon", new(coin: 1000, beauty: 3, kupon: 3)), ("Gratis", default));

        _driver.Tap("ticket");

        Assert.Equal((expected, remaining), (_events.SingleOrDefault(), GLOBAL.Player.GetCurrency(Currency.Ticket)));
    }

    [Fact]
    public void Hearts_of_the_villager_are_shown_beside_the_name()
    {
        ShowGreetingOf("Bu Nina");

        var hearts = Assert.IsType<HeartView>(_driver.Stage.Canvases.Find("hearts"));
        Assert.True(hearts.IsVisible);
        Assert.Equal(3, hearts.Count);
        Assert.False(_driver.Stage.Canvases.Find("patience")!.IsVisible);
    }

    [Fact]
    public void Mother_has_a_patience_gauge_instead_of_hearts()
    {
        ShowGreetingOf("Mama");

        Element patience = _driver.Stage.Canvases.Find("patience")!;
        Assert.True(patience.IsVisible);
        Assert.Equal(1, patience.Children.OfType<Gauge>().Single().Value);
        Assert.False(_driver.Stage.Canvases.Find("hearts")!.IsVisible);
    }

    [Fact]
    public void Tap_on_the_text_turns_the_page()
    {
        Presenter.ShowText("Satu.\n\nDua.", Nina, () => _events.Add("read"));
        _driver.LongPress("talk").Wait(seconds: 1); // the page is written to its end meanwhile

        TapAt("speech").Wait(seconds: 1);
        Assert.Empty(_events);
        TapAt("speech");
        Assert.Equal(["read"], _events);
    }

    [Fact]
    public void Portrait_stays_visible_while_the_player_character_answers()
    {
        RoutineRunner.Run(Talk(), "Talk");
        // Completes the villager's text, then continues with the player character's.
        _driver.PressKeys(Key.Space).PressKeys(Key.Space).Wait(seconds: 0.1f);

        Assert.Equal(["Mau."], _events);
        Assert.True(_driver.Stage.Canvases.Find("speech")!.Parent!.Children.OfType<VillagerPortrait>().Single().IsVisible);

        IEnumerator Talk()
        {
            yield return Presenter.ShowTextAndWait("Makan dulu?", Nina);
            _events.Add("Mau.");
            yield return Presenter.ShowTextAndWait("Mau.", SpeakerInfo.OfPlayer(Expression.Normal));
        }
    }

    [Fact]
    public void Tap_too_soon_after_a_question_appears_picks_no_answer()
    {
        Ask(("Satu", default), ("Dua", default));
        _driver.Wait(seconds: 0.2f);
        TapAt("Satu");
        Assert.Empty(_events);

        _driver.Wait(seconds: 0.5f);
        TapAt("Satu");
        Assert.Equal(["Satu"], _events);
    }

    [Fact]
    public void Keys_turn_pages_and_pick_answers()
    {
        Presenter.ShowText("Makan dulu, Nduk.", Nina, () => Ask(("Satu", default), ("Dua", default), ("Tiga", default)));
        // The first key completes the text, the second one opens the question.
        _driver.PressKeys(Key.Space).PressKeys(Key.Enter).PressKeys(Key.Enter).Wait(seconds: 0.5f);
        Assert.Empty(_events); // the third came too soon

        _driver.PressKeys(Key.D3).Wait(seconds: 0.1f);
        Ask(("Satu", default), ("Dua", default));
        _driver.Wait(seconds: 0.5f).PressKeys(Key.Down).PressKeys(Key.Down).PressKeys(Key.Enter);

        Assert.Equal(["Tiga", "Dua"], _events);
    }

    [Fact]
    public void Tap_beside_the_answers_does_nothing_and_the_time_limit_runs_on()
    {
        Vector2 before = GLOBAL.Player.Position;
        GLOBAL.Player.Locomotion!.MoveTo(before + Vector2.UnitX, canInterrupted: true, onReachDestination: null, onInterrupted: null);
        Ask(seconds: 2, ("Satu", default), ("Dua", default)); // stops the player character

        _driver.Wait(seconds: 0.9f);
        TapAt("speech");
        Assert.Equal(0.5f, TimeLeft, tolerance: 0.05f);
        Assert.True(_driver.CanUse("Satu"));

        _driver.Wait(seconds: 1.2f);
        Assert.Equal([TimeOut], _events);
        Assert.False(_driver.CanUse("Satu"));
        Assert.Equal(before, GLOBAL.Player.Position);
    }

    [Fact]
    public void Answer_for_an_advertisement_is_not_given_if_none_is_available()
    {
        AdSystem.IsEnabled = false;
        Ask(("Iklan", new(coin: 1000, ads: true)), ("Gratis", default));
        _driver.Tap("advertisement").Tap("ok"); // closes the message
        Assert.Empty(_events);
    }

    [Fact]
    public void Second_tap_on_the_advertisement_button_requests_no_second_advertisement()
    {
        List<TaskCompletionSource<Result>> adRequests = HoldAdvertisements();
        Ask(("Iklan", new(coin: 1000, ads: true)), ("Gratis", default));

        _driver.Tap("advertisement").Tap("advertisement");

        Assert.Single(adRequests).SetResult(Result.Success());
        _driver.Wait(seconds: 0.1f);
        Assert.Equal(["Iklan"], _events);
    }

    [Fact]
    public void Advertisement_watched_for_an_earlier_question_does_not_answer_the_next_one()
    {
        List<TaskCompletionSource<Result>> adRequests = HoldAdvertisements();
        Ask(("Iklan", new(coin: 1000, ads: true)), ("Gratis", default));
        _driver.Tap("advertisement").Tap("Gratis");
        Ask(("Iklan", new(coin: 1000, ads: true)), ("Gratis", default));

        Assert.Single(adRequests).SetResult(Result.Success());
        _driver.Wait(seconds: 0.5f);

        Assert.Equal(["Gratis"], _events);
        Assert.True(_driver.CanUse("Iklan"));
    }

    [Fact]
    public void Time_limit_pauses_while_an_advertisement_is_shown()
    {
        Ask(seconds: 2, ("Iklan", new(ads: true)), ("Gratis", default)); // the poster can be closed after 5 seconds
        _driver.Tap("advertisement").Tap("closePoster").Wait(seconds: 0.5f);
        Assert.Equal(["Iklan"], _events);
    }

    [Fact]
    public void Waiting_for_an_answer_allocates_almost_no_memory()
    {
        Ask(seconds: 60, ("Satu", new(coin: 5)), ("Dua", default));
        _driver.Wait(seconds: 1);
        long before = GC.GetAllocatedBytesForCurrentThread();

        _driver.Wait(seconds: 10);

        // One object a frame would be 14,000 bytes.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000);
    }

    [Fact]
    public void Typing_sounds_play_for_some_letters_and_not_for_a_completed_page()
    {
        Presenter.ShowText("Makan dulu, Nduk.\n\nGalau itu lauk belakangan.", Nina);
        Assert.InRange(CountTypingSounds(seconds: 1), 3, 8);

        Presenter.Next();
        Presenter.Next();
        Assert.Equal(0, CountTypingSounds(seconds: 1));
    }

    [Fact]
    public void Voice_plays_once_per_page_and_replaces_typing_sounds()
    {
        Task loading = Task.WhenAll(Load("Mama kaget"), Load("Mama malu"));
        _driver.WaitUntil(() => loading.IsCompleted);
        Presenter.ShowText("#Mama kaget#Lho, sudah pulang?\n\n#Mama malu#Ibu belum sisiran.\n\n#Mama kaget#Rambutmu!", Nina);
        foreach (string voice in (string[])["Mama kaget", "Mama malu", "Mama kaget"])
        {
            Assert.Equal(0, CountTypingSounds(seconds: 0.3f));
            Presenter.Next(); // the page ends before its voice
            _driver.Wait(seconds: 0.1f);
            SoundSource playing =
                Assert.Single(_driver.Stage.Sounds.Playing, static source => source.Sound!.Name is "Mama kaget" or "Mama malu");
            Assert.Equal(voice, playing.Sound!.Name);
            Assert.True(playing.PositionSeconds > 0.3f, "The voice has started again.");
            Presenter.Next();
        }

        async Task Load(string name)
        {
            VoiceDialog voice = _driver.Stage.Content.Get<VoiceDialog>(name);
            await voice.Download();
            await voice.LoadAsset();
        }
    }

    private static IDialogPresenter Presenter => SystemLocator.DialogSystem.Presenter;

    private float TimeLeft => Assert.IsType<Gauge>(_driver.Stage.Canvases.Find("answerTime")).Value;

    private static SpeakerInfo Nina => SystemLocator.ActorSystem.FindActor(Stage.Current.Content.Get<NPCData>("Bu Nina")).GetSpeakerInfo();

    private int CountTypingSounds(float seconds)
    {
        var sources = new HashSet<SoundSource>();
        for (float elapsed = 0; elapsed < seconds; elapsed += 0.02f)
        {
            _driver.Wait(seconds: 0.02f);
            sources.UnionWith(_driver.Stage.Sounds.Playing.Where(static source => GLOBAL.SoundLibrary.letters.Contains(source.Sound!)));
        }
        return sources.Count;
    }

    private void Ask(params (string Text, ChoicePrice Price)[] answers) => Ask(seconds: 0, answers);

    private void Ask(float seconds, params (string Text, ChoicePrice Price)[] answers)
    {
        var choices = new DialogChoiceSet { TimeLimit = seconds, OnTimeOut = () => _events.Add(TimeOut) };
        foreach ((string text, ChoicePrice price) in answers) choices.AddChoice(text, () => _events.Add(text), price);
        Presenter.ShowChoices(Nina, choices);
    }

    private static void ShowGreetingOf(string villagerName)
    {
        IActor villager = GameDriver.Villager(villagerName);
        villager.AddRelation(1000);
        Presenter.ShowText("Makan dulu, Nduk.", villager.GetSpeakerInfo());
    }

    /// <summary>Collects all requests for advertisements from now on, so that the test can answer them.</summary>
    private static List<TaskCompletionSource<Result>> HoldAdvertisements()
    {
        var requests = new List<TaskCompletionSource<Result>>();
        AdSystem.IsEnabled = false;
        EVENT.Register<RewardedAdRequestEvent>(request =>
        {
            requests.Add(new TaskCompletionSource<Result>());
            request.result = requests[^1].Task;
        });
        return requests;
    }

    private GameDriver TapAt(string name)
    {
        Element target = _driver.Stage.Canvases.Find(name)!;
        return _driver.TapWorld(_driver.Stage.World.View.ToWorld(Vector2.Transform(target.Size / 2, target.ToWindow)));
    }

    /// <summary>Taps an answer that can't be given, and returns the reason that its button shows for a while.</summary>
    private string TapRefused(string answer)
    {
        _driver.Tap(answer);
        return _driver.WaitFor<ChoiceButton>(answer).Text;
    }
}
