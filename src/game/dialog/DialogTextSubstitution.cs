using System.Text.RegularExpressions;
using actor;
using core;
using environment;
using localization;
using relation;
using tovarine.util;

namespace dialog;

/// <summary>
/// Fills in the tags that all texts can contain, such as [player], [place] or [emoji=3]. Further ones can be filled in by an
/// <see cref="ISubstitutionTextProcessor"/> of the current dialogue.
/// </summary>
public sealed partial class DialogTextSubstitution : ISubstitutionTextProcessor
{
    // There are 16 emojis.
    private const string EmojiNumber = "[0-9]|1[0-5]";

    /// <summary>Matches the markers that start a voice recording at their position in a text, such as #nina-01#.</summary>
    [GeneratedRegex("(?!" + TypewriterText.EscapedHash + ")#.*?#")]
    public static partial Regex VoiceMarker { get; }

    [GeneratedRegex(@"\[.*?\]")]
    public static partial Regex Tag { get; }

    /// <summary>
    /// Matches all tags that authors can write: those that this class fills in, and [itemquest] and [questreward], which quests fill in.
    /// </summary>
    [GeneratedRegex(
        @"^\[(player|place|best(2nd|3rd)?bachelor|emoji=(" + EmojiNumber + @")|itemquest|questreward)\]$", RegexOptions.IgnoreCase)]
    public static partial Regex KnownTag { get; }

    [GeneratedRegex(@"^\[emoji=(" + EmojiNumber + @")\]$", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex Emoji { get; }

    /// <summary>Removes the markers that start voice recordings.</summary>
    public static string RemoveVoiceMarkers(string text) => VoiceMarker.Replace(text, "");

    /// <summary>Fills in all tags of a text. An unknown tag stays as it is.</summary>
    /// <param name="text">The text, also one that can be translated later.</param>
    /// <param name="processor">Fills in the tags that this class doesn't know, or null if there are no others.</param>
    public string FillIn(string text, ISubstitutionTextProcessor? processor)
    {
        return TranslationTracker.Alter(text, original => Tag.Replace(original, Replace));

        string Replace(Match match)
        {
            string? replacement = ReplaceTag(match.Value);
            bool isUnknown = replacement == match.Value;
            if (isUnknown && processor is not null) replacement = processor.ReplaceTag(match.Value);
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
        _ => Emoji.Replace(tag, "<sprite=$1>"), // leaves other tags as they are
    };

    private static string? BachelorAt(int rank) => SystemLocator.RelationSystem.Ranking.At(rank)?.Name;
}
