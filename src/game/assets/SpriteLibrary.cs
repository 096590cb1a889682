namespace asset;

/// <summary>The pictures that stand for what she can and has.</summary>
public sealed class SpriteLibrary
{
    public required Picture beauty { get; init; }
    public required Picture fitness { get; init; }
    public required Picture communication { get; init; }
    public required Picture intelligence { get; init; }

    public required Picture fishing { get; init; }
    public required Picture gardening { get; init; }
    public required Picture cooking { get; init; }
    public required Picture crafting { get; init; }

    public required Picture coin { get; init; }

    public required Picture hair { get; init; }
    public required Picture dress { get; init; }
    public required Picture outer { get; init; }
    public required Picture pants { get; init; }
    public required Picture sock { get; init; }
    public required Picture shoes { get; init; }
}
