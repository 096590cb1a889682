namespace localization;

/// <summary>A text that an author has written in both languages. Converts to a string in the current one.</summary>
public readonly record struct BilingualText(string Indonesia, string English)
{
    /// <summary>The text in one language; empty if the author's text couldn't be read.</summary>
    public string this[Locale locale] => (locale == Locale.English ? English : Indonesia) ?? "";

    /// <summary>Parses a text such as "Gang Kenanga | Kenanga Lane": Indonesian, then English.</summary>
    public static BilingualText Parse(string text) => text.Split('|', StringSplitOptions.TrimEntries) switch
    {
        [""] => throw new FormatException("has no words"),
        [var sameText] when !NeedsEnglish(sameText) => new BilingualText(sameText, sameText),
        [_] or [_, ""] => throw new FormatException("has no English. Write it behind a |"),
        ["", _] => throw new FormatException("has no Indonesian. Write it before the |"),
        [var indonesian, var english] => new BilingualText(indonesian, english),
        _ => throw new FormatException("has more than one |"),
    };

    /// <summary>Whether a text needs a translation: not if it has no letters, such as "...".</summary>
    public static bool NeedsEnglish(string text) => text.Any(char.IsLetter);

    public override string ToString()
    {
        string text = this[Localization.CurrentLocale];
        TranslationTracker.Track(text, this);
        return text;
    }

    public static implicit operator string(BilingualText text) => text.ToString();
}
