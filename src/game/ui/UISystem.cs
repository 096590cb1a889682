using System.Collections;
using core;
using gameEvent;

namespace userInterface;

/// <summary>
/// The user interface: the stack of panels, and the pop-ups. Whoever wants to tell or ask her something raises one of the
/// <c>requests/</c>. Read <see cref="ContentView"/> and <see cref="PopUpView"/> next. Widgets that no screen needs just now lie
/// in <c>spare/</c> for the next one that does.
/// </summary>
public sealed class UISystem : IGameSystem
{
    private readonly PanelLoader _panels;
    private readonly PopUpRegistry _popUps;
    private readonly GameNotification _news;
    private readonly Type _home;

    /// <param name="panels">How each panel of the game is made.</param>
    /// <param name="popUps">The same for the pop-ups.</param>
    /// <param name="home">The panel that she sees while she walks about.</param>
    public UISystem(
        IReadOnlyDictionary<Type, Func<Kit, ContentView>> panels, IReadOnlyDictionary<Type, Func<Kit, PopUpView>> popUps, Type home)
    {
        Scene scene = Stage.Current.AddScene("UI");
        _panels = new PanelLoader(Stage.Current.Kit, scene, panels);
        _popUps = new PopUpRegistry(Stage.Current.Kit, scene, popUps);
        _news = scene.Add("News").Add(new GameNotification(Stage.Current.Kit)
        {
            HasRoomBelow = HasRoomBelow,
            IsOverPanel = static () => HasOpenPanel,
            IsCovered = static () => HasOpenPopUp,
        });
        _home = home;
    }

    /// <summary>The stack of open panels.</summary>
    public static PanelLoader Panels => SystemLocator.UISystem._panels;

    /// <summary>A panel or a pop-up lies over the scene.</summary>
    public static bool HasOpenWindow => Panels.TopType is not null || HasOpenPopUp;

    /// <summary>A pop-up waits for her answer.</summary>
    public static bool HasOpenPopUp => SystemLocator.UISystem._popUps.HasOpenWindow;

    /// <summary>She looks at something that is not the village, and it stands still.</summary>
    public static bool HasOpenPanel => Panels.TopType is { } top && top != SystemLocator.UISystem._home;

    /// <summary>What lies over the village while she walks about in it. Words that float there keep beside it.</summary>
    public IReadOnlyList<Element> Signs { get; set; } = [];

    /// <summary>What tells her what she can do, or a poster, if there is any. They keep beside that, too.</summary>
    public Element? Hint { get; set; }

    /// <summary>The same in the middle of a scene.</summary>
    public Element? Task { get; set; }

    /// <inheritdoc cref="GameNotification.IsAbsorbed"/>
    public Func<bool> IsAbsorbed { set => _news.IsAbsorbed = value; }

    /// <summary>What passes by at this moment.</summary>
    public IReadOnlyList<Element> News => _news.Children;

    /// <inheritdoc cref="GameNotification.HoldsBack"/>
    public bool HoldsBack => _news.HoldsBack;

    public string Alias => "UISystem";
    public int Priority => -10;

    /// <summary>What older saves keep under the name of this class are the badges of her phone, which have a system of their own.</summary>
    public bool Matches(string key) => false;

    /// <summary>The one pop-up of this kind.</summary>
    public static T GetPopUp<T>() where T : PopUpView => SystemLocator.UISystem._popUps.Get<T>();

    public IEnumerator Initialize()
    {
        EVENT.Register<BusyOverlayRequest>(OnBusyOverlay);
        EVENT.Register<ShowMessageRequest>(OnShowMessage);
        EVENT.Register<AskQuestionRequest>(OnAskQuestion);
        EVENT.Register<InputTextRequest>(OnInputText);
        LanguageChange.Follow();
        _popUps.Get<PopUpInfo>(); // the one that tells of all other troubles must be there
        yield break;
    }

    public void CloseAllPanels() => _panels.PopAll();

    /// <inheritdoc cref="PopUpRegistry.CloseAll"/>
    public void CloseAllPopUps() => _popUps.CloseAll();

    /// <summary>Closes whatever is open: she walks about in the village again.</summary>
    public void ReturnToHud()
    {
        _panels.PopAll();
        _panels.Push(_home);
    }

    /// <summary>What she has not heard yet is not for her next life.</summary>
    public void Clear() => _news.Forget();

    /// <summary>Tells her something in passing: it comes, and leaves by itself. During a scene it waits for the end.</summary>
    /// <inheritdoc cref="GameNotification.OnNotification"/>
    public void Mention(string text, Picture? icon, Func<bool>? isStillNews = null) => _news.OnNotification(text, icon, isStillNews);

    /// <summary>The same for all else that could break in on a scene: a phone that rings, a fanfare.</summary>
    /// <inheritdoc cref="GameNotification.WhenFree"/>
    public void WhenFree(Action news, Func<bool>? isTime = null) => _news.WhenFree(news, isTime);

    /// <summary>Answers what her hand has just done. However often that is, she has only the last answer to read.</summary>
    public void Answer(string text, Picture? icon) => _news.Answer(text, icon);

    private bool IsAnySignSeen
    {
        get
        {
            for (int i = 0; i < Signs.Count; i++)
            {
                if (Signs[i].IsUsable) return true;
            }
            return false;
        }
    }

    /// <summary>She walks about or has a panel open. A mini-game needs the lower edge.</summary>
    private bool HasRoomBelow() => HasOpenPanel || IsAnySignSeen;

    private void OnBusyOverlay(BusyOverlayRequest request)
    {
        if (request.show) _popUps.Get<PopUpBuffering>().Show();
        else _popUps.Get<PopUpBuffering>().Hide();
    }

    private void OnShowMessage(ShowMessageRequest request) => _popUps.Get<PopUpInfo>().Set(request.info, request.onClose);

    private void OnAskQuestion(AskQuestionRequest request)
    {
        void No() => request.answer?.Invoke(false);
        void Yes() => request.answer?.Invoke(true);
        _popUps.Get<PopUpQuestion>().Set(request.question, Yes, No, close: No, isRisky: request.isRisky);
    }

    private void OnInputText(InputTextRequest request) => _popUps.Get<PopUpInputTextField>()
        .Set(request.info, request.onResult, request.onClose, request.rule, request.startValue, request.noClose, request.mostLetters);
}
