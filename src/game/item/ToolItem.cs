namespace item;

/// <summary>A single tool. Its kind is a <see cref="ToolData"/>.</summary>
public sealed class ToolItem : Item, ISellable
{
    public ToolData toolData => (ToolData)Data;
}
