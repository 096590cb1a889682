using userInterface;

namespace dialog;

/// <summary>A panel opens. As with a shop, the talk goes on first.</summary>
public sealed class OpenPanelNode : DialogNode
{
    public required Type Panel { get; init; }

    protected override void Execute()
    {
        Next();
        UISystem.Panels.Push(Panel);
    }
}
