namespace localization;

/// <summary>Texts that belong together, by their numbers.</summary>
public sealed class LocaleStringGroup
{
    public required string Name { get; init; }
    public required Dictionary<int, Wording> Texts { get; init; } = [];
}
