using System.Text.RegularExpressions;
using asset;
using localization;

namespace dialog;

/// <summary>Parses a text with its translation, and reports what can't be shown.</summary>
internal sealed class BilingualTextReader(ContentScript script)
{
    private const int LongestPage = 90, LongestAnswer = 28;

    public BilingualText ReadPage(ScriptLine line, ScriptLine? english) => Read(line, english, LongestPage);
    public BilingualText ReadAnswer(ScriptLine line, ScriptLine? english) => Read(line, english, LongestAnswer);

    /// <summary>Whether the line is the translation of the line above it.</summary>
    public static bool IsEnglish(ScriptLine line) => line.Text.StartsWith('|');

    /// <param name="line">The line that contains the text.</param>
    /// <param name="english">The line with the translation, or null.</param>
    /// <param name="longest">Most letters that fit.</param>
    public BilingualText Read(ScriptLine line, ScriptLine? english, int longest)
    {
        string words = Check(line, line.Text, longest);
        if (english is not null) return new BilingualText(words, Check(english, english.Text[1..].Trim(), longest));

        if (BilingualText.NeedsEnglish(words)) script.AddFault(line.Number, "has no English. Write it under the line, behind a |");
        return new BilingualText(words, words);
    }

    private string Check(ScriptLine line, string words, int longest)
    {
        foreach (Match voice in DialogTextSubstitution.VoiceMarker.Matches(words))
        {
            script.Attempt(line.Number, () => script.Names.Get<VoiceDialog>(voice.Value.Trim('#')));
        }
        string seen = DialogTextSubstitution.WithoutVoices(words);
        if (seen == "") script.AddFault(line.Number, "has no text");
        if (seen.Length > longest) script.AddFault(line.Number, $"is {seen.Length} letters long. There is room for {longest}");
        if (seen.AsSpan().ContainsAny('#', '<')) script.AddFault(line.Number, "cannot be shown with a # or < in it");
        foreach (Match tag in DialogTextSubstitution.Tag.Matches(words))
        {
            if (!DialogTextSubstitution.KnownTag.IsMatch(tag.Value))
            {
                script.AddFault(line.Number, $"contains an unknown tag: {tag.Value}");
            }
        }
        return words;
    }
}
