using System.Collections;
using core;
using gameEvent;
using tovarine.util;
using userInterface;

namespace save;

/// <summary>Request to save the running game. The caller can wait until that has succeeded or failed.</summary>
public sealed record SaveGameRequest(UserFileType fileType, bool sleep, bool forceOpen) : IEnumeratorEvent, INonAutoClearEvent
{
    /// <summary>Result of saving. A failure until the request has been handled.</summary>
    public RequestResult result { get; set; }

    /// <summary>Lets the player choose a slot, and saves there.</summary>
    /// <param name="allowDelete">Has no effect: saves are replaced, never deleted.</param>
    /// <param name="canUserClose">Whether the panel can be closed without a choice.</param>
    /// <param name="sleep">Whether the player sleeps first. The save then contains the next morning.</param>
    /// <param name="forceOpen">Whether the player must enter a name for the save.</param>
    public static void RequestViaSlotPanel(bool allowDelete, bool canUserClose, bool sleep, bool forceOpen)
    {
        OpenUserFilePanelRequest? panel = null; // for the callback, which closes it
        panel = OpenUserFilePanelRequest.Raise(fileType =>
        {
            panel?.Close?.Invoke();
            RoutineRunner.Run(SaveRoutine(fileType, sleep, forceOpen), "Save request");
        }, allowDelete, canUserClose, onCanceled: () => NotifyNotSaved(sleep));
    }

    /// <summary>Notifies the player that nothing was saved, in case the panel was closed by mistake.</summary>
    public static void NotifyNotSaved(bool sleep) => SystemLocator.UISystem.Notify(
        sleep ? SaveTexts.SavingAndSleepCanceled : SaveTexts.SavingCanceled, Stage.Current.Pictures.Get("icons/save"));

    /// <summary>Saves the game, and shows a message if that fails.</summary>
    public static IEnumerator SaveRoutine(UserFileType fileType, bool sleep, bool forceOpen)
    {
        BusyOverlayRequest.Raise(true);
        var request = new SaveGameRequest(fileType, sleep, forceOpen);
        yield return EVENT.YieldInvoke(request);
        BusyOverlayRequest.Raise(false);
        if (request.result.IsFail) ShowMessageRequest.Raise(request.result.message);
    }
}
