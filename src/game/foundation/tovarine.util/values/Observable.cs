namespace tovarine.util;

/// <summary>
/// A value that raises an event whenever it is set, even if it stays the same. For one value per member of an enum, see
/// <see cref="EnumValueMap{TEnum, T}"/>.
/// </summary>
public sealed class Observable<T>(T initial)
{
    private T _value = initial;

    public event Action<T>? Changed;

    public T GetValue() => _value;

    public void SetValue(T value)
    {
        _value = value;
        Changed.RaiseSafely(value, Stage.Current.Log);
    }

    public static implicit operator T(Observable<T> observable) => observable._value;
}
