using gameEvent;

namespace core;

/// <summary>Play begins, in a new game or a loaded one.</summary>
public readonly record struct GameplayStartedEvent : IEvent
{
    public static void Raise() => EVENT.Invoke<GameplayStartedEvent>();
}
