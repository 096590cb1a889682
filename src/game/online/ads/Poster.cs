using rules;

namespace ads;

/// <summary>A poster that comes down one day. All others hang for ever.</summary>
public sealed class Poster
{
    /// <summary>Of its picture, without its folder.</summary>
    public required string name { get; init; }

    /// <summary>As long as all of this holds.</summary>
    public required Rule[] when { get; init; }

    public override string ToString() => name;
}
