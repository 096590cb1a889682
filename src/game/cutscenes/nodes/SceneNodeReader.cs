using environment;
using item;
using localization;
using rules;
using time;

namespace cutscene;

/// <summary>Sentences for changes of place and time, and for the player's tasks.</summary>
internal static class SceneWords
{
    // Most letters in a banner or a call, which the player reads while doing something else.
    private const int Room = 90;

    private const string Banner = "banner", Enough = "enough", Doors = "doors";

    public static (string Example, Func<Said, CutsceneNode> Read)[] Sentences { get; } =
    [
        ("now in PLACE", static said => new MoveScene(said.Get<SceneData>(0))),
        ("it is at least HOUR", static said => new LetHoursPass(said.Get<Time>(0))),
        ("40 minutes pass", static said => new LetMinutesPass(said.Get<int>(0))),
        ("it gets dark", static _ => new Darken(Darkness.Shade)),
        ("it gets light", static _ => new Darken(Darkness.None)),
        ("the light goes out", static _ => new Darken(Darkness.Night)),
        ("it stays dry", static _ => new KeepDry()),
        ("it slowly gets HOUR", static said => new LetTimePass(said.Get<Time>(0))),
        ("it is HOUR", static said => new SetHour(said.Get<Time>(0))),
    ];

    /// <summary>Tasks of the player. Their texts are in the nested lines.</summary>
    public static (string Example, Func<Said, SceneLine, CutsceneNode> Read)[] Blocks { get; } =
    [
        ("she goes to PLACE, then black",
            static (said, line) => new WaitEnterScene(said.Get<SceneData>(0), ReadWords(said, line), ExitGameplay: true)),
        ("she goes to PLACE", static (said, line) => new WaitEnterScene(said.Get<SceneData>(0), ReadWords(said, line))),
        ("she finds SPOT", static (said, line) => new SetGuideDirection(said.Get<Spot>(0), ReadWords(said, line))),
        ("she looks round, then goes to SPOT",
            static (said, line) => new LookRound(said.Get<Spot>(0), ReadCompanies(said, line), ReadWords(said, line))),
        ("she taps THING", static (said, line) => new WaitTap(said.Get<StageProp>(0), ReadWords(said, line))),
        ("she gives ITEM to PERSON",
            static (said, line) => new GiveItemToNPC(said.Get<ItemData>(0), said.Get<Role>(1), ReadWords(said, line))),
        ("PLACE is closed", static (said, line) => Close(said.Get<SceneData>(0), line.ReadWords(Room))),
        ("lesson NAME", static (said, line) => new Lesson(FindLesson(said[0]), ReadWords(said, line))),
    ];

    private static string FindLesson(string name) =>
        Lessons.Find(name) is not null ? name : throw new FormatException($"there is no lesson \"{name}\"");

    /// <summary>Rejects a place with several doors: it may be on the way to others.</summary>
    private static ClosePlace Close(SceneData place, Wording reason) => place.doors is [_]
        ? new ClosePlace(place, reason)
        : throw new FormatException($"{place} is on the way to other places and cannot be closed");

    /// <summary>Reads which groups lead to which part, as in <c>Bu Nina, Olivia -> tempe</c>.</summary>
    private static Company[] ReadCompanies(Said said, SceneLine line) =>
    [
        .. line.ReadWays().Select(way =>
            new Company([.. way.Who.Split(',', StringSplitOptions.TrimEntries).Select(said.Get<Role>)], way.Way)),
    ];

    /// <summary>
    /// Reads the banner, the thought at locked doors, and the calls, which are labelled by moment and actor: "far off, Mama".
    /// </summary>
    private static LessonWords ReadWords(Said said, SceneLine line)
    {
        IReadOnlyList<(string Label, Wording Words)> texts = line.ReadTexts(Room);
        return new LessonWords
        {
            Banner = Find(Banner),
            Enough = Find(Enough),
            Doors = Find(Doors),
            Calls = [.. texts.Where(static text => text.Label is not (Banner or Enough or Doors)).Select(ReadCall)],
        };

        Wording? Find(string label) =>
            texts.Where(text => text.Label == label).Select(static text => (Wording?)text.Words).FirstOrDefault();

        (string, Role, Wording) ReadCall((string Label, Wording Words) text)
        {
            int comma = text.Label.LastIndexOf(", ", StringComparison.Ordinal);
            string moment = comma < 0 ? "" : text.Label[..comma];
            return (moment, said.Get<Role>(comma < 0 ? text.Label : text.Label[(comma + 2)..]), text.Words);
        }
    }
}
