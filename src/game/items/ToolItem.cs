namespace item;

/// <summary>A tool in her bag.</summary>
public sealed class ToolItem : Item, ISellable
{
    public new ToolData Data => (ToolData)base.Data;
}
