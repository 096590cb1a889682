using System.Numerics;

namespace engine;

/// <summary>Finds a position for the camera's view at which all of it is inside a polygon of any shape.</summary>
internal sealed class CameraBounds
{
    // Lets a view touch the edge despite rounding errors.
    private const float Tolerance = 0.001f;

    private readonly Vector2[] _corners;
    private readonly Vector2 _boxCenter;
    private readonly Vector2 _boxHalfSize;

    // Filled again for each search.
    private readonly List<Line> _limits = [];

    public CameraBounds(IReadOnlyList<Vector2> corners)
    {
        _corners = [.. corners];
        Vector2 min = _corners.Aggregate(Vector2.Min), max = _corners.Aggregate(Vector2.Max);
        _boxCenter = (min + max) / 2;
        _boxHalfSize = (max - min) / 2;
    }

    /// <summary>
    /// The centre nearest to the target from which the view shows nothing outside the polygon. A view that is wider or higher than the
    /// polygon's bounding box is centred on it in that direction. If the view fits nowhere, the result is the centre of the box.
    /// </summary>
    public Vector2 NearestCenter(Vector2 target, Vector2 viewHalfSize)
    {
        Vector2 halfSize = Vector2.Min(viewHalfSize, _boxHalfSize);
        if (ContainsView(target, halfSize)) return target;

        Vector2 nearest = _boxCenter;
        float minDistance = float.MaxValue;
        FindLimits(halfSize);
        for (int i = 0; i < _limits.Count; i++)
        {
            Consider(_limits[i].NearestPointTo(target));
            for (int j = 0; j < i; j++)
            {
                if (_limits[i].IntersectionWith(_limits[j]) is { } intersection) Consider(intersection);
            }
        }
        return nearest;

        void Consider(Vector2 candidate)
        {
            float candidateDistance = Vector2.DistanceSquared(candidate, target);
            if (candidateDistance >= minDistance || !ContainsView(candidate, halfSize)) return;
            nearest = candidate;
            minDistance = candidateDistance;
        }
    }

    /// <summary>
    /// Collects the lines on which the centre of a stopped view can lie: one of its sides touches a corner of the polygon, or one
    /// of its corners touches a slanted edge. Where two of them stop the view, its centre is their intersection.
    /// </summary>
    private void FindLimits(Vector2 halfSize)
    {
        _limits.Clear();
        for (int i = 0; i < _corners.Length; i++)
        {
            Vector2 corner = _corners[i], edge = _corners[(i + 1) % _corners.Length] - corner;
            _limits.Add(new Line(corner + halfSize, Vector2.UnitX));
            _limits.Add(new Line(corner + halfSize, Vector2.UnitY));
            _limits.Add(new Line(corner - halfSize, Vector2.UnitX));
            _limits.Add(new Line(corner - halfSize, Vector2.UnitY));
            if (edge.X == 0 || edge.Y == 0) continue;

            // From the centre of the view to the corner that can touch this edge. The opposite corner can touch an edge on the other side.
            Vector2 cornerOffset = halfSize * new Vector2(MathF.Sign(edge.Y), -MathF.Sign(edge.X));
            _limits.Add(new Line(corner + cornerOffset, edge));
            _limits.Add(new Line(corner - cornerOffset, edge));
        }
    }

    private bool ContainsView(Vector2 center, Vector2 halfSize)
    {
        if (!PolygonGeometry.Contains(_corners, center)) return false;

        halfSize -= new Vector2(Tolerance);
        for (int i = 0; i < _corners.Length; i++)
        {
            if (EntersBox(_corners[i] - center, _corners[(i + 1) % _corners.Length] - center, halfSize)) return false;
        }
        return true;
    }

    /// <summary>
    /// Whether the segment between two points enters the box of this half size around 0,0. It does if no axis separates them: neither X
    /// nor Y, nor the normal of the segment.
    /// </summary>
    private static bool EntersBox(Vector2 from, Vector2 to, Vector2 halfSize)
    {
        Vector2 segmentCenter = Vector2.Abs(from + to) / 2, segmentHalfSize = Vector2.Abs(to - from) / 2;
        return segmentCenter.X < halfSize.X + segmentHalfSize.X && segmentCenter.Y < halfSize.Y + segmentHalfSize.Y
            && MathF.Abs(PolygonGeometry.Cross(to - from, from)) < halfSize.X * segmentHalfSize.Y * 2 + halfSize.Y * segmentHalfSize.X * 2;
    }

    /// <summary>An endless straight line through a point.</summary>
    private readonly record struct Line(Vector2 Point, Vector2 Direction)
    {
        public Vector2 NearestPointTo(Vector2 target) =>
            Point + Direction * Vector2.Dot(target - Point, Direction) / Direction.LengthSquared();

        /// <summary>The point that both lines share, or null if they are parallel.</summary>
        public Vector2? IntersectionWith(Line other)
        {
            float cross = PolygonGeometry.Cross(Direction, other.Direction);
            return cross == 0 ? null : Point + Direction * PolygonGeometry.Cross(other.Point - Point, other.Direction) / cross;
        }
    }
}
