namespace tovarine.util;

/// <summary>Interface of <see cref="EnumValueMap{TEnum, T}"/>. Not used by the game.</summary>
public interface IEnumValueMap<TEnum, TValue> where TEnum : struct, Enum
{
    event Action<TEnum, TValue>? Changed;

    int Count { get; }
    TValue Get(TEnum key);
    void Set(TEnum key, TValue value);
    void Subscribe(TEnum key, Action<TValue> handler);
    void Unsubscribe(TEnum key, Action<TValue> handler);
}

/// <summary>Observable values, one for each member of an enum.</summary>
public class EnumValueMap<TEnum, T> : IEnumValueMap<TEnum, T> where TEnum : struct, Enum
{
    private readonly Dictionary<TEnum, Observable<T>> _values = [];

    public EnumValueMap(Func<TEnum, T> factory)
    {
        foreach (TEnum key in Enum.GetValues<TEnum>()) _values.Add(key, new Observable<T>(factory(key)));
    }

    /// <summary>Raised after the handlers for the single value have been called.</summary>
    public event Action<TEnum, T>? Changed;

    /// <summary>Not used by the game.</summary>
    public int Count => _values.Count;

    public T Get(TEnum key) => _values[key].GetValue();

    public void Set(TEnum key, T value)
    {
        _values[key].SetValue(value);
        Changed.RaiseSafely(key, value, Stage.Current.Log);
    }

    // Not used by the game.
    public void Subscribe(TEnum key, Action<T> handler) => _values[key].Changed += handler;
    public void Unsubscribe(TEnum key, Action<T> handler) => _values[key].Changed -= handler;
}

/// <summary>An <see cref="EnumValueMap{TEnum, T}"/> whose values start at their default.</summary>
public sealed class ObservableEnumMap<TEnum, T>() : EnumValueMap<TEnum, T?>(static _ => default) where TEnum : struct, Enum;
