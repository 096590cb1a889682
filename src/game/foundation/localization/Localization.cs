using System.Globalization;
using System.Text.RegularExpressions;

namespace localization;

/// <summary>
/// All that the player reads, in the language that she has chosen. What authors write is a <see cref="Wording"/> and stands
/// where it is said. What the program itself says stands in <c>content/text</c>, a file for each
/// <see cref="LocaleStringGroup"/>; whoever shows it holds a <see cref="LocalizeString"/>.
/// </summary>
public static partial class Localization
{
    private const string Preference = "Language";

    private static Dictionary<string, LocaleStringGroup> _groups = [];

    // That of the game whose texts these are: where none have been loaded, none are missing.
    private static Log? _log;

    public static event Action<Locale>? LocaleChanged;

    public static Locale CurrentLocale { get; private set; }

    /// <summary>The language that she has chosen. This computer remembers it, not a saved game.</summary>
    public static Locale ChosenLocale
    {
        get => Enum.TryParse(Stage.Current.Machine.Preferences.Get(Preference, ""), out Locale chosen) ? chosen : Locale.Indonesia;
        set
        {
            Stage.Current.Machine.Preferences.Set(Preference, $"{value}");
            SetLocale(value);
        }
    }

    /// <summary>Comes once, when the content has been loaded and before anything of it is shown.</summary>
    public static void Init()
    {
        LocaleChanged = null;
        SetLocale(Locale.Indonesia);
        _log = Stage.Current.Log;
        _groups = Stage.Current.Content.All<LocaleStringGroup>().ToDictionary(static group => group.Name);
    }

    public static void SetLocale(Locale locale)
    {
        CurrentLocale = locale;
        LocaleChanged.Tell(locale, Stage.Current.Log);
    }

    /// <summary>The text in the language of the player, with its places {0}, {1} filled. False when there is none.</summary>
    public static bool TryGet(int keyID, string? group, out string text, params ReadOnlySpan<string> args)
    {
        bool isThere = TryGet(CurrentLocale, keyID, group, out text, args);
        if (isThere) Spoken.Remember(text, new LocalizeString(keyID, group!, ""), args);
        return isThere;
    }

    public static bool TryGet(Locale locale, int keyID, string? group, out string text, params ReadOnlySpan<string> args)
    {
        text = "";
        if (group is null || !_groups.TryGetValue(group, out LocaleStringGroup? found)) return false;
        if (!found.Texts.TryGetValue(keyID, out Wording wording)) return false;

        text = Fill(wording[locale], args);
        return true;
    }

    /// <summary>What stands in for a missing text. It is an error of the game, so nobody overlooks it.</summary>
    internal static string StandInFor(LocalizeString text)
    {
        string sign = $"#{text.group}.{text.keyID}";
        _log?.Error($"She reads {sign}, because the text {text.name} is missing.");
        return sign;
    }

    [GeneratedRegex("{(.*?)}")]
    private static partial Regex Place { get; }

    [GeneratedRegex("{(0|[1-9][0-9]?)}")]
    private static partial Regex CleanPlace { get; }

    /// <summary>All places at once: what one of them is given stays as it is, also when it looks like the next.</summary>
    private static string Fill(string text, ReadOnlySpan<string> args)
    {
        if (args.IsEmpty) return text;

        string[] given = [.. args];
        HashSet<int> asked = [.. Place.Matches(text).Select(NumberOf)];
        return CleanPlace.Replace(text, place =>
            NumberOf(place) is var number && number < given.Length && asked.Contains(number) ? given[number] : place.Value);
    }

    private static int NumberOf(Match place) =>
        int.TryParse(place.Groups[1].Value, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : -1;
}
