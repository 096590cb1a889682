using gameEvent;

namespace core;

public readonly record struct AppPausedEvent : IEvent
{
    public static void Raise() => EVENT.Invoke<AppPausedEvent>();
}
