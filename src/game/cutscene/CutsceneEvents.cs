using gameEvent;

namespace cutscene;

/// <summary>Raised when a cutscene begins.</summary>
public readonly record struct CutscenePlayEvent(CutsceneGraph graph) : IEvent
{
    public static void Raise(CutsceneGraph graph) => EVENT.Invoke(new CutscenePlayEvent(graph));
}

/// <summary>Raised when the player has seen a cutscene to its end.</summary>
public readonly record struct CutsceneCompleteEvent(CutsceneGraph graph) : IEvent
{
    public static void Raise(CutsceneGraph graph) => EVENT.Invoke(new CutsceneCompleteEvent(graph));
}
