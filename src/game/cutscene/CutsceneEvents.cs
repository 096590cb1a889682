using gameEvent;

namespace cutscene;

/// <summary>Raised when a cutscene begins, also for one that plays within another.</summary>
public readonly record struct CutscenePlayEvent(CutsceneGraph graph) : IEvent
{
    public static void Raise(CutsceneGraph graph) => EVENT.Invoke(new CutscenePlayEvent(graph));
}

/// <summary>Raised when the player has seen a cutscene to its end, also for one that plays within another.</summary>
public readonly record struct CutsceneCompleteEvent(CutsceneGraph graph) : IEvent
{
    public static void Raise(CutsceneGraph graph) => EVENT.Invoke(new CutsceneCompleteEvent(graph));
}
