namespace vscript;

/// <summary>A visual script that is ready to run. It begins with its start node. Not used by the game.</summary>
public sealed class VScriptProgram
{
    public VScriptProgram() => Start = new VScriptStartNode { Program = this };

    public int Version { get; set; } = 1;
    public string Name { get; set; } = "";
    public VScriptNode Start { get; }
}
