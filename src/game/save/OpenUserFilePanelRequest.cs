using gameEvent;

namespace save;

/// <summary>Request to choose a save slot in <see cref="UserFileView"/>.</summary>
/// <param name="onSlot">Called with each slot that the player taps. The caller closes the panel by <see cref="Close"/>.</param>
/// <param name="allowDelete">Has no effect: saves are replaced, never deleted.</param>
/// <param name="canUserClose">Whether the panel can be closed without a choice.</param>
/// <param name="onCanceled">Called when the player has closed the panel without a choice.</param>
public sealed record OpenUserFilePanelRequest(Action<UserFileType> onSlot, bool allowDelete, bool canUserClose, Action? onCanceled)
    : IEvent, INonAutoClearEvent
{
    /// <summary>Closes the panel. Set by the panel.</summary>
    public Action? Close { get; set; }

    /// <summary>Opens the panel. The parameters are those of the request.</summary>
    public static OpenUserFilePanelRequest Raise(
        Action<UserFileType> onSlot, bool allowDelete, bool canUserClose, Action? onCanceled = null)
    {
        var request = new OpenUserFilePanelRequest(onSlot, allowDelete, canUserClose, onCanceled);
        EVENT.Invoke(request);
        return request;
    }
}
