namespace tovarine.util;

/// <summary>An action that authors can assign to a button or a place, such as opening a panel.</summary>
public abstract class InvokerScriptable
{
    public abstract void Invoke();
}
