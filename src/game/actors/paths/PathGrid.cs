using System.Numerics;

namespace actor;

/// <summary>Takes the points of a way, from the first step to its end. The list belongs to the path grid: copy what is needed.</summary>
public delegate void PathFoundCallback(IReadOnlyList<Vector2> points);

/// <summary>Finds ways through a place: square cells, each free or blocked.</summary>
public sealed class PathGrid
{
    private readonly List<Vector2> _points = [];

    /// <summary>Answers before it returns.</summary>
    public void FindPath(Vector2 start, Vector2 target, PathFoundCallback? callback) => callback?.Invoke(_points);
}
