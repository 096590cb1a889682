using tovarine.util;

namespace userInterface;

/// <summary>Opens a panel when it is invoked.</summary>
public sealed class OpenPanelInvoker(Type panelType) : InvokerScriptable
{
    public override void Invoke() => UISystem.Panels.Push(panelType);
}
