using System.Text.RegularExpressions;
using actor;
using localization;
using userInterface;

namespace dialog;

/// <summary>What one speaker says at a time, page by page. A speaker who is no villager is a voice.</summary>
internal sealed partial record DialogSpeech(
    int Line, ActorData? Person, BilingualText? Voice, Expression Face, IReadOnlyList<BilingualText> Pages)
{
    /// <summary>Separates two pages.</summary>
    public const string PageBreak = "\n\n";

    /// <summary>Written instead of an expression, or beside one, to show the text as a whisper.</summary>
    private const string Whisper = "bisik";

    private static readonly string[] s_faceNames = ["senang", "sedih", "marah", "malu", "kaget", "tidur"];

    public bool IsPlayer => Person is PlayerData;

    /// <summary>Whether the speaker is the person whose dialogues these are. The script may write that person as a voice.</summary>
    public bool IsSpokenBy(string personName) => (Person?.name ?? Voice?.Indonesia) == personName;

    /// <summary>Parses a spoken line. Returns null if it doesn't begin with a speaker.</summary>
    /// <param name="line">The line, with all lines below it.</param>
    /// <param name="script">The file with the line. Receives the faults.</param>
    /// <param name="advice">Advice for the author, added to the error message.</param>
    public static DialogSpeech? Read(ScriptLine line, ContentScript script, string advice)
    {
        if (SpokenLine.Match(line.Text) is not { Success: true } match)
        {
            script.AddFault(line.Number, FaultOf(line.Text, advice));
            return null;
        }

        BilingualText? voice = null;
        ActorData? person = null;
        script.Attempt(line.Number, () =>
        {
            if (match.Groups["voice"] is { Success: true, Value: var name }) voice = ReadVoice(name);
            else person = script.Names.Get<ActorData>(match.Groups["name"].Value);
        });
        string[] modifiers = match.Groups["face"].Value.Split(',', StringSplitOptions.TrimEntries);
        Expression face = default;
        script.Attempt(line.Number, () => face = ReadFace(string.Join(", ", modifiers.Except([Whisper]))));

        IEnumerable<BilingualText> pages = ReadPages(line, match.Groups["text"].Value, script);
        return new DialogSpeech(line.Number, person, voice, face, [.. pages.Select(page => IsWhispered(page) ? ToWhisper(page) : page)]);

        bool IsWhispered(BilingualText page) => modifiers.Contains(Whisper) || (person is { whispers: true } && !IsShouted(page));
    }

    /// <summary>Creates a node from some of the pages, for the dialogues of this person.</summary>
    public TextNode ToNode(string personName, IEnumerable<BilingualText> pages)
    {
        BilingualText text = Join(pages);
        if (IsPlayer) return new Response { Texts = text, Expression = Face };
        if (IsSpokenBy(personName)) return new Entry { Texts = text, Expression = Face };
        return new AnonymousEntryNode { Texts = text, Expression = Face, Person = Person, SpeakerName = Voice ?? default };
    }

    public static BilingualText Join(IEnumerable<BilingualText> pages) => pages.Aggregate(static (all, page) =>
        new BilingualText(all.Indonesia + PageBreak + page.Indonesia, all.English + PageBreak + page.English));

    private static string FaultOf(string text, string advice) => text[0] switch
    {
        '*' => "is an answer without a question. Write answers directly below a spoken line",
        '|' => "is a translation without a text. Write it below its line, indented by two more spaces",
        _ => $"\"{text}\" has no speaker. {advice}",
    };

    private static bool IsShouted(BilingualText page) => page.Indonesia.Any(char.IsUpper) && !page.Indonesia.Any(char.IsLower);
    private static BilingualText ToWhisper(BilingualText page) =>
        new(SpeechBox.ToWhisper(page.Indonesia), SpeechBox.ToWhisper(page.English));

    /// <summary>Parses the name of a voice, which can have a translation: "Suara dari dapur | A voice from the kitchen".</summary>
    private static BilingualText ReadVoice(string name) => name.Contains('|') ? BilingualText.Parse(name) : new BilingualText(name, name);

    private static Expression ReadFace(string name)
    {
        if (name == "") return Expression.Normal;
        return s_faceNames.Contains(name)
            ? Enum.Parse<Expression>(name, ignoreCase: true)
            : throw new FormatException($"\"{name}\" is no face. There are {string.Join(", ", s_faceNames)}");
    }

    private static IEnumerable<BilingualText> ReadPages(ScriptLine line, string text, ContentScript script)
    {
        var reader = new BilingualTextReader(script);
        ScriptLine[] textLines = [line with { Text = text }, .. line.All];
        bool beginsBelow = text == "" && textLines.Length > 1;
        for (int i = beginsBelow ? 1 : 0; i < textLines.Length; i++)
        {
            ScriptLine page = textLines[i];
            if (i > 0 && CannotBePage(page.Text, script))
            {
                script.AddFault(page.Number, $"is indented too far: it would be another page of line {line.Number}");
            }
            bool isTranslated = i + 1 < textLines.Length && BilingualTextReader.IsEnglish(textLines[i + 1]);
            if (isTranslated) i++;
            yield return reader.ReadPage(page, english: isTranslated ? textLines[i] : null);
        }
    }

    private static bool CannotBePage(string text, ContentScript script) =>
        text[0] is '*' or '>' or '=' || text.StartsWith("->", StringComparison.Ordinal)
        || SpokenLine.Match(text) is { Success: true } speech
            && script.Names.All<ActorData>().Any(person => person.name == speech.Groups["name"].Value);

    /// <summary>Matches a spoken line, such as Bu Nina (senang): Nduk!</summary>
    [GeneratedRegex("""^("(?<voice>[^"]+)"|(?<name>[^:("]+?)) *(\((?<face>[^)]*)\))? *: *(?<text>.*)$""", RegexOptions.ExplicitCapture)]
    private static partial Regex SpokenLine { get; }
}
