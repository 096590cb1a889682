namespace item;

public sealed class ToolItem : Item, ISellable
{
    public ToolData toolData => (ToolData)Data;
}
