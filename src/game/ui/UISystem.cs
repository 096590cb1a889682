using System.Collections;
using core;
using gameEvent;
using save;

namespace userInterface;

/// <summary>
/// The user interface: the stack of panels, the pop-ups, and the badges of the menus. Whoever wants to tell or ask her
/// something raises one of the <c>requests/</c>. Which screens there are stands in <see cref="ViewTemplates"/>; read
/// <see cref="ContentView"/> and <see cref="PopUpView"/> next.
/// </summary>
public sealed class UISystem : IGameSystem
{
    private readonly Kit _kit = new(Stage.Current);
    private readonly Scene _scene = Stage.Current.AddScene("UI");
    private readonly PanelLoader _panels;
    private readonly PopUpRegistry _popUps;

    public UISystem()
    {
        _panels = new PanelLoader(_kit, _scene, ViewTemplates.Panels);
        _popUps = new PopUpRegistry(_kit, _scene, ViewTemplates.PopUps);
    }

    /// <summary>The stack of open panels.</summary>
    public static PanelLoader Panels => SystemLocator.UISystem._panels;

    /// <summary>A panel or a pop-up lies over the scene.</summary>
    public static bool HasOpenWindow => Panels.TopType is not null || SystemLocator.UISystem._popUps.HasOpenWindow;

    public string Alias => "userInterface.UI";
    public int Priority => -10;
    public MenuNotificationState NotificationState { get; } = new();

    /// <summary>The one pop-up of this kind.</summary>
    public static T GetPopUp<T>() where T : PopUpView => SystemLocator.UISystem._popUps.Get<T>();

    public IEnumerator Initialize()
    {
        EVENT.Register<BusyOverlayRequest>(OnBusyOverlay);
        EVENT.Register<ShowMessageRequest>(OnShowMessage);
        EVENT.Register<AskQuestionRequest>(OnAskQuestion);
        EVENT.Register<InputTextRequest>(OnInputText);
        EVENT.Register<OpenUserFilePanelRequest>(OnOpenUserFilePanel);
        _popUps.Get<PopUpInfo>(); // the one that tells of all other troubles must be there
        SystemLocator.Initialized += () => DialogPanel.Add(_scene, _kit, SystemLocator.DialogSystem.Presenter);
        yield break;
    }

    public void NewGame() => NotificationState.ResetActors();

    public void CloseAllPanels() => _panels.PopAll();

    /// <summary>Closes whatever is open: she walks about in the village again.</summary>
    public void ReturnToHud()
    {
        _panels.PopAll();
        _panels.Push<HUD>();
    }

    /// <summary>Lets her choose between some actions, or close the menu without a choice.</summary>
    public void ShowButtonMenu(params (string Label, Action? Action)[] entries) => _popUps.Get<PopUpMenuButton>().Set("", close: null, entries);

    private void OnBusyOverlay(BusyOverlayRequest request)
    {
        if (request.show) _popUps.Get<PopUpBuffering>().Show();
        else _popUps.Get<PopUpBuffering>().Hide();
    }

    private void OnShowMessage(ShowMessageRequest request) => _popUps.Get<PopUpInfo>().Set(request.info, request.onClose);

    private void OnAskQuestion(AskQuestionRequest request)
    {
        void No() => request.answer?.Invoke(false);
        _popUps.Get<PopUpQuestion>().Set(request.question, yes: () => request.answer?.Invoke(true), no: No, close: No);
    }

    private void OnInputText(InputTextRequest request) => _popUps.Get<PopUpInputTextField>()
        .Set(request.info, request.onResult, request.onClose, request.rule, request.startValue, request.noClose);

    private void OnOpenUserFilePanel(OpenUserFilePanelRequest request)
    {
        UserFileView view = _popUps.Get<UserFileView>();
        request.Close = view.Hide;
        view.Set(request.onSlot, request.allowDelete, request.canUserClose);
    }
}
