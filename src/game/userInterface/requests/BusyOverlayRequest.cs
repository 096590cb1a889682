using gameEvent;

namespace userInterface;

/// <summary>
/// Event that shows or hides <see cref="PopUpBuffering"/>. Calls aren't counted: one hide ends any number of shows.
/// </summary>
public readonly record struct BusyOverlayRequest(bool show) : IEvent, INonAutoClearEvent
{
    public static void Raise(bool show) => EVENT.Invoke(new BusyOverlayRequest(show));
}
