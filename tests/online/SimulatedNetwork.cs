using ads;

namespace online.tests;

/// <summary>Simulated ad network and mediation, whose events are raised by the test.</summary>
public sealed class SimulatedNetwork : IAdNetwork, IAdMediation
{
    private readonly List<View> _views = [];
    private readonly Dictionary<AdKind, Action<AdEvent>> _subscribers = [];

    public int ScreenWidth => 411;
    public bool IsForChildren { get; private set; }

    /// <summary>Calls to the mediation, in order.</summary>
    public List<string> MediationCalls { get; } = [];

    public void RestrictAge() => IsForChildren = true;

    public INetworkView Create(AdRequest request, Action<AdEvent> onEvent)
    {
        _views.Add(new View(request, onEvent));
        return _views[^1];
    }

    public void Start(string sdkKey, string userId) => MediationCalls.Add($"start {sdkKey} {userId}");
    public void Subscribe(AdKind kind, Action<AdEvent> onEvent) => _subscribers.Add(kind, onEvent);
    public void Load(AdRequest request) => MediationCalls.Add($"load {request.UnitId}");

    /// <summary>
    /// Raises an event for the last requested advertisement, or for the last shown one if the event needs a visible
    /// advertisement.
    /// </summary>
    public void RaiseEvent(string unitId, AdStep step, string text = "", int amount = 0) =>
        _views.Last(view => view.Request.UnitId == unitId && (view.WasShown || step is AdStep.Loaded or AdStep.FailedToLoad))
            .OnEvent(new AdEvent(step, text, amount));

    /// <summary>Raises an event of the mediation.</summary>
    public void RaiseEvent(AdKind kind, AdStep step, string text = "") =>
        _subscribers.GetValueOrDefault(kind)?.Invoke(new AdEvent(step, text));

    /// <summary>States of all advertisements for this ad unit.</summary>
    public string StatesOf(string unitId) =>
        string.Join(", ", _views.Where(view => view.Request.UnitId == unitId).Select(static view => view.State));

    private sealed class View(AdRequest request, Action<AdEvent> onEvent) : INetworkView
    {
        public AdRequest Request => request;
        public Action<AdEvent> OnEvent => onEvent;
        public string State { get; private set; } = "";
        public bool WasShown { get; private set; }

        public void Load() => SetState("loading");
        public void Hide() => SetState("hidden");
        public void Destroy() => SetState("destroyed");

        public void Show()
        {
            SetState("shown");
            WasShown = true;
        }

        private void SetState(string state)
        {
            Assert.NotEqual("destroyed", State);
            State = state;
        }
    }
}
