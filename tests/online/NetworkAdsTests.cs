using ads;
using tovarine.util;

namespace online.tests;

/// <summary>Whatever a network says, and however often, whoever has asked for an advertisement gets one answer.</summary>
public sealed class NetworkAdsTests : IDisposable
{
    private static readonly AdUnits s_units = new("b1", "r1", "i1");

    private readonly Line _line = new();
    private readonly SimulatedNetwork _network = new();

    public void Dispose() => _line.Dispose();

    public static TheoryData<string, string, string> Cases()
    {
        var cases = new TheoryData<string, string, string>();
        foreach (string processor in (string[])["alone", "Mediation", "NetworkC"])
        {
            cases.Add(processor, "Loaded Shown Rewarded Dismissed", "");
            cases.Add(processor, "Loaded Rewarded Rewarded Failed Dismissed", "");
            cases.Add(processor, "Loaded Shown wait Rewarded", ""); // it takes longer than the network may take to begin
            cases.Add(processor, "Loaded Shown Dismissed Rewarded", "Closed early");
            cases.Add(processor, "Loaded Failed", "no network");
            cases.Add(processor, "Loaded wait Shown Rewarded", "TimeOut");
            cases.Add(processor, "Failed Loaded", "no network");
            cases.Add(processor, "wait Loaded", "Timeout");
        }
        return cases;
    }

    [Theory]
    [MemberData(nameof(Cases))]
    public async Task Each_request_gets_one_answer(string name, string steps, string answer)
    {
        IAdProcessor processor = Create(name);
        Task<Result> request = Ask(processor);

        foreach (string step in steps.Split(' '))
        {
            if (step == "wait") _line.Clock.Advance(TimeSpan.FromSeconds(6));
            else _network.Say("r1", Enum.Parse<AdStep>(step));
            await Task.Yield();
        }

        Assert.Equal((answer == "", answer), (await request).success ? (true, "") : (false, (await request).message));
    }

    [Fact]
    public async Task When_one_has_been_seen_the_next_is_loaded()
    {
        var processor = new NetworkAdsProcessor(_network, s_units, _line.Clock);
        Assert.True((await processor.ShowBanner()).IsFail);
        processor.HideBanner();

        for (int times = 0; times < 2; times++)
        {
            if (times == 0) _ = processor.Initialize();
            Assert.True((await processor.RequestRewardedAds()).IsFail); // too early, and no reason to begin anew
            _network.Say("r1", AdStep.Loaded);
            Task<Result> first = processor.RequestRewardedAds(), second = processor.RequestRewardedAds();
            _network.Say("r1", AdStep.Shown);
            _network.Say("r1", AdStep.Rewarded);
            Assert.Equal((true, true), ((await first).success, (await second).success));
        }
    }

    [Fact]
    public async Task A_banner_is_shown_and_goes_and_there_is_only_one()
    {
        IAdProcessor processor = Create("NetworkC");
        _ = processor.Initialize();
        _ = processor.Initialize();
        Assert.Equal("b1 188 destroyed, b1 188 hidden", _network.Tell("b1"));

        Assert.True((await processor.ShowBanner()).success);
        Assert.Equal("b1 188 destroyed, b1 188 shown", _network.Tell("b1"));
        processor.HideBanner();
        Assert.Equal("b1 188 destroyed, b1 188 hidden", _network.Tell("b1"));

        ((AdManager)processor).adNetwork = AdNetwork.NetworkB; // nobody stands behind it
        Assert.True((await processor.ShowBanner()).IsFail);
    }

    private static async Task<Result> Ask(IAdProcessor processor) =>
        await processor.Initialize() is { IsFail: true } refusal ? refusal : await processor.RequestRewardedAds();

    private IAdProcessor Create(string name)
    {
        var processor = new NetworkAdsProcessor(_network, s_units, _line.Clock);
        if (!Enum.TryParse(name, out AdNetwork network)) return processor;
        return new AdManager(new Dictionary<AdNetwork, IAdProcessor> { [network] = processor }) { adNetwork = network };
    }

    /// <summary>Says what a test lets it say, about the last advertisement that it was asked for.</summary>
    private sealed class SimulatedNetwork : IAdNetwork
    {
        private readonly List<SimulatedView> _views = [];

        public int ScreenWidth => 411;
        public void RestrictAge() { }

        public INetworkView Load(AdRequest request, Action<AdNews> tell)
        {
            _views.Add(new SimulatedView(request, tell));
            return _views[^1];
        }

        public void Say(string unitId, AdStep step) =>
            _views.Last(view => view.Request.UnitId == unitId).Tell(new AdNews(step, step == AdStep.Failed ? "no network" : ""));

        public string Tell(string unitId) => string.Join(", ",
            from view in _views where view.Request.UnitId == unitId select $"{unitId} {view.Request.Width} {view.State}");
    }

    private sealed class SimulatedView(AdRequest request, Action<AdNews> tell) : INetworkView
    {
        public AdRequest Request => request;
        public Action<AdNews> Tell => tell;
        public string State { get; private set; } = "loading";

        public void Show() => State = "shown";
        public void Hide() => State = "hidden";
        public void Destroy() => State = "destroyed";
    }
}
