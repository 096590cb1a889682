using System.Collections;
using core;
using gameEvent;

namespace userInterface;

/// <summary>
/// Service for the user interface: the stack of panels, the pop-ups and the notifications. The events in <c>requests/</c> open the
/// most common pop-ups, <see cref="GetPopUp"/> returns any of them. Read <see cref="ContentView"/> and <see cref="PopUpView"/> next.
/// Widgets that no screen uses at present are in <c>spare/</c>.
/// </summary>
public sealed class UISystem : IGameSystem
{
    private readonly PanelLoader _panels;
    private readonly PopUpRegistry _popUps;
    private readonly GameNotification _notifications;
    private readonly Type _hudType;

    /// <param name="panels">A factory for each panel of the game.</param>
    /// <param name="popUps">A factory for each pop-up.</param>
    /// <param name="hudType">The HUD: the panel that is open while the player character walks about.</param>
    public UISystem(
        IReadOnlyDictionary<Type, Func<UITheme, ContentView>> panels,
        IReadOnlyDictionary<Type, Func<UITheme, PopUpView>> popUps,
        Type hudType)
    {
        Scene scene = Stage.Current.AddScene("UI");
        _panels = new PanelLoader(Stage.Current.Theme, scene, panels);
        _popUps = new PopUpRegistry(Stage.Current.Theme, scene, popUps);
        _notifications = scene.Add("Notifications").Add(new GameNotification(Stage.Current.Theme)
        {
            CheckFitsAtBottom = FitsAtBottom,
            CheckPanelOpen = static () => HasOpenPanel,
            CheckPopUpOpen = static () => HasOpenPopUp,
        });
        _hudType = hudType;
    }

    /// <summary>The stack of open panels.</summary>
    public static PanelLoader Panels => SystemLocator.UISystem._panels;

    /// <summary>Whether a panel, the HUD included, or a pop-up is open.</summary>
    public static bool HasOpenView => Panels.TopType is not null || HasOpenPopUp;

    /// <summary>Whether a pop-up waits for the player's answer.</summary>
    public static bool HasOpenPopUp => SystemLocator.UISystem._popUps.WaitsForAnswer;

    /// <summary>Whether a panel other than the HUD is open.</summary>
    public static bool HasOpenPanel => Panels.TopType is { } top && top != SystemLocator.UISystem._hudType;

    /// <summary>The parts of the HUD. Floating texts in the village avoid them.</summary>
    public IReadOnlyList<Element> HudElements { get; set; } = [];

    /// <summary>The task banner or advertising banner over the village, or null. Floating texts avoid it.</summary>
    public Element? VillageBanner { get; set; }

    /// <summary>The banner that says what to do in a cutscene. Floating texts avoid it.</summary>
    public Element? CutsceneTaskBanner { get; set; }

    /// <inheritdoc cref="GameNotification.CheckPlayerBusy"/>
    public Func<bool> CheckPlayerBusy { set => _notifications.CheckPlayerBusy = value; }

    /// <summary>The visible notification, if there is one.</summary>
    public IReadOnlyList<Element> VisibleNotifications => _notifications.Children;

    /// <inheritdoc cref="GameNotification.HasDeferredActions"/>
    public bool HasDeferredActions => _notifications.HasDeferredActions;

    public string Alias => "UISystem";

    /// <summary>Early, so that other systems can show messages while they start.</summary>
    public int Priority => -10;

    private bool IsHudVisible
    {
        get
        {
            for (int i = 0; i < HudElements.Count; i++)
            {
                if (HudElements[i].IsUsable) return true;
            }
            return false;
        }
    }

    /// <summary>
    /// Always false. Older saves have an entry with the name of this class, but it belongs to the badges of the phone.
    /// </summary>
    public bool Matches(string key) => false;

    /// <summary>Returns the only instance of this pop-up.</summary>
    public static T GetPopUp<T>() where T : PopUpView => SystemLocator.UISystem._popUps.Get<T>();

    public IEnumerator Initialize()
    {
        EVENT.Register<BusyOverlayRequest>(OnBusyOverlay);
        EVENT.Register<ShowMessageRequest>(OnShowMessage);
        EVENT.Register<AskQuestionRequest>(OnAskQuestion);
        EVENT.Register<InputTextRequest>(OnInputText);
        LanguageChange.Subscribe();
        _popUps.Get<PopUpInfo>(); // reports errors of the other pop-ups
        yield break;
    }

    public void CloseAllPanels() => _panels.PopAll();

    /// <inheritdoc cref="PopUpRegistry.CloseAll"/>
    public void CloseAllPopUps() => _popUps.CloseAll();

    /// <summary>Closes all panels and opens the HUD.</summary>
    public void ReturnToHud()
    {
        _panels.PopAll();
        _panels.Push(_hudType);
    }

    /// <summary>Drops all notifications. They belong to the game that has ended.</summary>
    public void Clear() => _notifications.Clear();

    /// <inheritdoc cref="GameNotification.OnNotification"/>
    public void Notify(string text, Picture? icon, Func<bool>? isStillRelevant = null) =>
        _notifications.OnNotification(text, icon, isStillRelevant);

    /// <inheritdoc cref="GameNotification.RunWhenFree"/>
    public void RunWhenFree(Action action, Func<bool>? condition = null) => _notifications.RunWhenFree(action, condition);

    /// <inheritdoc cref="GameNotification.ShowFeedback"/>
    public void ShowFeedback(string text, Picture? icon) => _notifications.ShowFeedback(text, icon);

    /// <summary>Whether the HUD or a panel is visible. A mini-game uses the lower edge of the screen itself.</summary>
    private bool FitsAtBottom() => HasOpenPanel || IsHudVisible;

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

    private void OnInputText(InputTextRequest request) => _popUps.Get<PopUpInputTextField>().Set(
        request.info, request.onResult, request.onClose, request.rule, request.startValue, canClose: !request.noClose, request.maxLength);
}
