namespace vscript;

/// <summary>Plays a visual script as soon as it stands in a scene.</summary>
public sealed class VScriptRunner(VScriptGraph graph) : Component
{
    protected override void OnCreate() => graph.Load().Start.Execute();
}
