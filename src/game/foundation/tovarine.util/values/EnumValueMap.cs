namespace tovarine.util;

/// <inheritdoc cref="IEnumValueMap{TEnum, TValue}"/>
public class EnumValueMap<TEnum, T> : IEnumValueMap<TEnum, T> where TEnum : struct, Enum
{
    private readonly Dictionary<TEnum, Observable<T>> _values = [];

    public EnumValueMap(Func<TEnum, T> factory)
    {
        foreach (TEnum key in Enum.GetValues<TEnum>()) _values.Add(key, new Observable<T>(factory(key)));
    }

    /// <summary>Comes after those who watch the one value have heard of it.</summary>
    public event Action<TEnum, T>? Changed;

    public int Count => _values.Count;

    public T Get(TEnum key) => _values[key].GetValue();

    public void Set(TEnum key, T value)
    {
        _values[key].SetValue(value);
        Changed?.Invoke(key, value);
    }

    public void Subscribe(TEnum key, Action<T> handler) => _values[key].Changed += handler;
    public void Unsubscribe(TEnum key, Action<T> handler) => _values[key].Changed -= handler;
}
