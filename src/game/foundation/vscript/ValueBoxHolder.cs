namespace vscript;

/// <summary>Stands for the value in its box.</summary>
public readonly record struct ValueBoxHolder<T>(ValueBox<T> Box)
{
    public static implicit operator T(ValueBoxHolder<T> holder) => holder.Box.Value;
}
