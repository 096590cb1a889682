using System.Numerics;

namespace engine;

/// <summary>Finds where the middle of a view may be, so that the whole view lies inside an outline of any shape.</summary>
internal sealed class CameraBounds
{
    // Touching the edge is allowed, however the numbers were rounded.
    private const float Slack = 0.001f;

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

    /// <summary>The point nearest to the wished one from which a view of this half size shows nothing beyond the outline.</summary>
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
    /// A view that is stopped touches a corner of the outline with a side, or a slanted edge with a corner. So its middle
    /// is on one of these lines, or on two of them where they cross.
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

        half -= new Vector2(Slack);
        for (int i = 0; i < _corners.Length; i++)
        {
            if (Reaches(_corners[i] - middle, _corners[(i + 1) % _corners.Length] - middle, half)) return false;
        }
        return true;
    }

    /// <summary>Whether a line from one point to the other enters the box about 0,0.</summary>
    private static bool Reaches(Vector2 from, Vector2 to, Vector2 half)
    {
        Vector2 middle = Vector2.Abs(from + to) / 2, reach = Vector2.Abs(to - from) / 2;
        return middle.X < half.X + reach.X && middle.Y < half.Y + reach.Y
            && MathF.Abs(Outline.Cross(to - from, from)) < half.X * reach.Y * 2 + half.Y * reach.X * 2;
    }
}
