namespace vscript;

/// <summary>
/// A visual script as authors store it. A <see cref="VScriptRunner"/> plays it in a scene. Nobody has made one yet: it is for
/// authors who would rather draw than write what happens.
/// </summary>
public sealed record VScriptGraph(string name, string textAsset)
{
    public VScriptProgram Load()
    {
        VScriptProgram program = VScriptSerializer.Read(textAsset);
        program.Name = name;
        return program;
    }
}

/// <summary>Plays a visual script as soon as it stands in a scene.</summary>
public sealed class VScriptRunner(VScriptGraph graph) : Component
{
    protected override void OnCreate() => graph.Load().Start.Execute();
}
