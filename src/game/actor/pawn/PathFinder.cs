using System.Numerics;
using actor;

namespace pawn;

/// <summary>
/// Finds a path through the current place, and calls back before returning. Never calls back if the place has no path grid.
/// </summary>
public delegate void PathFinder(Vector2 start, Vector2 target, PathFoundCallback callback);
