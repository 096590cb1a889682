using System.Globalization;
using System.Text.RegularExpressions;

namespace localization;

/// <summary>
/// Provides texts in the language of the player. Texts in other content files are a <see cref="BilingualText"/>. Texts that are used in
/// code are in <c>content/text</c>, with a file for each <see cref="LocaleStringGroup"/>, and code refers to them by a
/// <see cref="LocalizeString"/>.
/// </summary>
public static partial class Localization
{
    private const string Preference = "Language";

    private static Dictionary<string, LocaleStringGroup> s_groups = [];

    // Null until the texts have been loaded: before that, none is reported as missing.
    private static Log? s_log;

    public static event Action<Locale>? LocaleChanged;

    public static Locale CurrentLocale { get; private set; }

    /// <summary>The language that the player has chosen. Stored in the preferences of this computer, not in a save.</summary>
    public static Locale ChosenLocale
    {
        get => Enum.TryParse(Stage.Current.Platform.Preferences.Get(Preference, ""), out Locale chosen) ? chosen : Locale.Indonesia;
        set
        {
            Stage.Current.Platform.Preferences.Set(Preference, $"{value}");
            SetLocale(value);
        }
    }

    /// <summary>Loads the texts. Call once, after the content has been loaded and before any of it is shown.</summary>
    public static void Init()
    {
        LocaleChanged = null;
        SetLocale(Locale.Indonesia);
        s_log = Stage.Current.Log;
        s_groups = Stage.Current.Content.All<LocaleStringGroup>().ToDictionary(static group => group.Name);
    }

    public static void SetLocale(Locale locale)
    {
        CurrentLocale = locale;
        LocaleChanged.RaiseSafely(locale, Stage.Current.Log);
    }

    /// <summary>Finds a text in the current language and fills its placeholders {0}, {1}. False if there is none.</summary>
    public static bool TryGet(int keyID, string? group, out string text, params ReadOnlySpan<string> args)
    {
        bool exists = TryGet(CurrentLocale, keyID, group, out text, args);
        if (exists) TranslationTracker.Track(text, new LocalizeString(keyID, group!, ""), args);
        return exists;
    }

    public static bool TryGet(Locale locale, int keyID, string? group, out string text, params ReadOnlySpan<string> args)
    {
        text = "";
        if (group is null || !s_groups.TryGetValue(group, out LocaleStringGroup? texts)) return false;
        if (!texts.Texts.TryGetValue(keyID, out BilingualText translations)) return false;

        text = Fill(translations[locale], args);
        return true;
    }

    /// <summary>Returns a replacement for a missing text, and logs an error.</summary>
    internal static string GetPlaceholderFor(LocalizeString text)
    {
        string replacement = $"#{text.group}.{text.keyID}";
        s_log?.Error($"The text {text.name} is missing. The player sees {replacement}.");
        return replacement;
    }

    [GeneratedRegex("{(.*?)}")]
    private static partial Regex Placeholder { get; }

    [GeneratedRegex("{(0|[1-9][0-9]?)}")]
    private static partial Regex ValidPlaceholder { get; }

    /// <summary>Fills all placeholders in one pass, so that a value that contains a placeholder itself stays as it is.</summary>
    private static string Fill(string text, ReadOnlySpan<string> args)
    {
        if (args.IsEmpty) return text;

        string[] values = [.. args];
        // A {0} inside double braces, {{0}}, is only filled if the text also contains one without them.
        HashSet<int> usedNumbers = [.. Placeholder.Matches(text).Select(NumberOf)];
        return ValidPlaceholder.Replace(text, placeholder =>
        {
            int number = NumberOf(placeholder);
            return number < values.Length && usedNumbers.Contains(number) ? values[number] : placeholder.Value;
        });
    }

    private static int NumberOf(Match placeholder) =>
        int.TryParse(placeholder.Groups[1].Value, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : -1;
}
