using System.Collections;
using core;
using gameEvent;
using tovarine.util;
using userInterface;

namespace save;

/// <summary>Asks for the running game to be saved. Whoever raises it waits until that is done, or has failed.</summary>
public sealed record SaveGameRequest(UserFileType fileType, bool sleep, bool forceOpen) : IEnumeratorEvent, INonAutoClearEvent
{
    /// <summary>How it went. Until somebody has answered, it counts as failed.</summary>
    public RequestResult result { get; set; }

    /// <summary>Lets her choose a place and saves there.</summary>
    /// <param name="allowDelete">Is handed on to the panel.</param>
    /// <param name="canUserClose">Whether she may leave the panel without a place.</param>
    /// <param name="sleep">Lets the night pass first: the save holds the next morning.</param>
    /// <param name="forceOpen">Whether she must give the save a name.</param>
    public static void RequestViaSlotPanel(bool allowDelete, bool canUserClose, bool sleep, bool forceOpen)
    {
        OpenUserFilePanelRequest? panel = null;
        panel = OpenUserFilePanelRequest.Raise(fileType =>
        {
            panel?.Close?.Invoke();
            RoutineRunner.Run(SaveRoutine(fileType, sleep, forceOpen), "Save request");
        }, allowDelete, canUserClose, onLeft: () => TellNotSaved(sleep));
    }

    /// <summary>She has left it halfway, perhaps by a slip of her hand.</summary>
    public static void TellNotSaved(bool sleep) => SystemLocator.UISystem.Mention(
        sleep ? SaveTexts.NeitherSavedNorAsleep : SaveTexts.LeftUnsaved, Stage.Current.Pictures.Get("icons/save"));

    /// <summary>Saves, and tells her when that has failed.</summary>
    public static IEnumerator SaveRoutine(UserFileType fileType, bool sleep, bool forceOpen)
    {
        BusyOverlayRequest.Raise(true);
        var request = new SaveGameRequest(fileType, sleep, forceOpen);
        yield return EVENT.YieldInvoke(request);
        BusyOverlayRequest.Raise(false);
        if (request.result.IsFail) ShowMessageRequest.Raise(request.result.message);
    }
}
