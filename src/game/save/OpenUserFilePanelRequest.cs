using gameEvent;

namespace save;

/// <summary>
/// Request to choose a save slot in <see cref="UserFileView"/>. The last callback is called if the player closes the panel
/// without a choice.
/// </summary>
public sealed record OpenUserFilePanelRequest(Action<UserFileType> onSlot, bool allowDelete, bool canUserClose, Action? onCanceled)
    : IEvent, INonAutoClearEvent
{
    /// <summary>Closes the panel. Set by the panel.</summary>
    public Action? Close { get; set; }

    public static OpenUserFilePanelRequest Raise(
        Action<UserFileType> onSlot, bool allowDelete, bool canUserClose, Action? onCanceled = null)
    {
        var request = new OpenUserFilePanelRequest(onSlot, allowDelete, canUserClose, onCanceled);
        EVENT.Invoke(request);
        return request;
    }
}
