namespace ads;

/// <summary>
/// One advertisement that fills the screen, from its loading to its end. Its owner hears each step once, however often the network
/// tells it, and answers those who wait. A network that says nothing counts as one that has failed.
/// </summary>
internal sealed class NetworkAd
{
    private enum Phase { Loading, Failed, Ready, Asked, OnScreen, Closed }

    private static readonly TimeSpan s_patience = TimeSpan.FromSeconds(5);

    private readonly TimeProvider _clock;
    private readonly Action<NetworkAd, AdNews> _tell;
    private readonly INetworkView _view;
    private Phase _phase;
    private Action<bool, string>? _waiting;
    private bool _isAnswered;

    public NetworkAd(IAdNetwork network, AdRequest request, TimeProvider clock, Action<NetworkAd, AdNews> tell)
    {
        _clock = clock;
        _tell = tell;
        _view = network.Create(request, Hear);
    }

    public bool IsLoading => _phase == Phase.Loading;

    /// <summary>Whoever asks for it may still get something for it, also while she looks at it.</summary>
    public bool IsReady => !_isAnswered && _phase is Phase.Ready or Phase.Asked or Phase.OnScreen;

    public void Load()
    {
        _view.Load();
        ExpectMoreThan(Phase.Loading, new AdNews(AdStep.FailedToLoad, "Timeout")).LogFailure(Stage.Current.Log);
    }

    /// <summary>Whoever asks while she looks at it gets the same answer.</summary>
    public void Show(AdResultCallback? answer)
    {
        if (answer is not null) _waiting += answer.Invoke;
        if (_phase != Phase.Ready) return;

        _phase = Phase.Asked;
        _view.Show();
        ExpectMoreThan(Phase.Asked, new AdNews(AdStep.FailedToShow, "TimeOut")).LogFailure(Stage.Current.Log);
    }

    /// <summary>Ends the waiting, the first time.</summary>
    public void Answer(bool success, string message)
    {
        (Action<bool, string>? waiting, _waiting, _isAnswered) = (_waiting, null, true);
        waiting.Tell(success, message, Stage.Current.Log);
    }

    /// <summary>Takes it away, also from under her eyes.</summary>
    public void Destroy()
    {
        if (_phase == Phase.Closed) return;

        _phase = Phase.Closed;
        _view.Destroy();
        Answer(false, "Closed early");
    }

    private void Hear(AdNews news)
    {
        Phase? next = (news.Step, _phase) switch
        {
            (AdStep.Loaded, Phase.Loading or Phase.Failed) => Phase.Ready,
            (AdStep.FailedToLoad, Phase.Loading) => Phase.Failed,
            (AdStep.Shown, Phase.Asked) => Phase.OnScreen,
            (AdStep.FailedToShow or AdStep.Dismissed, Phase.Asked or Phase.OnScreen) => Phase.Closed,
            (AdStep.Rewarded or AdStep.Clicked or AdStep.Impression, _) => _phase,
            _ => null,
        };
        if (next is null) return;

        bool hasClosed = next == Phase.Closed && _phase != Phase.Closed;
        _phase = next.Value;
        _tell(this, news);
        if (hasClosed) LetGo().LogFailure(Stage.Current.Log);
    }

    private async Task ExpectMoreThan(Phase phase, AdNews otherwise)
    {
        await Task.Delay(s_patience, _clock);
        if (_phase == phase && !_isAnswered) Hear(otherwise);
    }

    /// <summary>Some networks speak of the reward only when she has closed what it is for.</summary>
    private async Task LetGo()
    {
        if (!_isAnswered) await Task.Delay(s_patience, _clock);
        _view.Destroy();
        Answer(false, "Closed early");
    }
}
