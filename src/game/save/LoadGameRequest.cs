using gameEvent;

namespace save;

/// <summary>Asks for a saved game to be played.</summary>
public sealed record LoadGameRequest(UserFileType fileType) : IEvent, INonAutoClearEvent
{
    /// <summary>There was a game, and it is on its way.</summary>
    public bool handled { get; set; }

    /// <summary>Lets her choose a game and loads it.</summary>
    public static void RequestViaSlotPanel(bool allowDelete, bool canUserClose)
    {
    }
}
