using System.Collections;
using System.Globalization;
using core;
using online;
using tovarine.util;
using userInterface;

namespace save;

/// <summary>Panel with all save slots. The caller decides what a tap on a slot does.</summary>
public sealed class UserFileView : PopUpView
{
    private const float SlotWidth = 800;
    private const float SlotHeight = 136;

    private readonly UITheme _theme;
    private readonly Column _firstColumn;
    private readonly Column _secondColumn;
    private readonly Image _sleepingEni;
    private readonly Row _fileContent;
    private readonly CloseButton _closeButton;

    public UserFileView(UITheme theme)
    {
        _theme = theme;
        _firstColumn = NewColumn(hidesEmpty: false, UserFileType.Local_0, UserFileType.Local_1, UserFileType.Local_2);
        // On a server, all slots are offered. On this computer, three are enough, and the others appear when they hold a save.
        _secondColumn = NewColumn(
            hidesEmpty: WebServices.Endpoints.IsLocal,
            UserFileType.Net_0, UserFileType.Net_1, UserFileType.Net_2, UserFileType.Paid_0);
        _sleepingEni = _firstColumn.Add(new SleepingEni(theme) { Anchor = Anchor.Top, Width = 188, Height = SlotHeight });
        _fileContent = new Row { Spacing = 32, Children = [_firstColumn, _secondColumn] };
        _closeButton = new CloseButton(theme, Hide) { Name = "close" };
        Window = new PaperWindow(theme, MenuTexts.SavedGames, "save") { Anchor = Anchor.Center, Children = [_fileContent, _closeButton] };
        Children = [theme.CreateBackdrop(), Window];
    }

    private IEnumerable<UserFileSlot> Slots => _firstColumn.Children.Concat(_secondColumn.Children).OfType<UserFileSlot>();

    /// <summary>
    /// The slot that was saved last; during play, only in this playthrough. If there is none, the first free slot.
    /// </summary>
    private static UserFileType PreselectedSlot
    {
        get
        {
            UserFile? last = UserFileService.Slots.Values
                .Where(static file => !file.isEmpty && (GLOBAL.InMainMenu || file.IsOfCurrentLife))
                .MaxBy(static file =>
                    DateTime.TryParse(file.timeLastSave, CultureInfo.InvariantCulture, out DateTime time) ? time : default);
            return last?.SlotType ?? FirstFreeSlot;
        }
    }

    private static UserFileType FirstFreeSlot => Enum.GetValues<UserFileType>()
        .FirstOrDefault(static slot => slot != UserFileType.None && UserFileService.GetFile(slot).isEmpty);

    public static void ShowFor(OpenUserFilePanelRequest request)
    {
        UserFileView view = UISystem.GetPopUp<UserFileView>();
        request.Close = () => view.CloseAndInvoke(callback: null);
        view.Set(request.onSlot, request.allowDelete, request.canUserClose, request.onCanceled);
    }

    /// <summary>Opens the panel with the current saves, or waits for its turn while another caller uses it.</summary>
    /// <param name="onClick">Called with the tapped slot. Closes the panel if the slot can be used.</param>
    /// <param name="allowDelete">Has no effect: saves are replaced, never deleted.</param>
    /// <param name="canUserClose">Whether the panel can be closed without a choice.</param>
    /// <param name="onCanceled">Called when the player has closed the panel without a choice.</param>
    public void Set(Action<UserFileType>? onClick, bool allowDelete, bool canUserClose, Action? onCanceled = null) => OpenOrEnqueue(() =>
    {
        _closeButton.IsVisible = canUserClose;
        UpdateSlots(onClick);
        _fileContent.Opacity = 0; // invisible until the saves are fetched; the cached ones only reserve the space
        Run(Refresh(onClick));
    }, onCanceled);

    private IEnumerator Refresh(Action<UserFileType>? onClick)
    {
        WaitTask<RequestResult> fetching = UserFileService.LoadAll(GLOBAL.UserId);
        BusyOverlayRequest.Raise(true);
        try
        {
            yield return fetching;
        }
        finally
        {
            BusyOverlayRequest.Raise(false);
        }

        if (fetching.Result.IsFail)
        {
            yield return ShowMessageRequest.Wait(fetching.Result.message);
            Hide();
            yield break;
        }
        UpdateSlots(onClick);
        _fileContent.Opacity = 1;
        Stage.Input.Focused = Slots.FirstOrDefault(static slot => slot.SlotType == PreselectedSlot); // so that Enter selects it
    }

    private void UpdateSlots(Action<UserFileType>? onClick)
    {
        foreach (UserFileSlot slot in Slots) slot.UpdateView(onClick);
        // While saving, a free slot is offered if there is one, so that players who share a computer don't have to overwrite each
        // other's games.
        if (!GLOBAL.InMainMenu) Slots.FirstOrDefault(static slot => slot.SlotType == FirstFreeSlot)?.IsVisible = true;
        _secondColumn.IsVisible = _secondColumn.Children.Any(static slot => slot.IsVisible);
        // The picture fills the gap below the first column when the second one shows all its four slots.
        _sleepingEni.IsVisible = _secondColumn.Children.All(static slot => slot.IsVisible);
    }

    private Column NewColumn(bool hidesEmpty, params ReadOnlySpan<UserFileType> types)
    {
        var column = new Column { Spacing = 16 };
        foreach (UserFileType type in types)
        {
            column.Add(new UserFileSlot(_theme, type, hidesEmpty) { Name = $"{type}", Width = SlotWidth, Height = SlotHeight });
        }
        return column;
    }
}
