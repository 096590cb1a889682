using ads;
using tovarine.util;

namespace online.tests;

/// <summary>Each request for an advertisement gets exactly one answer, whatever the ad network reports.</summary>
public sealed class NetworkAdsTests : IDisposable
{
    private readonly Line _line = new(static name => name switch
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
        _line.Dispose();
        Assert.Empty(_line.Quiet.Faults);
    }

    /// <summary>The tested class, events in order, expected answers, and the final state of each advertisement.</summary>
    public static TheoryData<string, string, string, string> Cases()
    {
        var cases = new TheoryData<string, string, string, string>();
        foreach (string role in (string[])["processor", "manager"])
        {
            cases.Add(role, "ask Loaded", "not ready", "loading");
            cases.Add(role, "Loaded ask Shown Rewarded", "paid", "shown"); // still open
            cases.Add(role, "Loaded ask Shown Rewarded Dismissed", "paid", "destroyed, loading");
            cases.Add(role, "Loaded ask Shown Rewarded Dismissed Loaded ask Rewarded", "paid, paid", "destroyed, shown");
            cases.Add(role, "Loaded Loaded ask Rewarded Rewarded Dismissed Dismissed", "paid", "destroyed, loading");
            cases.Add(role, "Loaded ask ask Shown Rewarded", "paid, paid", "shown"); // two requests for one advertisement
            cases.Add(role, "Loaded ask Shown wait Rewarded", "paid", "shown"); // longer than the time limit to start
            cases.Add(role, "Loaded ask Shown Dismissed Rewarded", "paid", "shown, loading");
            cases.Add(role, "Loaded ask Shown Dismissed Loaded wait Rewarded", "Closed early", "destroyed, loading");
            cases.Add(role, "Loaded ask Shown Rewarded ask Loaded ask", "paid, not ready", "destroyed, shown"); // without a Dismissed event
            cases.Add(role, "Loaded ask FailedToShow", "no network", "destroyed, loading");
            cases.Add(role, "Loaded ask wait Shown Rewarded", "TimeOut", "destroyed, loading");
        }
        return cases;
    }

    [Theory]
    [MemberData(nameof(Cases))]
    public async Task Each_request_gets_one_answer(string role, string story, string answers, string left)
    {
        Action ask = role == "processor" ? StartProcessor() : StartManager();
        Assert.True(_network.IsForChildren);

        foreach (string step in story.Split(' '))
        {
            if (step == "ask") ask();
            else if (step == "wait") _line.Clock.Advance(TimeSpan.FromSeconds(6));
            else _network.Say("r1", Enum.Parse<AdStep>(step), "no network");
            await Task.Yield();
        }

        Assert.Equal((answers, left), (string.Join(", ", _answers), _network.StatesOf("r1")));
    }

    [Fact]
    public async Task Processor_can_be_initialized_again()
    {
        var processor = new NetworkAdsProcessor(_network, _line.Quiet.Stage.Platform);
        processor.HideBanner();
        Assert.Equal((false, "Ads not ready"), Tell(await processor.ShowBanner()));

        Task<Result> first = processor.Initialize(), second = processor.Initialize();
        Assert.False(processor.HasInitialize());
        _network.Say("r1", AdStep.FailedToLoad, "no network");
        Assert.Equal((false, "no network"), Tell(await first));
        Assert.Equal((false, "no network"), Tell(await second));

        first = processor.Initialize();
        _line.Clock.Advance(TimeSpan.FromSeconds(6));
        Assert.Equal((false, "Timeout"), Tell(await first));
        _network.Say("r1", AdStep.Loaded); // late, but still accepted
        Assert.True(processor.HasInitialize());

        first = processor.RequestRewardedAds();
        _ = first.Then(_ => processor.RequestRewardedAds()); // asks again at once
        _network.Say("r1", AdStep.Shown);
        _ = processor.Initialize(); // as after leaving the game
        Assert.Equal((false, "Closed early"), Tell(await first));
        Assert.Equal("destroyed, destroyed, destroyed, loading", _network.StatesOf("r1"));

        Assert.True((await processor.ShowBanner()).success);
        Assert.Equal("destroyed, destroyed, destroyed, shown", _network.StatesOf("b1"));
        processor.HideBanner();
        Assert.EndsWith("hidden", _network.StatesOf("b1"));

        static (bool, string) Tell(Result result) => (result.success, result.message);
    }

    [Theory]
    [InlineData(AdNetwork.None, false, "hidden", "hidden", "")]
    [InlineData(AdNetwork.Mediation, true, "hidden", "hidden", "")]
    [InlineData(AdNetwork.NetworkB, true, "hidden", "hidden", "")]
    [InlineData(AdNetwork.NetworkC, true, "shown", "destroyed, shown", "Rewarded ad is Not Ready..., Interstitial is not ready yet")]
    public void Manager_uses_the_selected_ad_network(AdNetwork network, bool isReady, string shown, string again, string answers)
    {
        AdManager manager = CreateManager(network);
        Assert.Same(manager, AdManager.Instance);
        _line.Quiet.Play(seconds: 0.1f);
        Assert.Equal(isReady, manager.hasInitialized);

        manager.ShowBannerAd(AddAnswer);
        Assert.Equal(shown, _network.StatesOf("b1"));
        manager.DestroyBannerAd();
        manager.ShowBannerAd(AddAnswer);
        Assert.Equal(again, _network.StatesOf("b1"));
        manager.HideBannerAd();
        Assert.EndsWith("hidden", _network.StatesOf("b1"));

        manager.ShowRewardedAd(AddAnswer);
        manager.ShowInterstitialAd(AddAnswer);
        Assert.Equal(answers, string.Join(", ", _answers));
        _network.Say("r1", AdStep.Loaded);
        Assert.Equal(network == AdNetwork.NetworkC, manager.isRewardedReady);

        _line.Quiet.HasNetwork = false;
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
            _network.Say("b1", step, "no network");
        }
        for (int tries = 0; tries < 4; tries++) _network.Say("r1", AdStep.FailedToLoad, "none"); // only three attempts are made
        manager.ShowRewardedAd(null);
        _network.Say("r1", AdStep.Loaded);
        manager.ShowRewardedAd((_, _) => _line.Log.Add("paid"));
        _network.Say("r1", AdStep.Impression);
        _network.Say("r1", AdStep.Clicked);
        _network.Say("r1", AdStep.Rewarded, "coins", 5);
        _network.Say("i1", AdStep.Loaded);
        manager.ShowInterstitialAd((success, message) => _line.Log.Add($"{success} {message}"));
        _network.Say("i1", AdStep.Shown);
        _network.Say("i1", AdStep.Dismissed);
        manager.ShowInterstitialAd(null);
        _network.Say("i1", AdStep.Loaded);
        manager.ShowInterstitialAd((success, message) => _line.Log.Add($"{success} {message}"));
        _network.Say("i1", AdStep.FailedToShow, "too late");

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
            _line.Log);
        Assert.Equal("destroyed, destroyed, destroyed, shown", _network.StatesOf("r1"));
    }

    [Fact]
    public void Mediation_retries_after_increasing_pauses()
    {
        AdManager manager = CreateManager(AdNetwork.Mediation);
        _line.Quiet.Play(seconds: 0.1f);
        manager.ShowRewardedAd((success, message) => _answers.Add($"{success} {message}"));
        _network.Say(AdKind.Interstitial, AdStep.Loaded); // ignored, since not initialized
        foreach (int seconds in (int[])[2, 4, 8, 16, 32, 64, 64, 2])
        {
            if (seconds == 2) _network.Say(AdKind.Rewarded, AdStep.Loaded);
            _network.Say(AdKind.Rewarded, AdStep.FailedToLoad, "NoFill");
            _network.Diary.Add($"{seconds}");
            _line.Quiet.Play(seconds - 0.1f);
            Assert.Equal($"{seconds}", _network.Diary[^1]);
            _line.Quiet.Play(seconds: 0.2f);
            Assert.Equal("load r1", _network.Diary[^1]);
        }
        manager.ShowRewardedAd((success, message) => _answers.Add($"{success} {message}"));
        _network.Say(AdKind.Rewarded, AdStep.Rewarded, "r1");
        _network.Say(AdKind.Rewarded, AdStep.Rewarded, "r1");

        Assert.Equal("start k1 USER_ID", _network.Diary[0]);
        Assert.Equal(["False NoFill", "True r1"], _answers);
    }

    [Theory]
    [InlineData("Loaded Loaded", "True offer")]
    [InlineData("FailedToLoad", "False offer")]
    [InlineData("FailedToShow Loaded", "False offer")]
    [InlineData("Shown Clicked Dismissed", "")]
    public void Interstitial_request_gets_one_answer_from_the_mediation(string news, string answer)
    {
        AdManager manager = CreateManager(AdNetwork.Mediation);
        _line.Quiet.Play(seconds: 0.1f);
        manager.adMediation!.InitializeInterstitialAds();
        manager.ShowInterstitialAd((success, message) => _answers.Add($"{success} {message}"));

        foreach (string step in news.Split(' ')) _network.Say(AdKind.Interstitial, Enum.Parse<AdStep>(step), "offer");

        Assert.Equal(answer, string.Join(", ", _answers));
    }

    [Theory]
    [InlineData("green", false, "<color=#33FF80FF>Padi</color>")]
    [InlineData("red", true, "<b><color=#FF1A66FF>Padi</color></b>")]
    [InlineData("Green", false, "<color=#FFFFFFFF>Padi</color>")]
    public void Text_can_be_coloured(string color, bool bold, string written) =>
        Assert.Equal(written, AdManager.ColorString("Padi", color, bold));

    private Action StartProcessor()
    {
        var processor = new NetworkAdsProcessor(_network, _line.Quiet.Stage.Platform);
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
        SceneObject scene = _line.Quiet.Add("Ads");
        var manager = scene.Add(new AdManager { adNetwork = network });
        scene.Add(new AdExtensionMediation(_network));
        scene.Add(new AdExtensionNetworkB());
        scene.Add(new AdExtensionNetworkC(_network));
        return manager;
    }

    private void AddAnswer(bool success, string message, string notReady) =>
        _answers.Add(success ? "paid" + message : message == notReady ? "not ready" : message);
}
