using ads;

namespace online.tests;

/// <summary>A network, and a broker of networks, that say what a test lets them say, and when.</summary>
public sealed class SimulatedNetwork : IAdNetwork, IAdMediation
{
    private readonly List<View> _views = [];
    private readonly Dictionary<AdKind, Action<AdNews>> _followers = [];

    public int ScreenWidth => 411;
    public bool IsForChildren { get; private set; }

    /// <summary>What the broker has been asked, in order.</summary>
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

    /// <summary>Says it about the last one that was asked for; what only happens on the screen, about the last that was there.</summary>
    public void Say(string unitId, AdStep step, string text = "", int amount = 0) =>
        _views.Last(view => view.Request.UnitId == unitId && (view.WasShown || step is AdStep.Loaded or AdStep.FailedToLoad))
            .Tell(new AdNews(step, text, amount));

    /// <summary>The broker says it to whoever follows him.</summary>
    public void Say(AdKind kind, AdStep step, string text = "") => _followers.GetValueOrDefault(kind)?.Invoke(new AdNews(step, text));

    /// <summary>What has become of all advertisements for a place.</summary>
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
