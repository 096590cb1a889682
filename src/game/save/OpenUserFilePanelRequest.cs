using gameEvent;

namespace save;

/// <summary>Asks her for a place to save into or to load, in <see cref="UserFileView"/>. She may close it without one.</summary>
public sealed record OpenUserFilePanelRequest(Action<UserFileType> onSlot, bool allowDelete, bool canUserClose, Action? onLeft)
    : IEvent, INonAutoClearEvent
{
    /// <summary>Closes the panel. Whoever shows it puts this in.</summary>
    public Action? Close { get; set; }

    public static OpenUserFilePanelRequest Raise(
        Action<UserFileType> onSlot, bool allowDelete, bool canUserClose, Action? onLeft = null)
    {
        var request = new OpenUserFilePanelRequest(onSlot, allowDelete, canUserClose, onLeft);
        EVENT.Invoke(request);
        return request;
    }
}
