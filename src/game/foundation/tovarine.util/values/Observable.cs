namespace tovarine.util;

/// <summary>
/// A value that tells when it is written, also when it stays the same.
/// An <see cref="EnumValueMap{TEnum, T}"/> holds one for each member of an enumeration.
/// </summary>
public sealed class Observable<T>(T initial)
{
    private T _value = initial;

    public event Action<T>? Changed;

    public T GetValue() => _value;

    public void SetValue(T value)
    {
        _value = value;
        Changed.Tell(value, Stage.Current.Log);
    }

    public static implicit operator T(Observable<T> observable) => observable._value;
}
