using gameEvent;

namespace save;

/// <summary>Asks for a saved game to be played.</summary>
public sealed record LoadGameRequest(UserFileType fileType) : IEvent, INonAutoClearEvent
{
    /// <summary>There was a game, and it is on its way.</summary>
    public bool handled { get; set; }

    /// <summary>Lets her choose a game and loads it.</summary>
    /// <param name="allowDelete">Is handed on to the panel.</param>
    /// <param name="canUserClose">Whether she may leave the panel without a game.</param>
    public static void RequestViaSlotPanel(bool allowDelete, bool canUserClose)
    {
        OpenUserFilePanelRequest? panel = null;
        panel = OpenUserFilePanelRequest.Raise(fileType =>
        {
            var request = new LoadGameRequest(fileType);
            EVENT.Invoke(request);
            if (request.handled) panel?.Close?.Invoke(); // from an empty place she can go on to another one
        }, allowDelete, canUserClose);
    }
}
