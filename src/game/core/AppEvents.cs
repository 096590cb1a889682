using gameEvent;

namespace core;

/// <summary>Progress of the program start, from 0 to 1, with a tip for the boot screen.</summary>
public readonly record struct BootProgressEvent(string text, float progress) : IEvent
{
    public static void Raise(string text, float progress) => EVENT.Invoke(new BootProgressEvent(text, progress));
}

/// <summary>
/// First phase of the start of play, in a new game or a loaded one: completes restored state on which the listeners of
/// <see cref="GameEvents.GameplayStarted"/> depend.
/// </summary>
public readonly record struct GameplayStartedEvent : IEvent
{
    public static void Raise() => EVENT.Invoke<GameplayStartedEvent>();
}

/// <summary>Raised when <see cref="IApp.Pause"/> has paused the village.</summary>
public readonly record struct AppPausedEvent : IEvent
{
    public static void Raise() => EVENT.Invoke<AppPausedEvent>();
}

/// <summary>Raised when <see cref="IApp.Resume"/> has resumed the village.</summary>
public readonly record struct AppResumedEvent : IEvent
{
    public static void Raise() => EVENT.Invoke<AppResumedEvent>();
}
