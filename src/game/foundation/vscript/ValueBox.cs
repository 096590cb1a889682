namespace vscript;

/// <summary>A value that a visual script hands from one node to the next.</summary>
public readonly record struct ValueBox<T>(T Value)
{
    public static implicit operator ValueBox<T>(T value) => new(value);
}

/// <summary>Stands for the value in its box.</summary>
public readonly record struct ValueBoxHolder<T>(ValueBox<T> Box)
{
    public static implicit operator T(ValueBoxHolder<T> holder) => holder.Box.Value;
}
