using actor;
using dialog;
using quest;
using rules;

namespace cutscene;

/// <summary>Makes steps of what is said in a scene, and of what she answers.</summary>
internal static class DialogWords
{
    private const int LongestCall = 60;

    /// <summary>What can stand behind a ~. All else that is said begins with who says it.</summary>
    public static (string Example, Func<Said, SceneLine, CutsceneNode> Read)[] Blocks { get; } =
    [
        ("PERSON calls", static (said, line) => new CallOut(said.Get<Role>(0), line.ReadWords(LongestCall))),
        ("the wish of ANTAGONIST leads on", static (said, line) => LeadOn(said.Get<AntagonistData>(0), line.ReadWays())),
    ];

    public static DialogText Say(TalkSpeech speech) => speech.IsPlayer
        ? new DialogResponse { Texts = TalkSpeech.Join(speech.Pages), Expression = speech.Face }
        : new DialogEntry
        {
            Texts = TalkSpeech.Join(speech.Pages),
            Expression = speech.Face,
            Person = speech.Person,
            SpeakerName = speech.Voice ?? default,
        };

    /// <param name="speech">What she is asked.</param>
    /// <param name="answers">What she can say to that.</param>
    /// <param name="seconds">How long she may think; 0 for as long as she likes.</param>
    /// <param name="silence">What follows when she has said nothing.</param>
    public static DialogChoice Ask(TalkSpeech speech, IReadOnlyList<SceneAnswer> answers, float seconds, Sequence? silence) =>
        new(Say(speech), answers) { Seconds = seconds, Silence = silence };

    /// <summary>The sorts of things, each with a part: <c>Makanan -> lapar</c>.</summary>
    private static PlayDialogAntagonist LeadOn(AntagonistData person, IReadOnlyList<(string Sort, GoOnWith Way)> ways)
    {
        if (ways.FirstOrDefault(static way => !Enum.IsDefined(typeof(AntagonistItemType), way.Sort)) is { Sort: { } unknown })
        {
            throw new FormatException($"nobody demands \"{unknown}\", only {string.Join(", ", Enum.GetNames<AntagonistItemType>())}");
        }
        return new(person, For(AntagonistItemType.Makanan), For(AntagonistItemType.Barang), For(AntagonistItemType.Tangkapan));

        GoOnWith? For(AntagonistItemType sort) => ways.FirstOrDefault(way => way.Sort == $"{sort}").Way;
    }
}
