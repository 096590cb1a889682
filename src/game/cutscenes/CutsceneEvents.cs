using gameEvent;

namespace cutscene;

/// <summary>A scene begins.</summary>
public readonly record struct CutscenePlayEvent(CutsceneGraph graph) : IEvent
{
    public static void Raise(CutsceneGraph graph) => EVENT.Invoke(new CutscenePlayEvent(graph));
}

/// <summary>She has seen a scene to its end.</summary>
public readonly record struct CutsceneCompleteEvent(CutsceneGraph graph) : IEvent
{
    public static void Raise(CutsceneGraph graph) => EVENT.Invoke(new CutsceneCompleteEvent(graph));
}
