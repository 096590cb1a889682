using System.Globalization;
using System.Text.RegularExpressions;
using actor;
using core;
using environment;
using localization;
using relation;
using tovarine.util;

namespace dialog;

/// <summary>
/// Fills in the tags that all texts can contain, such as [player], [place] or [emoji=3]. The speaker may know further ones.
/// </summary>
public sealed partial class DialogTextSubstitution : ISubstitutionTextProcessor
{
    private const int EmojiCount = 16;

    /// <summary>Matches the markers that start a voice recording at their position in a text, such as #nina-01#.</summary>
    [GeneratedRegex("#(?!\u200B).*?#")]
    public static partial Regex VoiceMarker { get; }

    [GeneratedRegex(@"\[.*?\]")]
    public static partial Regex Tag { get; }

    /// <summary>Matches all tags that authors can write: those that this class fills in, and those of demands.</summary>
    [GeneratedRegex(@"^\[(player|place|best(2nd|3rd)?bachelor|emoji=(\d|1[0-5])|itemquest|questreward)\]$", RegexOptions.IgnoreCase)]
    public static partial Regex KnownTag { get; }

    /// <summary>Removes the markers that start voice recordings.</summary>
    public static string RemoveVoiceMarkers(string text) => VoiceMarker.Replace(text, "");

    /// <summary>Fills in all tags of a text. A tag that neither the game nor the speaker knows stays as it is.</summary>
    public string FillIn(string text, ISubstitutionTextProcessor? speaker)
    {
        return TranslationTracker.Alter(text, original => Tag.Replace(original, Replace));

        string Replace(Match match)
        {
            string? replacement = ReplaceTag(match.Value);
            if (replacement == match.Value && speaker is not null) replacement = speaker.ReplaceTag(match.Value);
            return replacement ?? "";
        }
    }

    public string? ReplaceTag(string tag) => tag.ToLowerInvariant() switch
    {
        "[player]" => TextFormat.EscapeMarkup(GLOBAL.Player.Name),
        "[place]" => GLOBAL.CurrentScene.Name,
        "[bestbachelor]" => BachelorAt(0),
        "[best2ndbachelor]" => BachelorAt(1),
        "[best3rdbachelor]" => BachelorAt(2),
        ['[', 'e', 'm', 'o', 'j', 'i', '=', .. var number, ']'] when IsEmoji(number) => $"<sprite={number}>",
        _ => tag,
    };

    private static string? BachelorAt(int rank) => SystemLocator.RelationSystem.Ranking.At(rank)?.Name;

    private static bool IsEmoji(string number) =>
        int.TryParse(number, NumberStyles.None, CultureInfo.InvariantCulture, out int index) && index < EmojiCount && number == $"{index}";
}
