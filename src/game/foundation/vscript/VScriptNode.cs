using System.Numerics;

namespace vscript;

/// <summary>Base class for the steps of a visual script. Not used by the game.</summary>
public abstract class VScriptNode
{
    public int Id { get; set; }
    public required VScriptProgram Program { get; set; }
    public Vector2 Position { get; set; }

    public virtual void Execute() { }
}

/// <summary>Point at which a step can be connected to another. Not used by the game.</summary>
public sealed class VScriptPort;

/// <summary>The first step of a visual script. Not used by the game.</summary>
[VScriptNode("Start")]
public sealed class VScriptStartNode : VScriptNode
{
    public VScriptPort Out { get; } = new();
}

/// <summary>A step between two others. Not used by the game.</summary>
[VScriptNode("Step", "Flow")]
public class VScriptStepNode : VScriptNode
{
    public VScriptPort In { get; } = new();
    public VScriptPort Out { get; } = new();
}

/// <summary>A comment in a visual script. It isn't connected to other steps. Not used by the game.</summary>
[VScriptMenu("Note")]
public class VScriptNoteNode : VScriptNode;

/// <summary>Name of a step for authors, and the group in which it is listed. Not used by the game.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class VScriptNodeAttribute(string name, string group = "") : Attribute
{
    public string Name => name;
    public string Group => group;
}

/// <summary>Name of a step for authors, if it is listed outside of all groups. Not used by the game.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class VScriptMenuAttribute(string name = "") : Attribute
{
    public string Name => name;
}
