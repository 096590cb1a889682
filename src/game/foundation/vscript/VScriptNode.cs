using System.Numerics;

namespace vscript;

/// <summary>One step of a visual script. By itself it does nothing.</summary>
public abstract class VScriptNode
{
    public int Id { get; set; }
    public required VScriptProgram Program { get; set; }
    public Vector2 Position { get; set; }

    public virtual void Execute() { }
}

public sealed class VScriptStartNode : VScriptNode;
