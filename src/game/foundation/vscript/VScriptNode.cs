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

/// <summary>Where one step can be joined to another.</summary>
public sealed class VScriptPort;

/// <summary>The first step of all.</summary>
[VScriptNode("Start")]
public sealed class VScriptStartNode : VScriptNode
{
    public VScriptPort Out { get; } = new();
}

/// <summary>A step between two others.</summary>
[VScriptNode("Step", "Flow")]
public class VScriptStepNode : VScriptNode
{
    public VScriptPort In { get; } = new();
    public VScriptPort Out { get; } = new();
}

/// <summary>Stands beside the others: a remark.</summary>
[VScriptMenu("Note")]
public class VScriptNoteNode : VScriptNode;

/// <summary>What authors call a kind of step, and with which others it is listed.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class VScriptNodeAttribute(string name, string group = "") : Attribute
{
    public string Name => name;
    public string Group => group;
}

/// <summary>Where authors find a kind of step that belongs to no group.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class VScriptMenuAttribute(string name = "") : Attribute
{
    public string Name => name;
}
