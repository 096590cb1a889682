namespace core;

/// <summary>
/// Two values that belong together. Unlike a tuple, it is stored in JSON with names for its members. Not used by the game.
/// </summary>
public readonly record struct PairValue<T1, T2>(T1 item1, T2 item2);

/// <summary>Like <see cref="PairValue{T1, T2}"/>, for three values.</summary>
public readonly record struct TupleValue<T1, T2, T3>(T1 item1, T2 item2, T3 item3);
