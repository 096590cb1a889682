namespace core;

public readonly record struct PairValue<T1, T2>(T1 item1, T2 item2);
