using System.Text.RegularExpressions;
using asset;
using localization;

namespace dialog;

/// <summary>Parses a text with its translation, and reports what can't be shown.</summary>
internal sealed class BilingualTextReader(ContentScript script)
{
    // Maximum numbers of letters, for which there is room on the screen.
    private const int MaxPageLength = 90, MaxAnswerLength = 28;

    public BilingualText ReadPage(ScriptLine line, ScriptLine? english) => Read(line, english, MaxPageLength);
    public BilingualText ReadAnswer(ScriptLine line, ScriptLine? english) => Read(line, english, MaxAnswerLength);

    /// <summary>Whether the line is the translation of the line above it.</summary>
    public static bool IsEnglish(ScriptLine line) => line.Text.StartsWith('|');

    /// <param name="line">The line that contains the text.</param>
    /// <param name="english">The line with the translation, or null.</param>
    /// <param name="maxLength">Maximum number of letters.</param>
    public BilingualText Read(ScriptLine line, ScriptLine? english, int maxLength)
    {
        string text = Check(line, line.Text, maxLength);
        if (english is not null) return new BilingualText(text, Check(english, english.Text[1..].Trim(), maxLength));

        if (BilingualText.NeedsEnglish(text)) script.AddFault(line.Number, "has no English. Write it under the line, behind a |");
        return new BilingualText(text, text);
    }

    private string Check(ScriptLine line, string text, int maxLength)
    {
        foreach (Match voice in DialogTextSubstitution.VoiceMarker.Matches(text))
        {
            script.Attempt(line.Number, () => script.Names.Get<VoiceDialog>(voice.Value.Trim('#')));
        }
        string visibleText = DialogTextSubstitution.RemoveVoiceMarkers(text);
        if (visibleText == "") script.AddFault(line.Number, "has no text");
        if (visibleText.Length > maxLength)
        {
            script.AddFault(line.Number, $"is {visibleText.Length} letters long. There is room for {maxLength}");
        }
        if (visibleText.AsSpan().ContainsAny('#', '<')) script.AddFault(line.Number, "cannot be shown with a # or < in it");
        foreach (Match tag in DialogTextSubstitution.Tag.Matches(text))
        {
            if (!DialogTextSubstitution.KnownTag.IsMatch(tag.Value))
            {
                script.AddFault(line.Number, $"contains an unknown tag: {tag.Value}");
            }
        }
        return text;
    }
}
