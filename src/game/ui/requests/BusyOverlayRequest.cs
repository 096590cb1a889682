using gameEvent;

namespace userInterface;

/// <summary>Shows or hides <see cref="PopUpBuffering"/>. One hide is enough, however often it was shown.</summary>
public readonly record struct BusyOverlayRequest(bool show) : IEvent, INonAutoClearEvent
{
    public static void Raise(bool show) => EVENT.Invoke(new BusyOverlayRequest(show));
}
