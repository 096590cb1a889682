using actor;
using dialog;
using quest;
using rules;

namespace cutscene;

/// <summary>Converts lines and questions of a script to steps.</summary>
internal static class DialogNodeReader
{
    // Maximum number of letters in a text over an actor's head.
    private const int MaxCallLength = 60;

    /// <summary>
    /// Stage directions for dialogues, with a text or a list behind the colon. Lines that begin with the speaker's name are no stage
    /// directions: see <see cref="CreateLine"/>.
    /// </summary>
    public static (string Example, Func<SentenceArguments, StageDirection, CutsceneNode> Read)[] Blocks { get; } =
    [
        ("PERSON calls", static (args, line) => new CallOut(args.Get<Role>(0), line.ReadText(MaxCallLength))),
        ("the wish of ANTAGONIST leads on", static (args, line) => ReadDemandLinks(args.Get<AntagonistData>(0), line.ReadLinks())),
    ];

    public static DialogText CreateLine(DialogSpeech speech) => speech.IsPlayer
        ? new DialogResponse { Texts = DialogSpeech.Join(speech.Pages), Expression = speech.Face }
        : new DialogEntry
        {
            Texts = DialogSpeech.Join(speech.Pages),
            Expression = speech.Face,
            Person = speech.Person,
            SpeakerName = speech.Voice ?? default,
        };

    /// <param name="speech">What the speaker asks.</param>
    /// <param name="answers">The answers, each with the steps that follow it.</param>
    /// <param name="seconds">Time limit, or 0 for none.</param>
    /// <param name="timeoutSteps">Steps for when the player hasn't answered in time.</param>
    public static DialogChoice CreateQuestion(
        DialogSpeech speech, IReadOnlyList<CutsceneAnswer> answers, float seconds, Sequence? timeoutSteps) =>
        new(CreateLine(speech), answers) { Seconds = seconds, TimeoutSteps = timeoutSteps };

    /// <summary>Reads which kind of demanded item leads to which part, as in <c>Makanan -> lapar</c>.</summary>
    private static PlayDialogAntagonist ReadDemandLinks(AntagonistData person, IReadOnlyList<(string ItemType, GoToPart Link)> links)
    {
        string[] itemTypes = Enum.GetNames<AntagonistItemType>();
        foreach ((string itemType, _) in links)
        {
            if (itemTypes.Contains(itemType)) continue;
            throw new FormatException($"\"{itemType}\" is no demand. There are {string.Join(", ", itemTypes)}");
        }
        return new PlayDialogAntagonist(
            person, FindLink(AntagonistItemType.Makanan), FindLink(AntagonistItemType.Barang), FindLink(AntagonistItemType.Tangkapan));

        GoToPart? FindLink(AntagonistItemType itemType) => links.FirstOrDefault(link => link.ItemType == $"{itemType}").Link;
    }
}
