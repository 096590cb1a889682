using gameEvent;

namespace core;

/// <summary>How far the start of the game has come, from 0 to 1.</summary>
public readonly record struct BootProgressEvent(string text, float progress) : IEvent
{
    public static void Raise(string text, float progress) => EVENT.Invoke(new BootProgressEvent(text, progress));
}
