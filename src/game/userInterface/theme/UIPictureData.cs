namespace userInterface;

/// <summary>How a picture of the UI theme stretches, and where its content lies.</summary>
public sealed record UIPictureData
{
    /// <summary>Edges that keep their size while the middle stretches.</summary>
    public Edges Margins { get; init; }

    /// <summary>Whether the middle is tiled instead of stretched, as for batik patterns.</summary>
    public bool Repeats { get; init; }

    /// <summary>Padding around the content.</summary>
    public Edges Inside { get; init; }
    /// <summary>Position and size of the icon.</summary>
    public Rect Icon { get; init; }

    /// <summary>Suffixes of the pictures for other states: hover, pressed, disabled, focus.</summary>
    public string[] States { get; init; } = [];
}
