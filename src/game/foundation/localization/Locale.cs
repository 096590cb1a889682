namespace localization;

/// <summary>The languages of the game. Texts that are written side by side stand in this order.</summary>
public enum Locale { Indonesia, English }

/// <summary>Texts that belong together, by their numbers.</summary>
public sealed class LocaleStringGroup
{
    public required string Name { get; init; }
    public required Dictionary<int, Wording> Texts { get; init; } = [];
}
