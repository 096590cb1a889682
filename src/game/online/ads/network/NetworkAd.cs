namespace ads;

/// <summary>
/// A full-screen advertisement, from loading to closing. Drops events of the network that don't fit the current phase, such as a
/// second closing, and answers all requests for the advertisement. No response within some seconds counts as a failure.
/// Not used by the game.
/// </summary>
internal sealed class NetworkAd
{
    private enum Phase { Loading, Failed, Ready, ShowRequested, OnScreen, Closed }

    private static readonly TimeSpan s_timeout = TimeSpan.FromSeconds(5);

    private readonly TimeProvider _clock;
    private readonly Action<NetworkAd, AdEvent> _onEvent;
    private readonly INetworkView _view;
    private Phase _phase;
    private Action<bool, string>? _callbacks;
    private bool _isAnswered;

    public NetworkAd(IAdNetwork network, AdRequest request, TimeProvider clock, Action<NetworkAd, AdEvent> onEvent)
    {
        _clock = clock;
        _onEvent = onEvent;
        _view = network.Create(request, OnEvent);
    }

    public bool IsLoading => _phase == Phase.Loading;

    /// <summary>Whether a request can still be answered, also while the advertisement is visible.</summary>
    public bool IsReady => !_isAnswered && _phase is (Phase.Ready or Phase.ShowRequested or Phase.OnScreen);

    public void Load()
    {
        _view.Load();
        FailAfterTimeout(Phase.Loading, new AdEvent(AdStep.FailedToLoad, "Timeout")).LogFailure(Stage.Current.Log);
    }

    /// <summary>
    /// Shows the advertisement. Call only while <see cref="IsReady"/>. A request while it is visible shares its result.
    /// </summary>
    public void Show(AdResultCallback? callback)
    {
        if (callback is not null) _callbacks += callback.Invoke;
        if (_phase != Phase.Ready) return;

        _phase = Phase.ShowRequested;
        _view.Show();
        FailAfterTimeout(Phase.ShowRequested, new AdEvent(AdStep.FailedToShow, "TimeOut")).LogFailure(Stage.Current.Log);
    }

    /// <summary>Answers all waiting requests. The advertisement can't be requested again.</summary>
    public void Complete(bool success, string message)
    {
        _isAnswered = true;
        Action<bool, string>? callbacks = _callbacks;
        _callbacks = null; // first, as a callback may request the next advertisement
        callbacks.RaiseSafely(success, message, Stage.Current.Log);
    }

    /// <summary>Removes the advertisement, even while it is visible.</summary>
    public void Destroy()
    {
        if (_phase == Phase.Closed) return;

        _phase = Phase.Closed;
        _view.Destroy();
        Complete(false, "Closed early");
    }

    private void OnEvent(AdEvent adEvent)
    {
        Phase? next = (adEvent.Step, _phase) switch
        {
            (AdStep.Loaded, Phase.Loading or Phase.Failed) => Phase.Ready,
            (AdStep.FailedToLoad, Phase.Loading) => Phase.Failed,
            (AdStep.Shown, Phase.ShowRequested) => Phase.OnScreen,
            (AdStep.FailedToShow or AdStep.Dismissed, Phase.ShowRequested or Phase.OnScreen) => Phase.Closed,
            (AdStep.Rewarded or AdStep.Clicked or AdStep.Impression, _) => _phase,
            _ => null,
        };
        if (next is null) return;

        bool hasClosed = next == Phase.Closed && _phase != Phase.Closed;
        _phase = next.Value;
        _onEvent(this, adEvent);
        if (hasClosed) DestroyAfterReward().LogFailure(Stage.Current.Log);
    }

    private async Task FailAfterTimeout(Phase phase, AdEvent failure)
    {
        await Task.Delay(s_timeout, _clock);
        if (_phase == phase && !_isAnswered) OnEvent(failure);
    }

    /// <summary>Waits before the advertisement is destroyed: some networks report the reward only after closing.</summary>
    private async Task DestroyAfterReward()
    {
        if (!_isAnswered) await Task.Delay(s_timeout, _clock);
        _view.Destroy();
        Complete(false, "Closed early");
    }
}
