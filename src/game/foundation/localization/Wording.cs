namespace localization;

/// <summary>A text that its author wrote in both languages where it is said. It reads in that of the player.</summary>
public readonly record struct Wording(string Indonesia, string English)
{
    public override string ToString() => Localization.CurrentLocale == Locale.English ? English : Indonesia;

    public static implicit operator string(Wording text) => text.ToString();
}
