namespace tovarine.util;

/// <summary>Something to do that authors can bind to a button or a place, such as opening a panel.</summary>
public abstract class InvokerScriptable
{
    public abstract void Invoke();
}
