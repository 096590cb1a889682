namespace item;

/// <summary>A tool in her bag.</summary>
public sealed class ToolItem : Item, ISellable
{
    public ToolData toolData => (ToolData)Data;
}
