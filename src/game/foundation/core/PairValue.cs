namespace core;

public readonly record struct PairValue<T1, T2>(T1 item1, T2 item2);

public readonly record struct TupleValue<T1, T2, T3>(T1 item1, T2 item2, T3 item3);
