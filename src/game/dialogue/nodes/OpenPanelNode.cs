using tovarine.util;
using userInterface;

namespace dialog;

/// <summary>A panel opens. As with a shop, the talk goes on first.</summary>
public sealed class OpenPanelNode : DialogNode
{
    public required TypeOf<ContentView> Panel { get; init; }

    protected override void Execute()
    {
        Next();
        if (Panel.ToType() is { } panel) UISystem.Panels.Push(panel);
    }
}
