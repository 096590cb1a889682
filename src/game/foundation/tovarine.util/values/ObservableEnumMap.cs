namespace tovarine.util;

/// <summary>An <see cref="EnumValueMap{TEnum, T}"/> whose values all begin at their default.</summary>
public sealed class ObservableEnumMap<TEnum, T>() : EnumValueMap<TEnum, T?>(static _ => default) where TEnum : struct, Enum;
