using System.Numerics;

namespace engine;

/// <summary>Finds the centre for a view so that all of it stays inside a polygon of any shape.</summary>
internal sealed class CameraBounds
{
    // Lets a view touch the edge despite rounding errors.
    private const float Tolerance = 0.001f;

    private readonly Vector2[] _corners;
    private readonly Vector2 _middle;
    private readonly Vector2 _half;
    private readonly List<(Vector2 Point, Vector2 Along)> _limits = [];

    public CameraBounds(IReadOnlyList<Vector2> corners)
    {
        _corners = [.. corners];
        Vector2 least = _corners.Aggregate(Vector2.Min), most = _corners.Aggregate(Vector2.Max);
        _middle = (least + most) / 2;
        _half = (most - least) / 2;
    }

    /// <summary>
    /// The centre nearest to the wished one from which a view of this half size shows nothing outside the polygon.
    /// </summary>
    public Vector2 Nearest(Vector2 wished, Vector2 half)
    {
        half = Vector2.Min(half, _half);
        if (Holds(wished, half)) return wished;

        Vector2 nearest = _middle;
        float distance = float.MaxValue;
        FindLimits(half);
        for (int i = 0; i < _limits.Count; i++)
        {
            (Vector2 point, Vector2 along) = _limits[i];
            Try(point + along * Vector2.Dot(wished - point, along) / along.LengthSquared());
            for (int j = 0; j < i; j++)
            {
                float turn = Outline.Cross(along, _limits[j].Along);
                if (turn != 0) Try(point + along * Outline.Cross(_limits[j].Point - point, _limits[j].Along) / turn);
            }
        }
        return nearest;

        void Try(Vector2 candidate)
        {
            float away = Vector2.DistanceSquared(candidate, wished);
            if (away >= distance || !Holds(candidate, half)) return;
            nearest = candidate;
            distance = away;
        }
    }

    /// <summary>
    /// Collects the lines on which the centre of a stopped view can lie: one of its sides touches a corner of the polygon, or one
    /// of its corners touches a slanted edge. Where two of them stop the view, its centre is their intersection.
    /// </summary>
    private void FindLimits(Vector2 half)
    {
        _limits.Clear();
        for (int i = 0; i < _corners.Length; i++)
        {
            Vector2 corner = _corners[i], edge = _corners[(i + 1) % _corners.Length] - corner;
            _limits.Add((corner + half, Vector2.UnitX));
            _limits.Add((corner + half, Vector2.UnitY));
            _limits.Add((corner - half, Vector2.UnitX));
            _limits.Add((corner - half, Vector2.UnitY));
            if (edge.X == 0 || edge.Y == 0) continue;

            Vector2 aside = half * new Vector2(MathF.Sign(edge.Y), -MathF.Sign(edge.X));
            _limits.Add((corner + aside, edge));
            _limits.Add((corner - aside, edge));
        }
    }

    private bool Holds(Vector2 middle, Vector2 half)
    {
        if (!Outline.Contains(_corners, middle)) return false;

        half -= new Vector2(Tolerance);
        for (int i = 0; i < _corners.Length; i++)
        {
            if (Reaches(_corners[i] - middle, _corners[(i + 1) % _corners.Length] - middle, half)) return false;
        }
        return true;
    }

    /// <summary>Whether the segment between two points enters the box of this half size around 0,0.</summary>
    private static bool Reaches(Vector2 from, Vector2 to, Vector2 half)
    {
        Vector2 middle = Vector2.Abs(from + to) / 2, reach = Vector2.Abs(to - from) / 2;
        return middle.X < half.X + reach.X && middle.Y < half.Y + reach.Y
            && MathF.Abs(Outline.Cross(to - from, from)) < half.X * reach.Y * 2 + half.Y * reach.X * 2;
    }
}
