using System.Text.RegularExpressions;
using engine.tests;

namespace core.tests;

/// <summary>What serves every area knows none of them, nobody looks up to the top floor, and every line can be read at a glance.</summary>
public sealed partial class HouseTests
{
    // They may be known to all.
    private static readonly string[] s_basement = ["foundation", "ui", "rules", "systems"];

    private const int LongestLine = 140;

    private static readonly string s_game = Path.Combine(Repository.Folder, "src", "game");

    [Fact]
    public void The_basement_names_no_area()
    {
        string[] areas = [.. Directory.GetDirectories(s_game).Where(static folder => !s_basement.Contains(Path.GetFileName(folder)))];
        HashSet<string> rooms = [.. areas.SelectMany(FilesIn).SelectMany(static file => Find(Room, file))];

        Assert.DoesNotContain(
            s_basement.Where(static folder => folder != "systems").SelectMany(static folder => FilesIn(Path.Combine(s_game, folder))),
            file => Find(Use, file).Any(rooms.Contains));
    }

    [Fact]
    public void Nobody_looks_up_to_the_top_floor() =>
        Assert.DoesNotContain(FilesIn(s_game), static file => !file.Contains("/flows/") && Find(Use, file).Contains("flows"));

    [Fact]
    public void No_line_is_longer_than_an_editor_shows() => Assert.Empty(
        from folder in (string[])["src", "tests", "bench"]
        from file in FilesIn(Path.Combine(Repository.Folder, folder))
        from line in File.ReadLines(file).Index()
        where line.Item.Length > LongestLine && !(folder == "tests" && RowOfData.IsMatch(line.Item))
        select $"{Path.GetFileName(file)}, line {line.Index + 1}");

    private static IEnumerable<string> FilesIn(string folder) => Directory.EnumerateFiles(folder, "*.cs", SearchOption.AllDirectories)
        .Select(static file => file.Replace('\\', '/')).Where(static file => !file.Contains("/obj/") && !file.Contains("/bin/"));

    private static IEnumerable<string> Find(Regex words, string file) =>
        words.Matches(File.ReadAllText(file)).Select(static found => found.Groups[1].Value);

    // A case of a test, or a line that is all text.
    [GeneratedRegex("""^ *(\[InlineData|\$*"|\{ ?"|<)""")]
    private static partial Regex RowOfData { get; }

    [GeneratedRegex(@"^namespace ([\w.]+);", RegexOptions.Multiline)]
    private static partial Regex Room { get; }

    [GeneratedRegex(@"^using ([\w.]+);", RegexOptions.Multiline)]
    private static partial Regex Use { get; }
}
