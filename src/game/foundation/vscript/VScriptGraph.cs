namespace vscript;

/// <summary>A visual script as it is stored. <see cref="VScriptRunner"/> runs it in a scene. Not used by the game.</summary>
public sealed record VScriptGraph(string name, string textAsset)
{
    public VScriptProgram Load()
    {
        VScriptProgram program = VScriptSerializer.Read(textAsset);
        program.Name = name;
        return program;
    }
}

/// <summary>Runs a visual script as soon as it is added to a scene. Not used by the game.</summary>
public sealed class VScriptRunner(VScriptGraph graph) : Component
{
    protected override void OnCreate() => graph.Load().Start.Execute();
}
