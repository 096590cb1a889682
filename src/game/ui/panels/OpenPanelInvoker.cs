/*
 * Pushes the panel class given at construction onto UISystem.Panels at each call.
 */
using tovarine.util;

namespace userInterface;

/// <summary>Opens a panel.</summary>
public sealed class OpenPanelInvoker(Type panelType) : InvokerScriptable
{
    public override void Invoke() => UISystem.Panels.Push(panelType);
}
