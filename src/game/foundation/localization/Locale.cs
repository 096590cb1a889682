namespace localization;

/// <summary>The languages of the game. Texts in both languages have them in this order.</summary>
public enum Locale { Indonesia, English }

/// <summary>The texts of one file, by their numbers.</summary>
public sealed class LocaleStringGroup
{
    public required string Name { get; init; }
    public required Dictionary<int, BilingualText> Texts { get; init; } = [];
}
