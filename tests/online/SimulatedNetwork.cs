using ads;

namespace online.tests;

/// <summary>Simulated ad network and mediation, whose events are raised by the test.</summary>
public sealed class SimulatedNetwork : IAdNetwork, IAdMediation
{
    private readonly List<View> _views = [];
    private readonly Dictionary<AdKind, Action<AdNews>> _followers = [];

    public int ScreenWidth => 411;
    public bool IsForChildren { get; private set; }

    /// <summary>Calls to the mediation, in order.</summary>
    public List<string> Diary { get; } = [];

    public void RestrictAge() => IsForChildren = true;

    public INetworkView Create(AdRequest request, Action<AdNews> tell)
    {
        _views.Add(new View(request, tell));
        return _views[^1];
    }

    public void Start(string sdkKey, string userId) => Diary.Add($"start {sdkKey} {userId}");
    public void Follow(AdKind kind, Action<AdNews> tell) => _followers.Add(kind, tell);
    public void Load(AdRequest request) => Diary.Add($"load {request.UnitId}");

    /// <summary>
    /// Raises an event for the last requested advertisement, or for the last shown one if the event needs a visible
    /// advertisement.
    /// </summary>
    public void Say(string unitId, AdStep step, string text = "", int amount = 0) =>
        _views.Last(view => view.Request.UnitId == unitId && (view.WasShown || step is AdStep.Loaded or AdStep.FailedToLoad))
            .Tell(new AdNews(step, text, amount));

    /// <summary>Raises an event of the mediation.</summary>
    public void Say(AdKind kind, AdStep step, string text = "") => _followers.GetValueOrDefault(kind)?.Invoke(new AdNews(step, text));

    /// <summary>States of all advertisements for this ad unit.</summary>
    public string StatesOf(string unitId) =>
        string.Join(", ", _views.Where(view => view.Request.UnitId == unitId).Select(static view => view.State));

    private sealed class View(AdRequest request, Action<AdNews> tell) : INetworkView
    {
        public AdRequest Request => request;
        public Action<AdNews> Tell => tell;
        public string State { get; private set; } = "";
        public bool WasShown { get; private set; }

        public void Load() => Become("loading");
        public void Hide() => Become("hidden");
        public void Destroy() => Become("destroyed");

        public void Show()
        {
            Become("shown");
            WasShown = true;
        }

        private void Become(string state)
        {
            Assert.NotEqual("destroyed", State);
            State = state;
        }
    }
}
