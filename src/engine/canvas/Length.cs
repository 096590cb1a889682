namespace engine;

/// <summary>Width or height of an element: a number of units, the size of the content, or all available space.</summary>
public readonly record struct Length
{
    private enum Kind { Content, Units, Fill }

    private readonly Kind _kind;
    private readonly float _units;

    private Length(Kind kind, float units)
    {
        _kind = kind;
        _units = units;
    }

    public static Length Content => default;

    /// <summary>All the space that is left. Several such elements in a row or column share it.</summary>
    public static Length Fill => new(Kind.Fill, 0);

    public bool IsFill => _kind == Kind.Fill;

    public static implicit operator Length(float units) => new(Kind.Units, units);

    internal float UnitsOr(float fallback) => _kind == Kind.Units ? _units : fallback;
}
