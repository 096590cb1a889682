using System.Text.RegularExpressions;
using actor;
using localization;
using userInterface;

namespace dialog;

/// <summary>What one speaker says at a time, page by page. A speaker who is no villager is a voice.</summary>
internal sealed partial record DialogSpeech(int Line, ActorData? Person, BilingualText? Voice, Expression Face,
    IReadOnlyList<BilingualText> Pages)
{
    /// <summary>Separates two pages.</summary>
    public const string PageBreak = "\n\n";

    /// <summary>Written instead of an expression, or beside one, to show the text as a whisper.</summary>
    private const string Whisper = "bisik";

    private static readonly string[] s_faces = ["senang", "sedih", "marah", "malu", "kaget", "tidur"];

    public bool IsPlayer => Person is PlayerData;

    /// <summary>Whether the speaker is the person whose dialogues these are. The script may write that person as a voice.</summary>
    public bool IsBy(string talker) => (Person?.name ?? Voice?.Indonesia) == talker;

    /// <summary>Parses a spoken line. Returns null if it doesn't begin with a speaker.</summary>
    /// <param name="line">The line, with all lines below it.</param>
    /// <param name="script">The file.</param>
    /// <param name="advice">Advice for the author, added to the error message.</param>
    public static DialogSpeech? Read(ScriptLine line, ContentScript script, string advice)
    {
        if (Beginning.Match(line.Text) is not { Success: true } beginning)
        {
            script.AddFault(line.Number, FaultOf(line.Text, advice));
            return null;
        }

        BilingualText? voice = null;
        ActorData? person = null;
        script.Attempt(line.Number, () =>
        {
            if (beginning.Groups["voice"] is { Success: true, Value: var name }) voice = ReadVoice(name);
            else person = script.Names.Get<ActorData>(beginning.Groups["name"].Value);
        });
        string[] how = beginning.Groups["face"].Value.Split(',', StringSplitOptions.TrimEntries);
        Expression face = default;
        script.Attempt(line.Number, () => face = ReadFace(string.Join(", ", how.Except([Whisper]))));

        IEnumerable<BilingualText> pages = ReadPages(line, beginning.Groups["words"].Value, script);
        return new DialogSpeech(line.Number, person, voice, face, [.. pages.Select(page => IsSoft(page) ? Soften(page) : page)]);

        bool IsSoft(BilingualText page) => how.Contains(Whisper) || (person is { whispers: true } && !IsShouted(page));
    }

    /// <summary>Creates a node from some of the pages, for the dialogues of this person.</summary>
    public TextNode ToNode(string talker, IEnumerable<BilingualText> pages)
    {
        BilingualText words = Join(pages);
        if (IsPlayer) return new Response { Texts = words, Expression = Face };
        if (IsBy(talker)) return new Entry { Texts = words, Expression = Face };
        return new AnonymousEntryNode { Texts = words, Expression = Face, Person = Person, SpeakerName = Voice ?? default };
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
    private static BilingualText Soften(BilingualText page) => new(SpeechBox.Whispered(page.Indonesia), SpeechBox.Whispered(page.English));

    /// <summary>Parses the name of a voice, which can have a translation: "Suara dari dapur | A voice from the kitchen".</summary>
    private static BilingualText ReadVoice(string name) => name.Contains('|') ? BilingualText.Parse(name) : new BilingualText(name, name);

    private static Expression ReadFace(string word)
    {
        if (word == "") return Expression.Normal;
        return s_faces.Contains(word)
            ? Enum.Parse<Expression>(word, ignoreCase: true)
            : throw new FormatException($"\"{word}\" is no face. There are {string.Join(", ", s_faces)}");
    }

    private static IEnumerable<BilingualText> ReadPages(ScriptLine line, string words, ContentScript script)
    {
        var reader = new BilingualTextReader(script);
        ScriptLine[] pages = [line with { Text = words }, .. line.All];
        for (int i = words == "" && pages.Length > 1 ? 1 : 0; i < pages.Length; i++)
        {
            if (i > 0 && IsNoPage(pages[i].Text, script))
            {
                script.AddFault(pages[i].Number, $"is indented too far: it would be another page of line {line.Number}");
            }
            ScriptLine page = pages[i];
            yield return reader.ReadPage(page, i + 1 < pages.Length && BilingualTextReader.IsEnglish(pages[i + 1]) ? pages[++i] : null);
        }
    }

    private static bool IsNoPage(string text, ContentScript script) =>
        text[0] is '*' or '>' or '=' || text.StartsWith("->", StringComparison.Ordinal)
        || Beginning.Match(text) is { Success: true } speech
            && script.Names.All<ActorData>().Any(person => person.name == speech.Groups["name"].Value);

    /// <summary>Matches a spoken line, such as Bu Nina (senang): Nduk!</summary>
    [GeneratedRegex("""^("(?<voice>[^"]+)"|(?<name>[^:("]+?)) *(\((?<face>[^)]*)\))? *: *(?<words>.*)$""", RegexOptions.ExplicitCapture)]
    private static partial Regex Beginning { get; }
}
