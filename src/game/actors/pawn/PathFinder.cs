using System.Numerics;
using actor;

namespace pawn;

/// <summary>
/// Looks for a way through the place that is loaded, and answers before it returns. Without a map of the place there is no
/// answer.
/// </summary>
public delegate void PathFinder(Vector2 start, Vector2 target, PathFoundCallback callback);
