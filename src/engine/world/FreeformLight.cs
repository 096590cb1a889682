using System.Numerics;

namespace engine;

/// <summary>Light, or shade, in the shape of an outline, soft at its edge: a window's light on the floor, a house's long shadow.</summary>
public sealed class FreeformLight : Light
{
    private Vector2[] _points = [];
    private Vector2[][] _triangles = [];
    private Matrix3x2 _slant = Matrix3x2.Identity;

    // The corners as they lie after the slant, the ways out from them, and how far away the farthest is.
    private Vector2[] _corners = [];
    private Vector2[] _outwards = [];
    private float _reach;
    private bool _isLeant;

    /// <summary>World units about its object. Whoever hands over new ones gives it another shape.</summary>
    public IReadOnlyList<Vector2> Points
    {
        get => _points;
        set
        {
            _points = [.. value];
            _triangles = [.. Outline.Triangles(_points)];
            _corners = new Vector2[_points.Length];
            _outwards = new Vector2[_points.Length];
            _isLeant = false;
        }
    }

    /// <summary>Leans and stretches the shape about its object. That is quick, unlike another shape.</summary>
    public Matrix3x2 Slant
    {
        get => _slant;
        set
        {
            _slant = value;
            _isLeant = false; // not before it is seen: hours may pass in one frame
        }
    }

    /// <summary>How far it reaches beyond its outline, growing weaker.</summary>
    public float Falloff { get; set; } = 0.5f;

    /// <summary>
    /// Takes light away from the ground: its colour is what remains in its midst, as strongly as its alpha and intensity say.
    /// </summary>
    public bool IsShadow { get; set; }

    /// <summary>Whether a point of the world lies in its midst.</summary>
    internal bool Covers(Vector2 point)
    {
        Lean();
        Matrix3x2 toWorld = Object.ToWorld;
        return Vector2.Distance(point, toWorld.Translation) < _reach * ScaleOf(toWorld)
            && Matrix3x2.Invert(toWorld, out Matrix3x2 fromWorld)
            && Outline.Contains(_corners, Vector2.Transform(point, fromWorld));
    }

    internal override void Draw(DrawList list, in View view)
    {
        Lean();
        Matrix3x2 toPixels = ToPixels(view);
        if (!view.IsNear(toPixels.Translation, (_reach + Falloff) * ScaleOf(toPixels))) return;

        Color color = Color.Fade(Intensity), rim = color.Fade(0);
        if (IsShadow) (color, rim) = (OnWhite(color), Color.White);
        Matrix3x2 leaning = _slant * toPixels;
        list.Blend = IsShadow ? Blend.Darken : Blend.Normal;
        foreach (Vector2[] corners in _triangles) DrawTriangle(list, leaning, corners, color);
        for (int i = 0; i < _corners.Length; i++) DrawEdge(list, toPixels, i, color, rim);
    }

    private void Lean()
    {
        if (_isLeant) return;

        _isLeant = true;
        _reach = 0;
        for (int i = 0; i < _points.Length; i++)
        {
            _corners[i] = Vector2.Transform(_points[i], _slant);
            _reach = MathF.Max(_reach, _corners[i].Length());
        }
        Outline.FindOutwards(_corners, _outwards);
    }

    private static float ScaleOf(in Matrix3x2 matrix) => new Vector2(matrix.M11, matrix.M12).Length();

    private static Color OnWhite(Color shade) => Color.Mix(Color.White, shade with { A = 1 }, shade.A);

    private static void DrawTriangle(DrawList list, in Matrix3x2 toPixels, Vector2[] corners, Color color)
    {
        Vector2 last = Vector2.Transform(corners[2], toPixels);
        (Vector2 first, Vector2 second) = (Vector2.Transform(corners[0], toPixels), Vector2.Transform(corners[1], toPixels));
        list.Shape(first, color, second, color, last, color, last, color);
    }

    private void DrawEdge(DrawList list, in Matrix3x2 toPixels, int from, Color color, Color rim)
    {
        int to = (from + 1) % _corners.Length;
        list.Shape(
            Vector2.Transform(_corners[from], toPixels), color,
            Vector2.Transform(_corners[to], toPixels), color,
            Vector2.Transform(_corners[to] + _outwards[to] * Falloff, toPixels), rim,
            Vector2.Transform(_corners[from] + _outwards[from] * Falloff, toPixels), rim);
    }
}
