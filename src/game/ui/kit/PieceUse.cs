namespace userInterface;

/// <summary>How one piece of the interface stretches, and where things lie on it.</summary>
public sealed record PieceUse
{
    /// <summary>They keep their size while the middle stretches.</summary>
    public Edges Margins { get; init; }

    /// <summary>Its middle carries batik, which is laid side by side.</summary>
    public bool Repeats { get; init; }

    /// <summary>Kept free around the words on it.</summary>
    public Edges Inside { get; init; }
    public Rect Icon { get; init; }

    /// <summary>The endings of its other pictures: hover, pressed, disabled, focus.</summary>
    public string[] States { get; init; } = [];
}
