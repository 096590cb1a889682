namespace tovarine.util;

/// <summary>A value for each member of an enumeration. Somebody may watch one of them or all.</summary>
public interface IEnumValueMap<TEnum, TValue> where TEnum : struct, Enum
{
    event Action<TEnum, TValue>? Changed;

    int Count { get; }
    TValue Get(TEnum key);
    void Set(TEnum key, TValue value);
    void Subscribe(TEnum key, Action<TValue> handler);
    void Unsubscribe(TEnum key, Action<TValue> handler);
}
