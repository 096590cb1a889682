/*
 * Drives the ad processor and the ad manager through requests and hand-raised network events, then
 * checks the answers that reach the caller and the state left on each advertisement. A test
 * creates its object through one of the Create or Start helpers, raises events on the simulated
 * network, and moves time through the fixture's clock or stage, so timeouts need no real waiting.
 * Callbacks append to one shared list, and StatesOf returns the states of the advertisements of
 * one space, oldest first. xUnit constructs the class anew for each test case, so answers and
 * events do not leak between cases.
 */
using ads;
using tovarine.util;

namespace online.tests;

/// <summary>Each request for an advertisement gets exactly one answer, whatever the ad network reports.</summary>
public sealed class NetworkAdsTests : IDisposable
{
    // Ids of the advertising spaces.
    private const string Banner = "b1", Rewarded = "r1", Interstitial = "i1";

    // Longer than a network may take to load or show an advertisement.
    private static readonly TimeSpan s_beyondTimeout = TimeSpan.FromSeconds(6);

    /// <summary>
    /// Answers lookups of settings by name, and null for any other name. The values return in the
    /// expectations: "k1" in the start call of the mediation, and "r1" in its load calls.
    /// </summary>
    private readonly OnlineFixture _fixture = new(static name => name switch
    {
        "PELUNDI_AD_BANNER" => Banner,
        "PELUNDI_AD_REWARDED" => Rewarded,
        "PELUNDI_AD_INTERSTITIAL" => Interstitial,
        "PELUNDI_AD_KEY" => "k1",
        _ => null,
    });

    private readonly SimulatedNetwork _network = new();
    /// <summary>
    /// Filled by AddMessage, AddResult and AddAnswer, which format differently, so the expected
    /// text depends on the callback a test passes.
    /// </summary>
    private readonly List<string> _answers = [];

    public void Dispose()
    {
        // The fixture goes first, so the check for logged errors comes last and applies to every
        // test of the class, also those that expect a failed advertisement.
        _fixture.Dispose();
        Assert.Empty(_fixture.TestStage.LoggedErrors);
    }

    /// <summary>
    /// Cases with the tested class, the steps, the expected answers, and the final state of each advertisement. The steps are events
    /// of the network, <c>ask</c> for a request of the game, and <c>wait</c> until the timeout has passed.
    /// </summary>
    public static TheoryData<string, string, string, string> Cases()
    {
        var cases = new TheoryData<string, string, string, string>();
        // Both classes must pass the same twelve rows, so a change in behavior has to be made in
        // both or the rows must be split.
        foreach (string testedClass in (string[])["processor", "manager"])
        {
            // The final state is still "loading" although Loaded was raised: the state changes
            // only when the advertisement is shown or destroyed.
            cases.Add(testedClass, "ask Loaded", "not ready", "loading");
            cases.Add(testedClass, "Loaded ask Shown Rewarded", "paid", "shown"); // still open
            cases.Add(testedClass, "Loaded ask Shown Rewarded Dismissed", "paid", "destroyed, loading");
            cases.Add(testedClass, "Loaded ask Shown Rewarded Dismissed Loaded ask Rewarded", "paid, paid", "destroyed, shown");
            // Every network event comes twice here. The repeats must neither pay again nor request
            // a third advertisement, hence one answer and two states.
            cases.Add(testedClass, "Loaded Loaded ask Rewarded Rewarded Dismissed Dismissed", "paid", "destroyed, loading");
            cases.Add(testedClass, "Loaded ask ask Shown Rewarded", "paid, paid", "shown"); // two requests for one advertisement
            cases.Add(testedClass, "Loaded ask Shown wait Rewarded", "paid", "shown"); // longer than the time limit to start
            // The reward may arrive after the dismissal. Until then the request stays open and the
            // old advertisement stays undestroyed, while the next one is already loading.
            cases.Add(testedClass, "Loaded ask Shown Dismissed Rewarded", "paid", "shown, loading");
            // Here the time limit passes after the dismissal without a reward, so the request ends
            // as "Closed early", and the late reward adds no second answer.
            cases.Add(testedClass, "Loaded ask Shown Dismissed Loaded wait Rewarded", "Closed early", "destroyed, loading");
            // Without a Dismissed event.
            cases.Add(testedClass, "Loaded ask Shown Rewarded ask Loaded ask", "paid, not ready", "destroyed, shown");
            cases.Add(testedClass, "Loaded ask FailedToShow", "no network", "destroyed, loading");
            // The time limit runs until the advertisement is shown. After it the advertisement is
            // given up and replaced, and its late Shown and Rewarded events change nothing.
            cases.Add(testedClass, "Loaded ask wait Shown Rewarded", "TimeOut", "destroyed, loading");
        }
        return cases;
    }

    [Theory]
    [MemberData(nameof(Cases))]
    public async Task Each_request_gets_one_answer(string testedClass, string steps, string answers, string finalStates)
    {
        Action requestAd = testedClass == "processor" ? StartProcessor() : StartManager();
        Assert.True(_network.IsForChildren);

        foreach (string step in steps.Split(' '))
        {
            // Any step other than the two special words must be the exact name of an AdStep, or
            // Enum.Parse throws. The text "no network" goes with every event, but turns up only in
            // the answer to a failure.
            if (step == "ask") requestAd();
            else if (step == "wait") _fixture.Clock.Advance(s_beyondTimeout);
            else _network.RaiseEvent(Rewarded, Enum.Parse<AdStep>(step), "no network");
            // Gives continuations that are already queued, such as those that add an answer, a
            // chance to run before the next step.
            await Task.Yield();
        }

        // Comparing a pair shows the answers and the states together when a case fails.
        Assert.Equal((answers, finalStates), (string.Join(", ", _answers), _network.StatesOf(Rewarded)));
    }

    [Fact]
    public async Task Banner_cannot_be_shown_before_the_initialization()
    {
        NetworkAdsProcessor processor = CreateProcessor();
        // Hiding before any banner has been requested must simply do nothing; an exception would
        // fail the test here.
        processor.HideBanner();

        Assert.Equal("Ads not ready", (await processor.ShowBanner()).message);
    }

    [Fact]
    public async Task Both_of_two_initializations_fail_if_no_advertisement_can_be_loaded()
    {
        NetworkAdsProcessor processor = CreateProcessor();
        // Both calls are made before the network reports anything, so the single failure below has
        // to complete both tasks. Otherwise one of the awaits would never return.
        Task<Result> first = processor.Initialize(), second = processor.Initialize();

        _network.RaiseEvent(Rewarded, AdStep.FailedToLoad, "no network");

        Assert.Equal("no network", (await first).message);
        Assert.Equal("no network", (await second).message);
        Assert.False(processor.HasInitialize());
    }

    [Fact]
    public async Task Advertisement_that_loads_after_the_timeout_is_still_accepted()
    {
        NetworkAdsProcessor processor = CreateProcessor();
        Task<Result> initialization = processor.Initialize();
        _fixture.Clock.Advance(s_beyondTimeout);
        Assert.Equal("Timeout", (await initialization).message);

        // The timeout ended only the waiting task. The advertisement itself was not given up, so
        // its late arrival still makes the processor ready.
        _network.RaiseEvent(Rewarded, AdStep.Loaded);

        Assert.True(processor.HasInitialize());
    }

    [Fact]
    public async Task Initialization_closes_a_visible_advertisement_and_answers_its_request()
    {
        NetworkAdsProcessor processor = CreateProcessor();
        _ = processor.Initialize();
        _network.RaiseEvent(Rewarded, AdStep.Loaded);
        Task<Result> request = processor.RequestRewardedAds();
        // The follow-up request runs as soon as the first is answered, which happens while the
        // processor is being initialized again. It must not bring back the closed advertisement or
        // load an additional one, as the two final states show.
        _ = request.Then(_ => processor.RequestRewardedAds()); // asks again at once
        _network.RaiseEvent(Rewarded, AdStep.Shown);

        _ = processor.Initialize(); // as after leaving the game

        Assert.Equal("Closed early", (await request).message);
        Assert.Equal("destroyed, loading", _network.StatesOf(Rewarded));
    }

    [Fact]
    public async Task Initialized_processor_shows_and_hides_the_latest_banner()
    {
        NetworkAdsProcessor processor = CreateProcessor();
        _ = processor.Initialize();
        // The second initialization destroys the banner of the first, so showing and hiding must
        // act on the newer one, the last entry in the states.
        _ = processor.Initialize();

        Assert.True((await processor.ShowBanner()).success);
        Assert.Equal("destroyed, shown", _network.StatesOf(Banner));

        processor.HideBanner();
        Assert.Equal("destroyed, hidden", _network.StatesOf(Banner));
    }

    [Theory]
    [InlineData(AdNetwork.None, false)]
    [InlineData(AdNetwork.Mediation, true)]
    [InlineData(AdNetwork.NetworkB, true)]
    [InlineData(AdNetwork.NetworkC, true)]
    public void Manager_is_initialized_if_a_network_is_selected(AdNetwork network, bool isInitialized)
    {
        AdManager manager = CreateManager(network);
        // Gives the components a moment of stage time to start before the flag is read.
        _fixture.TestStage.Play(seconds: 0.1f);

        Assert.Equal(isInitialized, manager.hasInitialized);
    }

    [Theory]
    [InlineData(AdNetwork.None, "hidden")]
    [InlineData(AdNetwork.Mediation, "hidden")]
    [InlineData(AdNetwork.NetworkB, "hidden")]
    [InlineData(AdNetwork.NetworkC, "shown")]
    public void Manager_shows_a_banner_only_by_the_selected_network(AdNetwork network, string stateOfNetworkC)
    {
        // CreateManager attaches the extensions of all networks, so network C is present in every
        // case, and only the selected value keeps its banner hidden.
        CreateManager(network).ShowBannerAd(callback: null);

        Assert.Equal(stateOfNetworkC, _network.StatesOf(Banner));
    }

    [Fact]
    public void Manager_can_hide_and_replace_a_banner()
    {
        AdManager manager = CreateManager(AdNetwork.NetworkC);
        manager.ShowBannerAd(callback: null);
        manager.DestroyBannerAd();
        // Showing after destroying must create a new banner. The destroyed one stays in the list
        // of states, which is why two entries are expected.
        manager.ShowBannerAd(callback: null);
        Assert.Equal("destroyed, shown", _network.StatesOf(Banner));

        manager.HideBannerAd();
        Assert.Equal("destroyed, hidden", _network.StatesOf(Banner));
    }

    [Fact]
    public void Manager_refuses_requests_until_the_network_has_loaded_an_advertisement()
    {
        AdManager manager = CreateManager(AdNetwork.NetworkC);

        manager.ShowRewardedAd(AddMessage);
        manager.ShowInterstitialAd(AddMessage);
        Assert.Equal(["Rewarded ad is Not Ready...", "Interstitial is not ready yet"], _answers);
        Assert.False(manager.isRewardedReady);

        _network.RaiseEvent(Rewarded, AdStep.Loaded);
        Assert.True(manager.isRewardedReady);
    }

    [Fact]
    public void Manager_shows_no_banner_without_a_connection()
    {
        AdManager manager = CreateManager(AdNetwork.NetworkC);
        // The connection is lost only after the manager was created, so it has to be checked when
        // the banner is requested.
        _fixture.TestStage.HasNetwork = false;

        manager.ShowBannerAd(AddMessage);

        Assert.Equal(["Online state is: False\nShow Offline Banner instead..."], _answers);
        Assert.Equal("hidden", _network.StatesOf(Banner));
    }

    [Fact]
    public void Second_manager_removes_itself_until_the_first_is_destroyed()
    {
        AdManager first = CreateManager(AdNetwork.None), second = CreateManager(AdNetwork.None);
        Assert.Same(first, AdManager.Instance);
        Assert.True(second.IsDestroyed);

        // Destroying the first manager must release the shared instance, or the third manager
        // would remove itself like the second.
        first.Object.DestroyNow();
        // Arguments are evaluated from left to right, so the new manager exists before Instance is
        // read.
        Assert.Same(CreateManager(AdNetwork.None), AdManager.Instance);
    }

    [Theory]
    [InlineData(AdStep.Loaded, "HandleAdLoaded event received")]
    [InlineData(AdStep.FailedToLoad, "HandleAdFailedToLoad event received with message: text")]
    [InlineData(AdStep.LeftApplication, "HandleAdLeftApplication event received")]
    [InlineData(AdStep.ReturnedToApplication, "HandleReturnedToApplication event received")]
    public void Events_of_a_banner_are_logged(AdStep step, string expected)
    {
        CreateManager(AdNetwork.NetworkC).ShowBannerAd(callback: null);

        _network.RaiseEvent(Banner, step, "text");

        // The event has to be the last entry, so nothing may be logged after it.
        Assert.Equal(expected, _fixture.Log[^1]);
    }

    [Theory]
    [InlineData(AdStep.Shown, "HandleAdShown event received")]
    [InlineData(AdStep.Impression, "HandleImpression event received with data: coins")]
    [InlineData(AdStep.Clicked, "HandleAdClicked event received")]
    [InlineData(AdStep.Rewarded, "HandleRewarded event received: amout = 5, type = coins")]
    [InlineData(AdStep.Dismissed, "HandleAdDismissed event received")]
    [InlineData(AdStep.FailedToShow, "HandleAdFailedToShow event received with message: coins")]
    public void Events_of_a_visible_advertisement_are_logged(AdStep step, string expected)
    {
        AdManager manager = CreateManager(AdNetwork.NetworkC);
        _network.RaiseEvent(Rewarded, AdStep.Loaded);
        manager.ShowRewardedAd(callback: null);

        // The same text serves as impression data, reward type or error message, depending on the
        // step; the amount appears only for a reward.
        _network.RaiseEvent(Rewarded, step, "coins", amount: 5);

        // Searches the whole log, because an event such as Dismissed also starts the next load,
        // and more entries may follow.
        Assert.Contains(expected, _fixture.Log);
    }

    [Fact]
    public void Impression_without_a_value_is_logged_as_null()
    {
        AdManager manager = CreateManager(AdNetwork.NetworkC);
        _network.RaiseEvent(Rewarded, AdStep.Loaded);
        manager.ShowRewardedAd(callback: null);

        _network.RaiseEvent(Rewarded, AdStep.Impression);

        Assert.Equal("HandleImpression event received with data: null", _fixture.Log[^1]);
    }

    [Fact]
    public void Rewarded_advertisement_is_requested_three_times_before_the_manager_gives_up()
    {
        CreateManager(AdNetwork.NetworkC);

        // The first two failures each destroy an advertisement and request another. The third ends
        // the attempts, so the third advertisement keeps the state "loading", and the fourth
        // failure must not cause a new request.
        for (int attempts = 0; attempts < 4; attempts++) _network.RaiseEvent(Rewarded, AdStep.FailedToLoad, "none");

        Assert.Equal("destroyed, destroyed, loading", _network.StatesOf(Rewarded));
    }

    [Fact]
    public void Interstitial_succeeds_when_the_player_closes_it()
    {
        ShowInterstitial();

        _network.RaiseEvent(Interstitial, AdStep.Shown);
        Assert.Empty(_answers);
        _network.RaiseEvent(Interstitial, AdStep.Dismissed);

        // The space after "True" comes from AddResult, which appends the message even when it is
        // empty.
        Assert.Equal(["True "], _answers);
    }

    [Fact]
    public void Next_interstitial_must_be_loaded_before_it_can_be_shown()
    {
        AdManager manager = ShowInterstitial();
        _network.RaiseEvent(Interstitial, AdStep.Dismissed);

        manager.ShowInterstitialAd(AddMessage);

        // Only the last answer matters here, since the dismissal has already added the success of
        // the first request.
        Assert.Equal("Interstitial is not ready yet", _answers[^1]);
    }

    [Fact]
    public void Interstitial_that_cannot_be_shown_fails_with_the_reason()
    {
        ShowInterstitial();

        _network.RaiseEvent(Interstitial, AdStep.FailedToShow, "too late");

        Assert.Equal(["False HandleAdFailedToShow event received with message: too late"], _answers);
    }

    [Fact]
    public void Mediation_retries_after_increasing_pauses()
    {
        CreateManager(AdNetwork.Mediation);
        _fixture.TestStage.Play(seconds: 0.1f);

        // The pause doubles with each failure in a row, from 2 up to 64 seconds, and then stays
        // there; the second 64 checks the limit.
        foreach (int seconds in (int[])[2, 4, 8, 16, 32, 64, 64]) AssertRetryAfter(seconds);

        _network.RaiseEvent(AdKind.Rewarded, AdStep.Loaded);
        AssertRetryAfter(seconds: 2); // a success resets the pause
    }

    [Fact]
    public void Mediation_answers_each_request_once()
    {
        AdManager manager = CreateManager(AdNetwork.Mediation);
        _fixture.TestStage.Play(seconds: 0.1f);

        manager.ShowRewardedAd(AddResult);
        // Each event is raised twice. The first answers the open request, and the second finds
        // none and must be ignored.
        for (int i = 0; i < 2; i++) _network.RaiseEvent(AdKind.Rewarded, AdStep.FailedToLoad, "NoFill");
        manager.ShowRewardedAd(AddResult);
        for (int i = 0; i < 2; i++) _network.RaiseEvent(AdKind.Rewarded, AdStep.Rewarded, Rewarded);

        Assert.Equal(["False NoFill", $"True {Rewarded}"], _answers);
    }

    [Fact]
    public void Mediation_starts_with_the_key_of_the_game_and_the_same_id_for_all_players()
    {
        CreateManager(AdNetwork.Mediation);
        _fixture.TestStage.Play(seconds: 0.1f);

        // Index 0 also checks the order: the mediation must be started before anything is loaded.
        Assert.Equal("start k1 USER_ID", _network.MediationCalls[0]);
    }

    [Theory]
    [InlineData("Loaded Loaded", "True offer")]
    [InlineData("FailedToLoad", "False offer")]
    [InlineData("FailedToShow Loaded", "False offer")]
    [InlineData("Shown Clicked Dismissed", "")]
    public void Interstitial_request_gets_one_answer_from_the_mediation(string steps, string answer)
    {
        AdManager manager = CreateManager(AdNetwork.Mediation);
        _fixture.TestStage.Play(seconds: 0.1f);
        // In this test the interstitials of the mediation are initialized explicitly, before the
        // first request.
        manager.adMediation!.InitializeInterstitialAds();
        manager.ShowInterstitialAd(AddResult);

        foreach (string step in steps.Split(' ')) _network.RaiseEvent(AdKind.Interstitial, Enum.Parse<AdStep>(step), "offer");

        Assert.Equal(answer, string.Join(", ", _answers));
    }

    /// <summary>
    /// Names of colors are case-sensitive: "Green" is not recognized and gives white. The bold tag
    /// encloses the color tag.
    /// </summary>
    [Theory]
    [InlineData("green", false, "<color=#33FF80FF>Padi</color>")]
    [InlineData("red", true, "<b><color=#FF1A66FF>Padi</color></b>")]
    [InlineData("Green", false, "<color=#FFFFFFFF>Padi</color>")]
    public void Text_can_be_colored(string color, bool bold, string expected) =>
        Assert.Equal(expected, AdManager.ColorString("Padi", color, bold));

    private NetworkAdsProcessor CreateProcessor() => new(_network, _fixture.TestStage.Stage.Platform);

    /// <summary>
    /// The result of the initialization is dropped, since the steps of the case decide when the
    /// advertisement loads. Refusals are worded differently by the two classes, so each Start
    /// method passes its own wording to AddAnswer.
    /// </summary>
    private Action StartProcessor()
    {
        NetworkAdsProcessor processor = CreateProcessor();
        _ = processor.Initialize();
        return () => _ = processor.RequestRewardedAds().Then(result => AddAnswer(result.success, result.message, "Ads not ready"));
    }

    private Action StartManager()
    {
        AdManager manager = CreateManager(AdNetwork.NetworkC);
        return () => manager.ShowRewardedAd((success, message) => AddAnswer(success, message, "Rewarded ad is Not Ready..."));
    }

    private AdManager CreateManager(AdNetwork network)
    {
        SceneObject sceneObject = _fixture.TestStage.Add("Ads");
        var manager = sceneObject.Add(new AdManager { adNetwork = network });
        sceneObject.Add(new AdExtensionMediation(_network));
        sceneObject.Add(new AdExtensionNetworkB());
        sceneObject.Add(new AdExtensionNetworkC(_network));
        return manager;
    }

    /// <summary>Loads an interstitial, and requests it. The result is added to the answers.</summary>
    private AdManager ShowInterstitial()
    {
        AdManager manager = CreateManager(AdNetwork.NetworkC);
        // Without a callback the refusal of this first request is not recorded, so the answers are
        // still empty when the tests begin.
        manager.ShowInterstitialAd(callback: null); // only loads it
        _network.RaiseEvent(Interstitial, AdStep.Loaded);
        manager.ShowInterstitialAd(AddResult);
        return manager;
    }

    private void AddMessage(bool success, string message) => _answers.Add(message);
    private void AddResult(bool success, string message) => _answers.Add($"{success} {message}");

    /// <summary>
    /// Appending the message to "paid" checks that a success carries none: a success with the
    /// message "x" would become "paidx" and fail the comparison.
    /// </summary>
    private void AddAnswer(bool success, string message, string notReady) =>
        _answers.Add(success ? "paid" + message : message == notReady ? "not ready" : message);

    /// <summary>
    /// Raises one failure and checks that the retry falls within 0.1 seconds of the given pause.
    /// For 2 seconds, nothing may be called up to 1.9, and exactly one load must have followed by
    /// 2.1. Each call adds a failure, so the order of calls determines the expected pause.
    /// </summary>
    private void AssertRetryAfter(int seconds)
    {
        _network.MediationCalls.Clear();
        _network.RaiseEvent(AdKind.Rewarded, AdStep.FailedToLoad, "NoFill");

        _fixture.TestStage.Play(seconds - 0.1f);
        Assert.Empty(_network.MediationCalls);

        _fixture.TestStage.Play(seconds: 0.2f);
        Assert.Equal([$"load {Rewarded}"], _network.MediationCalls);
    }
}
