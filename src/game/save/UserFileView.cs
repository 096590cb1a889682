using System.Collections;
using System.Globalization;
using core;
using online;
using tovarine.util;
using userInterface;

namespace save;

/// <summary>
/// Shows her saved games, and where there is room for another. What happens to the place that she taps is up to the caller.
/// </summary>
public sealed class UserFileView : PopUpView
{
    private const float SlotWidth = 800;
    private const float SlotHeight = 136;

    private readonly Kit _kit;
    private readonly Column _local;
    private readonly Column _online;
    private readonly Image _guard;
    private readonly Row _fileContent;
    private readonly CloseButton _closeButton;

    public UserFileView(Kit kit)
    {
        _kit = kit;
        bool hidesEmpty = WebServices.Endpoints.IsLocal; // without a server, three places are enough
        _local = NewColumn(false, UserFileType.Local_0, UserFileType.Local_1, UserFileType.Local_2);
        _guard = _local.Add(new SleepingEni(kit) { Anchor = Anchor.Top, Width = 188, Height = SlotHeight });
        _online = NewColumn(hidesEmpty, UserFileType.Net_0, UserFileType.Net_1, UserFileType.Net_2, UserFileType.Paid_0);
        _fileContent = new Row { Spacing = 32, Children = [_local, _online] };
        _closeButton = new CloseButton(kit, Hide) { Name = "close" };
        Window = new Panel(kit, MenuTexts.SavedGames, "save") { Anchor = Anchor.Middle, Children = [_fileContent, _closeButton] };
        Children = [kit.Shade(), Window];
    }

    private IEnumerable<UserFileSlot> Slots => _local.Children.Concat(_online.Children).OfType<UserFileSlot>();

    /// <summary>The place that she has last saved into; while she plays, in this life. If there is none, the first that is free.</summary>
    private static UserFileType MostLikely
    {
        get
        {
            UserFile? last = UserFileService.Slots.Values
                .Where(static file => !file.isEmpty && (GLOBAL.InMainMenu || file.IsOfThisLife))
                .MaxBy(static file =>
                    DateTime.TryParse(file.timeLastSave, CultureInfo.InvariantCulture, out DateTime time) ? time : default);
            return last?.SlotType ?? FirstFree;
        }
    }

    private static UserFileType FirstFree => Enum.GetValues<UserFileType>()
        .FirstOrDefault(static place => place != UserFileType.None && UserFileService.GetFile(place).isEmpty);

    public static void Answer(OpenUserFilePanelRequest request)
    {
        UserFileView view = UISystem.GetPopUp<UserFileView>();
        request.Close = () => view.Leave(answer: null);
        view.Set(request.onSlot, request.allowDelete, request.canUserClose, request.onLeft);
    }

    /// <param name="onClick">Gets the place that she taps, and closes the panel if he has a use for it.</param>
    /// <param name="allowDelete">Changes nothing: a save is replaced, never thrown away.</param>
    /// <param name="canUserClose">Whether she can leave it without a choice.</param>
    /// <param name="close">Runs when she has done so.</param>
    public void Set(Action<UserFileType>? onClick, bool allowDelete, bool canUserClose, Action? close = null) => Serve(() =>
    {
        _closeButton.IsVisible = canUserClose;
        UpdateSlots(onClick);
        _fileContent.Opacity = 0; // what is known may be old, but takes about as much room
        Run(Refresh(onClick));
    }, close);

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
        Stage.Input.Focused = Slots.FirstOrDefault(slot => slot.Name == $"{MostLikely}"); // Enter is enough
    }

    private void UpdateSlots(Action<UserFileType>? onClick)
    {
        foreach (UserFileSlot slot in Slots) slot.UpdateView(onClick);
        // Her sister may have filled all three: nobody has to replace another's life to keep her own.
        if (!GLOBAL.InMainMenu) Slots.FirstOrDefault(static slot => slot.Name == $"{FirstFree}")?.IsVisible = true;
        _online.IsVisible = _online.Children.Any(static slot => slot.IsVisible);
        _guard.IsVisible = _online.Children.All(static slot => slot.IsVisible); // Eni sleeps where one side is shorter
    }

    private Column NewColumn(bool hidesEmpty, params ReadOnlySpan<UserFileType> types)
    {
        var column = new Column { Spacing = 16 };
        foreach (UserFileType type in types)
        {
            column.Add(new UserFileSlot(_kit, type, hidesEmpty) { Name = $"{type}", Width = SlotWidth, Height = SlotHeight });
        }
        return column;
    }
}
