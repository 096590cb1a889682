using rules;

namespace ads;

/// <summary>The conditions for showing a poster, as authored. A poster for which there are none is always available.</summary>
public sealed class PosterConditions
{
    /// <summary>File name of the picture, without folder and extension.</summary>
    public required string name { get; init; }

    /// <summary>The poster is only shown while all of these hold.</summary>
    public required Rule[] when { get; init; }

    public override string ToString() => name;
}
