using gameEvent;

namespace core;

public readonly record struct AppResumedEvent : IEvent
{
    public static void Raise() => EVENT.Invoke<AppResumedEvent>();
}
