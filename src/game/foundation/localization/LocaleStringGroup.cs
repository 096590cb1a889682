namespace localization;

/// <summary>Texts that belong together. Each has its number and its wordings, in the order of <see cref="Locale"/>.</summary>
public sealed class LocaleStringGroup
{
    public required string Name { get; init; }
    public required Dictionary<int, string[]> Texts { get; init; } = [];
}
