using environment;
using item;
using localization;
using rules;
using time;

namespace cutscene;

/// <summary>
/// Sentences for changes of place and time, and for the player's tasks.
/// Numbers and words in capitals stand for arguments.
/// </summary>
internal static class SceneNodeReader
{
    // Maximum number of letters in a banner or a call, which the player reads while doing something else.
    private const int MaxTextLength = 90;

    private const string Banner = "banner", Enough = "enough", Doors = "doors";

    public static (string Example, Func<SentenceArguments, CutsceneNode> Read)[] Sentences { get; } =
    [
        ("now in PLACE", static args => new MoveScene(args.Get<SceneData>(0))),
        ("it is at least HOUR", static args => new SetMinimumHour(args.Get<Time>(0))),
        ("40 minutes pass", static args => new AdvanceMinutes(args.Get<int>(0))),
        ("it gets dark", static _ => new Darken(Darkness.Shade)),
        ("it gets light", static _ => new Darken(Darkness.None)),
        ("the light goes out", static _ => new Darken(Darkness.Night)),
        ("it stays dry", static _ => new PreventRain()),
        ("it slowly gets HOUR", static args => new AdvanceTimeGradually(args.Get<Time>(0))),
        ("it is HOUR", static args => new SetHour(args.Get<Time>(0))),
    ];

    /// <summary>Tasks of the player. Their texts are in the nested lines.</summary>
    public static (string Example, Func<SentenceArguments, StageDirection, CutsceneNode> Read)[] Blocks { get; } =
    [
        ("she goes to PLACE, then black", static (args, line) =>
            new WaitEnterScene(args.Get<SceneData>(0), ReadTexts(args, line), IsBlackOnArrival: true)),
        ("she goes to PLACE", static (args, line) => new WaitEnterScene(args.Get<SceneData>(0), ReadTexts(args, line))),
        ("she finds SPOT", static (args, line) => new SetGuideDirection(args.Get<Spot>(0), ReadTexts(args, line))),
        ("she looks round, then goes to SPOT", static (args, line) =>
            new ExploreNode(args.Get<Spot>(0), ReadGroups(args, line), ReadTexts(args, line))),
        ("she taps PROP", static (args, line) => new WaitTap(args.Get<StageProp>(0), ReadTexts(args, line))),
        ("she gives ITEM to PERSON", static (args, line) =>
            new GiveItemToNPC(args.Get<ItemData>(0), args.Get<Role>(1), ReadTexts(args, line))),
        ("PLACE is closed", static (args, line) => Close(args.Get<SceneData>(0), line.ReadText(MaxTextLength))),
        ("lesson NAME", static (args, line) => new TutorialNode(ReadTutorialName(args[0]), ReadTexts(args, line))),
    ];

    private static string ReadTutorialName(string name) =>
        CutsceneTutorials.Find(name) is not null ? name : throw new FormatException($"there is no tutorial \"{name}\"");

    /// <summary>Rejects a place with several doors: it may be on the way to others.</summary>
    private static ClosePlace Close(SceneData place, BilingualText reason) => place.doors is [_]
        ? new ClosePlace(place, reason)
        : throw new FormatException($"{place} is on the way to other places and cannot be closed");

    /// <summary>Reads which groups lead to which part, as in <c>Bu Nina, Olivia -> tempe</c>.</summary>
    private static ExploreGroup[] ReadGroups(SentenceArguments args, StageDirection line) =>
    [
        .. line.ReadLinks().Select(entry =>
            new ExploreGroup([.. entry.Label.Split(',', StringSplitOptions.TrimEntries).Select(args.Get<Role>)], entry.Link)),
    ];

    /// <summary>
    /// Reads the banner, the thought at locked doors, and the calls, which are labelled by moment and actor: "far off, Mama".
    /// </summary>
    private static TutorialLines ReadTexts(SentenceArguments args, StageDirection line)
    {
        IReadOnlyList<(string Label, BilingualText Text)> texts = line.ReadTexts(MaxTextLength);
        return new TutorialLines
        {
            Banner = Find(Banner),
            ContinueBanner = Find(Enough),
            LockedDoorText = Find(Doors),
            Calls = [.. texts.Where(static text => text.Label is not (Banner or Enough or Doors)).Select(ReadCall)],
        };

        BilingualText? Find(string label) =>
            texts.Where(text => text.Label == label).Select(static text => (BilingualText?)text.Text).FirstOrDefault();

        (string, Role, BilingualText) ReadCall((string Label, BilingualText Text) text)
        {
            int comma = text.Label.LastIndexOf(", ", StringComparison.Ordinal);
            string moment = comma < 0 ? "" : text.Label[..comma];
            return (moment, args.Get<Role>(comma < 0 ? text.Label : text.Label[(comma + 2)..]), text.Text);
        }
    }
}
