using ads;
using tovarine.util;

namespace online.tests;

/// <summary>Each request for an advertisement gets exactly one answer, whatever the ad network reports.</summary>
public sealed class NetworkAdsTests : IDisposable
{
    private readonly OnlineFixture _fixture = new(static name => name switch
    {
        "PELUNDI_AD_BANNER" => "b1",
        "PELUNDI_AD_REWARDED" => "r1",
        "PELUNDI_AD_INTERSTITIAL" => "i1",
        "PELUNDI_AD_KEY" => "k1",
        _ => null,
    });

    private readonly SimulatedNetwork _network = new();
    private readonly List<string> _answers = [];

    public void Dispose()
    {
        _fixture.Dispose();
        Assert.Empty(_fixture.TestStage.LoggedErrors);
    }

    /// <summary>The tested class, events in order, expected answers, and the final state of each advertisement.</summary>
    public static TheoryData<string, string, string, string> Cases()
    {
        var cases = new TheoryData<string, string, string, string>();
        foreach (string testedClass in (string[])["processor", "manager"])
        {
            cases.Add(testedClass, "ask Loaded", "not ready", "loading");
            cases.Add(testedClass, "Loaded ask Shown Rewarded", "paid", "shown"); // still open
            cases.Add(testedClass, "Loaded ask Shown Rewarded Dismissed", "paid", "destroyed, loading");
            cases.Add(testedClass, "Loaded ask Shown Rewarded Dismissed Loaded ask Rewarded", "paid, paid", "destroyed, shown");
            cases.Add(testedClass, "Loaded Loaded ask Rewarded Rewarded Dismissed Dismissed", "paid", "destroyed, loading");
            cases.Add(testedClass, "Loaded ask ask Shown Rewarded", "paid, paid", "shown"); // two requests for one advertisement
            cases.Add(testedClass, "Loaded ask Shown wait Rewarded", "paid", "shown"); // longer than the time limit to start
            cases.Add(testedClass, "Loaded ask Shown Dismissed Rewarded", "paid", "shown, loading");
            cases.Add(testedClass, "Loaded ask Shown Dismissed Loaded wait Rewarded", "Closed early", "destroyed, loading");
            // Without a Dismissed event.
            cases.Add(testedClass, "Loaded ask Shown Rewarded ask Loaded ask", "paid, not ready", "destroyed, shown");
            cases.Add(testedClass, "Loaded ask FailedToShow", "no network", "destroyed, loading");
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
            if (step == "ask") requestAd();
            else if (step == "wait") _fixture.Clock.Advance(TimeSpan.FromSeconds(6));
            else _network.RaiseEvent("r1", Enum.Parse<AdStep>(step), "no network");
            await Task.Yield();
        }

        Assert.Equal((answers, finalStates), (string.Join(", ", _answers), _network.StatesOf("r1")));
    }

    [Fact]
    public async Task Processor_can_be_initialized_again()
    {
        var processor = new NetworkAdsProcessor(_network, _fixture.TestStage.Stage.Platform);
        processor.HideBanner();
        Assert.Equal((false, "Ads not ready"), ToTuple(await processor.ShowBanner()));

        Task<Result> first = processor.Initialize(), second = processor.Initialize();
        Assert.False(processor.HasInitialize());
        _network.RaiseEvent("r1", AdStep.FailedToLoad, "no network");
        Assert.Equal((false, "no network"), ToTuple(await first));
        Assert.Equal((false, "no network"), ToTuple(await second));

        first = processor.Initialize();
        _fixture.Clock.Advance(TimeSpan.FromSeconds(6));
        Assert.Equal((false, "Timeout"), ToTuple(await first));
        _network.RaiseEvent("r1", AdStep.Loaded); // late, but still accepted
        Assert.True(processor.HasInitialize());

        first = processor.RequestRewardedAds();
        _ = first.Then(_ => processor.RequestRewardedAds()); // asks again at once
        _network.RaiseEvent("r1", AdStep.Shown);
        _ = processor.Initialize(); // as after leaving the game
        Assert.Equal((false, "Closed early"), ToTuple(await first));
        Assert.Equal("destroyed, destroyed, destroyed, loading", _network.StatesOf("r1"));

        Assert.True((await processor.ShowBanner()).success);
        Assert.Equal("destroyed, destroyed, destroyed, shown", _network.StatesOf("b1"));
        processor.HideBanner();
        Assert.EndsWith("hidden", _network.StatesOf("b1"));

        static (bool, string) ToTuple(Result result) => (result.success, result.message);
    }

    [Theory]
    [InlineData(AdNetwork.None, false, "hidden", "hidden", "")]
    [InlineData(AdNetwork.Mediation, true, "hidden", "hidden", "")]
    [InlineData(AdNetwork.NetworkB, true, "hidden", "hidden", "")]
    [InlineData(AdNetwork.NetworkC, true, "shown", "destroyed, shown", "Rewarded ad is Not Ready..., Interstitial is not ready yet")]
    public void Manager_uses_the_selected_ad_network(AdNetwork network, bool isReady, string firstState, string secondState, string answers)
    {
        AdManager manager = CreateManager(network);
        Assert.Same(manager, AdManager.Instance);
        _fixture.TestStage.Play(seconds: 0.1f);
        Assert.Equal(isReady, manager.hasInitialized);

        manager.ShowBannerAd(AddAnswer);
        Assert.Equal(firstState, _network.StatesOf("b1"));
        manager.DestroyBannerAd();
        manager.ShowBannerAd(AddAnswer);
        Assert.Equal(secondState, _network.StatesOf("b1"));
        manager.HideBannerAd();
        Assert.EndsWith("hidden", _network.StatesOf("b1"));

        manager.ShowRewardedAd(AddAnswer);
        manager.ShowInterstitialAd(AddAnswer);
        Assert.Equal(answers, string.Join(", ", _answers));
        _network.RaiseEvent("r1", AdStep.Loaded);
        Assert.Equal(network == AdNetwork.NetworkC, manager.isRewardedReady);

        _fixture.TestStage.HasNetwork = false;
        manager.ShowBannerAd(AddAnswer);
        Assert.Equal("Online state is: False\nShow Offline Banner instead...", _answers[^1]);

        void AddAnswer(bool success, string message) => _answers.Add(message);
    }

    [Fact]
    public void Second_manager_removes_itself()
    {
        AdManager first = CreateManager(AdNetwork.None), second = CreateManager(AdNetwork.None);
        Assert.Equal((first, true), (AdManager.Instance, second.IsDestroyed));

        first.Object.DestroyNow();
        Assert.Same(CreateManager(AdNetwork.None), AdManager.Instance);
    }

    [Fact]
    public void All_events_of_an_ad_network_are_logged()
    {
        AdManager manager = CreateManager(AdNetwork.NetworkC);
        manager.ShowBannerAd(null);
        manager.ShowInterstitialAd(null);
        foreach (AdStep step in (AdStep[])[AdStep.Loaded, AdStep.FailedToLoad, AdStep.LeftApplication, AdStep.ReturnedToApplication])
        {
            _network.RaiseEvent("b1", step, "no network");
        }
        // Only three attempts are made.
        for (int attempts = 0; attempts < 4; attempts++) _network.RaiseEvent("r1", AdStep.FailedToLoad, "none");
        manager.ShowRewardedAd(null);
        _network.RaiseEvent("r1", AdStep.Loaded);
        manager.ShowRewardedAd((_, _) => _fixture.Log.Add("paid"));
        _network.RaiseEvent("r1", AdStep.Impression);
        _network.RaiseEvent("r1", AdStep.Clicked);
        _network.RaiseEvent("r1", AdStep.Rewarded, "coins", 5);
        _network.RaiseEvent("i1", AdStep.Loaded);
        manager.ShowInterstitialAd((success, message) => _fixture.Log.Add($"{success} {message}"));
        _network.RaiseEvent("i1", AdStep.Shown);
        _network.RaiseEvent("i1", AdStep.Dismissed);
        manager.ShowInterstitialAd(null);
        _network.RaiseEvent("i1", AdStep.Loaded);
        manager.ShowInterstitialAd((success, message) => _fixture.Log.Add($"{success} {message}"));
        _network.RaiseEvent("i1", AdStep.FailedToShow, "too late");

        Assert.Equal(
            [
                "Banner is requested",
                "Interstitial is not ready yet",
                "Interstitial is requested",
                "HandleAdLoaded event received",
                "HandleAdFailedToLoad event received with message: no network",
                "HandleAdLeftApplication event received",
                "HandleReturnedToApplication event received",
                "HandleAdFailedToLoad event received with message: none",
                "HandleAdFailedToLoad event received with message: none",
                "HandleAdFailedToLoad event received with message: none",
                "HandleAdLoaded event received",
                "HandleImpression event received with data: null",
                "HandleAdClicked event received",
                "paid",
                "HandleRewarded event received: amout = 5, type = coins",
                "HandleAdLoaded event received",
                "HandleAdShown event received",
                "True ",
                "HandleAdDismissed event received",
                "Interstitial is not ready yet",
                "Interstitial is requested",
                "HandleAdLoaded event received",
                "HandleAdFailedToShow event received with message: too late",
                "False HandleAdFailedToShow event received with message: too late",
            ],
            _fixture.Log);
        Assert.Equal("destroyed, destroyed, destroyed, shown", _network.StatesOf("r1"));
    }

    [Fact]
    public void Mediation_retries_after_increasing_pauses()
    {
        AdManager manager = CreateManager(AdNetwork.Mediation);
        _fixture.TestStage.Play(seconds: 0.1f);
        manager.ShowRewardedAd((success, message) => _answers.Add($"{success} {message}"));
        _network.RaiseEvent(AdKind.Interstitial, AdStep.Loaded); // ignored, since not initialized
        foreach (int seconds in (int[])[2, 4, 8, 16, 32, 64, 64, 2])
        {
            if (seconds == 2) _network.RaiseEvent(AdKind.Rewarded, AdStep.Loaded);
            _network.RaiseEvent(AdKind.Rewarded, AdStep.FailedToLoad, "NoFill");
            _network.MediationCalls.Add($"{seconds}");
            _fixture.TestStage.Play(seconds - 0.1f);
            Assert.Equal($"{seconds}", _network.MediationCalls[^1]);
            _fixture.TestStage.Play(seconds: 0.2f);
            Assert.Equal("load r1", _network.MediationCalls[^1]);
        }
        manager.ShowRewardedAd((success, message) => _answers.Add($"{success} {message}"));
        _network.RaiseEvent(AdKind.Rewarded, AdStep.Rewarded, "r1");
        _network.RaiseEvent(AdKind.Rewarded, AdStep.Rewarded, "r1");

        Assert.Equal("start k1 USER_ID", _network.MediationCalls[0]);
        Assert.Equal(["False NoFill", "True r1"], _answers);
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
        manager.adMediation!.InitializeInterstitialAds();
        manager.ShowInterstitialAd((success, message) => _answers.Add($"{success} {message}"));

        foreach (string step in steps.Split(' ')) _network.RaiseEvent(AdKind.Interstitial, Enum.Parse<AdStep>(step), "offer");

        Assert.Equal(answer, string.Join(", ", _answers));
    }

    [Theory]
    [InlineData("green", false, "<color=#33FF80FF>Padi</color>")]
    [InlineData("red", true, "<b><color=#FF1A66FF>Padi</color></b>")]
    [InlineData("Green", false, "<color=#FFFFFFFF>Padi</color>")]
    public void Text_can_be_colored(string color, bool bold, string expected) =>
        Assert.Equal(expected, AdManager.ColorString("Padi", color, bold));

    private Action StartProcessor()
    {
        var processor = new NetworkAdsProcessor(_network, _fixture.TestStage.Stage.Platform);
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

    private void AddAnswer(bool success, string message, string notReady) =>
        _answers.Add(success ? "paid" + message : message == notReady ? "not ready" : message);
}
