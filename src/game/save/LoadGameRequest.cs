using gameEvent;

namespace save;

/// <summary>Request to load a saved game.</summary>
public sealed record LoadGameRequest(UserFileType fileType) : IEvent, INonAutoClearEvent
{
    /// <summary>Whether the slot contains a saved game, which is being loaded now. Set while the request is raised.</summary>
    public bool handled { get; set; }

    /// <summary>Lets the player choose a saved game, and loads it.</summary>
    /// <param name="allowDelete">Has no effect: saves are replaced, never deleted.</param>
    /// <param name="canUserClose">Whether the panel can be closed without a choice.</param>
    public static void RequestViaSlotPanel(bool allowDelete, bool canUserClose)
    {
        OpenUserFilePanelRequest? panel = null; // for the callback, which closes it
        panel = OpenUserFilePanelRequest.Raise(fileType =>
        {
            var request = new LoadGameRequest(fileType);
            EVENT.Invoke(request);
            if (request.handled) panel?.Close?.Invoke(); // after a tap on an empty slot, the panel stays open
        }, allowDelete, canUserClose);
    }
}
