namespace vscript;

/// <summary>A value that one node of a visual script passes to the next. Not used by the game.</summary>
public readonly record struct ValueBox<T>(T Value)
{
    public static implicit operator ValueBox<T>(T value) => new(value);
}

/// <summary>Converts a <see cref="ValueBox{T}"/> to its value. Not used by the game.</summary>
public readonly record struct ValueBoxHolder<T>(ValueBox<T> Box)
{
    public static implicit operator T(ValueBoxHolder<T> holder) => holder.Box.Value;
}
