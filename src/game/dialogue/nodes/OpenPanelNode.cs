using tovarine.util;
using userInterface;

namespace dialog;

/// <summary>A panel opens, and the talk does not wait for it.</summary>
public sealed class OpenPanelNode : DialogNode
{
    public required TypeOf<ContentView> Panel { get; init; }

    protected override void Execute()
    {
        if (Panel.ToType() is { } panel) UISystem.Panels.Push(panel);
        Next();
    }
}
