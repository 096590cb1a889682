using System.Text.RegularExpressions;

namespace core.tests;

/// <summary>What serves every area knows none of them, and nobody looks up to the top floor.</summary>
public sealed partial class HouseTests
{
    // They may be known to all.
    private static readonly string[] s_basement = ["foundation", "ui", "systems"];

    /// <summary>Carries the news of the whole game, and so it names what they are about.</summary>
    private const string Switchboard = "GameEvents.cs";

    private static readonly string s_game = Path.Combine(FindRepository(AppContext.BaseDirectory), "src", "game");

    [Fact]
    public void The_basement_names_no_area()
    {
        string[] areas = [.. Directory.GetDirectories(s_game).Where(static folder => !s_basement.Contains(Path.GetFileName(folder)))];
        HashSet<string> rooms = [.. areas.SelectMany(FilesIn).SelectMany(static file => Find(Room, file))];

        Assert.DoesNotContain(FilesIn(Path.Combine(s_game, "foundation")).Concat(FilesIn(Path.Combine(s_game, "ui"))),
            file => Path.GetFileName(file) != Switchboard && Find(Use, file).Any(rooms.Contains));
    }

    [Fact]
    public void Nobody_looks_up_to_the_top_floor() =>
        Assert.DoesNotContain(FilesIn(s_game), static file => !file.Contains("/flows/") && Find(Use, file).Contains("flows"));

    private static IEnumerable<string> FilesIn(string folder) => Directory.EnumerateFiles(folder, "*.cs", SearchOption.AllDirectories)
        .Select(static file => file.Replace('\\', '/')).Where(static file => !file.Contains("/obj/") && !file.Contains("/bin/"));

    private static IEnumerable<string> Find(Regex words, string file) => words.Matches(File.ReadAllText(file)).Select(static found => found.Groups[1].Value);

    private static string FindRepository(string folder) =>
        File.Exists(Path.Combine(folder, "pelundi.slnx")) ? folder : FindRepository(Path.GetDirectoryName(folder)!);

    [GeneratedRegex(@"^namespace ([\w.]+);", RegexOptions.Multiline)]
    private static partial Regex Room { get; }

    [GeneratedRegex(@"^using ([\w.]+);", RegexOptions.Multiline)]
    private static partial Regex Use { get; }
}
