using actor;
using environment;
using localization;

namespace time.tests;

public sealed class ScheduleTests : IDisposable
{
    private const string Place = """
        {
          "name": "so_Scene - Warteg", "id": 4, "placeName": "Warteg | Food Stall",
          "layout": { "start": [8, 8], "light": "Day", "spots": { "Nina": { "at": [8, 8] } }, "things": [], "walk": ["..#."] }
        }
        """;

    private const string Activities = """
        [{ "name": "PULANG" }, { "name": "Meja", "scene": "so_Scene - Warteg", "nodes": [{ "at": [24, 8] }] }]
        """;

    private const string Person = """
        {
          "name": "Nina", "is": "villager", "id": 9, "look": "bu-nina",
          "bio": "Masak dulu. | Food first.",
          "week": { "Mon, Tue, Wed, Thu, Fri": ["06:00 Warteg", "12:00 Meja", "21:00 PULANG"], "Sat, Sun": ["09:00 Warteg"] }
        }
        """;

    private readonly TestStage _testStage = new();

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Theory]
    [InlineData("03:00", "06:00")]    // the first entry also holds earlier
    [InlineData("11:59", "06:00")]
    [InlineData("12:00", "12:00")]
    [InlineData("23:59", "21:00")]
    [InlineData("01:30", "21:00")]    // the last entry holds after midnight
    public void Schedule_returns_the_entry_for_the_current_time(string now, string entry)
    {
        string[] hours = ["06:00", "12:00", "21:00"];
        var schedule = new ScheduleData([.. hours.Select(hour => new ScheduleEntry(Time.Parse(hour), null, null))]);

        Assert.Equal(entry, $"{schedule.CurrentEntry(Time.Parse(now)).time}");
    }

    [Theory]
    [InlineData("", "", null)]
    [InlineData("Fri\"", "Fri, Sat\"", "\"Nina\", week: needs one schedule for Sat, not 2")]
    [InlineData("Sat, Sun", "Sat", "\"Nina\", week: needs one schedule for Sun, not 0")]
    [InlineData("12:00", "05:00", "\"Nina\", week.Mon, Tue, Wed, Thu, Fri[1]: is not later than the entry before it")]
    [InlineData("\"Nina\", \"is\"", "\"Mama\", \"is\"", "\"Mama\", week.Mon, Tue, Wed, Thu, Fri[0]: there is no spot for Mama in \"so_Scene - Warteg\"")]
    [InlineData("09:00 Warteg", "09:00 Wartek", "\"Nina\", week.Sat, Sun[0]: there is no \"Wartek\" in places. Did you mean \"Warteg\"?")]
    [InlineData("09:00 Warteg", "09:00", "\"Nina\", week.Sat, Sun[0]: \"09:00\" is not a time and a place like 07:30 Toko Furniture")]
    [InlineData("[24, 8]", "[56, 8]", "\"Meja\", nodes[0]: nobody can walk there from the start of the place")]
    public async Task Errors_in_a_weekly_schedule_are_reported(string original, string replacement, string? fault)
    {
        const string gradient = """{ "name": "Day", "stops": { "06:00": "#FFFFFF" } }""";
        (string Folder, string Text)[] files = [("places", Place), ("activities", Activities), ("actors", Person), ("gradients", gradient)];
        foreach ((string folder, string text) in files)
        {
            string path = Path.Combine(Directory.CreateDirectory(Path.Combine(_testStage.Folder, folder)).FullName, "all.json");
            File.WriteAllText(path, original == "" ? text : text.Replace(original, replacement));
        }
        ContentStore content = new ContentStore(_testStage.Folder, new Log()).File(_testStage.Stage.Pictures.Get, _ => false)
            .Kind<SceneData>("places", prefix: SceneData.Prefix).Kind<Gradient>("gradients")
            .Kind<ActivityData>("activities").Kind<ActorData>("actors")
            .Choice<ActorData>(new Dictionary<string, Type> { ["villager"] = typeof(NPCData) })
            .Value(BilingualText.Parse).Value(Time.Parse).Value(ScheduleEntry.Parse).Value(folder => new WallPieces(folder))
            .Check<ActivityData>(ActivityData.Validate).Check<NPCData>(ScheduleValidator.Validate);

        IReadOnlyList<string> faults = await content.Load();

        Assert.Equal(fault is null ? [] : [fault], faults.Select(text => text[(text.IndexOf(", ") + 2)..]).Distinct().Take(1));
    }
}
