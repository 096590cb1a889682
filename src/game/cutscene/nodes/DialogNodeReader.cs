using actor;
using dialog;
using quest;
using rules;

namespace cutscene;

/// <summary>Converts lines and questions of a script to steps.</summary>
internal static class DialogNodeReader
{
    private const int LongestCall = 60;

    /// <summary>Spoken texts that begin with a ~. All others begin with the speaker's name.</summary>
    public static (string Example, Func<SentenceArguments, CutsceneLine, CutsceneNode> Read)[] Blocks { get; } =
    [
        ("PERSON calls", static (args, line) => new CallOut(args.Get<Role>(0), line.ReadWords(LongestCall))),
        ("the wish of ANTAGONIST leads on", static (args, line) => LeadOn(args.Get<AntagonistData>(0), line.ReadWays())),
    ];

    public static DialogText Say(DialogSpeech speech) => speech.IsPlayer
        ? new DialogResponse { Texts = DialogSpeech.Join(speech.Pages), Expression = speech.Face }
        : new DialogEntry
        {
            Texts = DialogSpeech.Join(speech.Pages),
            Expression = speech.Face,
            Person = speech.Person,
            SpeakerName = speech.Voice ?? default,
        };

    /// <param name="speech">The question.</param>
    /// <param name="answers">The answers that the player can give.</param>
    /// <param name="seconds">Time limit, or 0 for none.</param>
    /// <param name="silence">Steps for when the player hasn't answered in time.</param>
    public static DialogChoice Ask(DialogSpeech speech, IReadOnlyList<CutsceneAnswer> answers, float seconds, Sequence? silence) =>
        new(Say(speech), answers) { Seconds = seconds, Silence = silence };

    /// <summary>Reads which kind of demanded item leads to which part, as in <c>Makanan -> lapar</c>.</summary>
    private static PlayDialogAntagonist LeadOn(AntagonistData person, IReadOnlyList<(string Sort, GoOnWith Way)> ways)
    {
        if (ways.FirstOrDefault(static way => !Enum.IsDefined(typeof(AntagonistItemType), way.Sort)) is { Sort: { } unknown })
        {
            throw new FormatException($"\"{unknown}\" is no demand. There are {string.Join(", ", Enum.GetNames<AntagonistItemType>())}");
        }
        return new(person, For(AntagonistItemType.Makanan), For(AntagonistItemType.Barang), For(AntagonistItemType.Tangkapan));

        GoOnWith? For(AntagonistItemType sort) => ways.FirstOrDefault(way => way.Sort == $"{sort}").Way;
    }
}
