namespace actor;

/// <summary>One cell of a <see cref="PathGrid"/>. A penalty makes a step onto it unwelcome; a straight step alone costs 10.</summary>
public readonly record struct PathNode(bool walkable, int Penalty = 0);
