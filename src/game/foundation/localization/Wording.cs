namespace localization;

/// <summary>A text that its author wrote in both languages where it is said. It reads in that of the player.</summary>
public readonly record struct Wording(string Indonesia, string English)
{
    /// <summary>In one of the languages. Where an author's text could not be read, there is none.</summary>
    public string this[Locale locale] => (locale == Locale.English ? English : Indonesia) ?? "";

    /// <summary>Reads "Gang Kenanga | Kenanga Lane": Indonesian first, English behind a bar.</summary>
    public static Wording Parse(string text) => text.Split('|', StringSplitOptions.TrimEntries) switch
    {
        [""] => throw new FormatException("has no words"),
        [var words] when !NeedsEnglish(words) => new Wording(words, words),
        [_] or [_, ""] => throw new FormatException("has no English. Write it behind a |"),
        ["", _] => throw new FormatException("has no Indonesian. Write it before the |"),
        [var indonesian, var english] => new Wording(indonesian, english),
        _ => throw new FormatException("has more than one |"),
    };

    /// <summary>What has no letters, such as "...", reads the same in every language.</summary>
    public static bool NeedsEnglish(string words) => words.Any(char.IsLetter);

    public override string ToString()
    {
        string text = this[Localization.CurrentLocale];
        Spoken.Remember(text, this);
        return text;
    }

    public static implicit operator string(Wording text) => text.ToString();
}
