namespace vscript;

/// <summary>A value that a visual script hands from one node to the next.</summary>
public readonly record struct ValueBox<T>(T Value)
{
    public static implicit operator ValueBox<T>(T value) => new(value);
}
