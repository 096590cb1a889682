using System.Numerics;

namespace engine;

/// <summary>Light, or shade, in the shape of an outline, soft at its edge: a window's light on the floor, a house's long shadow.</summary>
public sealed class FreeformLight : Light
{
    // What is left of it on the way out. Straight from 1 to 0 would show as a line on either side.
    private static readonly float[] s_fading = [1, 0.85f, 0.5f, 0.15f, 0];

    private Vector2[] _points = [];
    private Vector2[][] _triangles = [];
    private Matrix3x2 _slant = Matrix3x2.Identity;
    // The corners as they lie after the slant, and the ways out from them.
    private Vector2[] _corners = [];
    private Vector2[] _outwards = [];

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
            Lean();
        }
    }

    /// <summary>Leans and stretches the shape about its object. That is quick, unlike another shape.</summary>
    public Matrix3x2 Slant
    {
        get => _slant;
        set
        {
            _slant = value;
            Lean();
        }
    }

    /// <summary>How far it reaches beyond its outline, growing weaker.</summary>
    public float Falloff { get; set; } = 0.5f;

    /// <summary>Takes light away: its colour is what remains in its midst, as strongly as its alpha and intensity say.</summary>
    public bool IsShadow { get; set; }

    internal override void Draw(DrawList list, in View view)
    {
        Matrix3x2 toPixels = ToPixels(view), leaning = _slant * toPixels;
        Color color = Color.Fade(Intensity);
        list.Blend = IsShadow ? Blend.Multiply : Blend.Normal;
        foreach (Vector2[] corners in _triangles) DrawTriangle(list, leaning, corners, color);
        for (int i = 0; i < _corners.Length; i++)
        {
            for (int ring = 1; ring < s_fading.Length; ring++) DrawEdge(list, toPixels, i, ring, color);
        }
    }

    private void Lean()
    {
        for (int i = 0; i < _points.Length; i++) _corners[i] = Vector2.Transform(_points[i], _slant);
        Outline.FindOutwards(_corners, _outwards);
    }

    private static void DrawTriangle(DrawList list, in Matrix3x2 toPixels, Vector2[] corners, Color color)
    {
        Vector2 last = Vector2.Transform(corners[2], toPixels);
        (Vector2 first, Vector2 second) = (Vector2.Transform(corners[0], toPixels), Vector2.Transform(corners[1], toPixels));
        list.Shape(first, color, second, color, last, color, last, color);
    }

    private void DrawEdge(DrawList list, in Matrix3x2 toPixels, int from, int ring, Color color)
    {
        int to = (from + 1) % _corners.Length;
        float near = Falloff * (ring - 1) / (s_fading.Length - 1), far = Falloff * ring / (s_fading.Length - 1);
        Color nearColor = color.Fade(s_fading[ring - 1]), farColor = color.Fade(s_fading[ring]);
        list.Shape(
            Vector2.Transform(_corners[from] + _outwards[from] * near, toPixels), nearColor,
            Vector2.Transform(_corners[to] + _outwards[to] * near, toPixels), nearColor,
            Vector2.Transform(_corners[to] + _outwards[to] * far, toPixels), farColor,
            Vector2.Transform(_corners[from] + _outwards[from] * far, toPixels), farColor);
    }
}
