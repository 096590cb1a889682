using System.Text.RegularExpressions;

namespace core.tests;

/// <summary>Checks the dependencies between the folders of the game, and the length of lines.</summary>
public sealed partial class ArchitectureTests
{
    // Folders that know no area of the game. They may use each other, and core, through which areas reach each other.
    private static readonly string[] s_generalFolders = ["foundation", "userInterface", "rules"];

    private const int MaxLineLength = 140;

    private static readonly string s_gameFolder = Path.Combine(Repository.Folder, "src", "game");

    [Fact]
    public void Foundation_and_user_interface_and_rules_use_no_area_but_core()
    {
        // Unlike them, core knows other areas: its interfaces and events name places, items and villagers.
        IEnumerable<string> areas = Directory.GetDirectories(s_gameFolder)
            .Where(static folder => Path.GetFileName(folder) is not "core" and var name && !s_generalFolders.Contains(name));
        HashSet<string> namespaces = [.. areas.SelectMany(FilesIn).SelectMany(static file => FindMatches(NamespaceLine, file))];

        IEnumerable<string> generalFiles = s_generalFolders.SelectMany(static folder => FilesIn(Path.Combine(s_gameFolder, folder)));
        Assert.DoesNotContain(generalFiles, file => FindMatches(UsingLine, file).Any(namespaces.Contains));
    }

    [Fact]
    public void No_folder_uses_flows() =>
        Assert.DoesNotContain(
            FilesIn(s_gameFolder), static file => !file.Contains("/flows/") && FindMatches(UsingLine, file).Contains("flows"));

    [Fact]
    public void No_line_is_longer_than_140_characters() => Assert.Empty(
        from folder in (string[])["src", "tests", "bench"]
        from file in FilesIn(Path.Combine(Repository.Folder, folder))
        from line in File.ReadLines(file).Index()
        where line.Item.Length > MaxLineLength && !(folder == "tests" && DataLine.IsMatch(line.Item))
        select $"{Path.GetFileName(file)}, line {line.Index + 1}");

    private static IEnumerable<string> FilesIn(string folder) => Directory.EnumerateFiles(folder, "*.cs", SearchOption.AllDirectories)
        .Select(static file => file.Replace('\\', '/')).Where(static file => !file.Contains("/obj/") && !file.Contains("/bin/"));

    private static IEnumerable<string> FindMatches(Regex pattern, string file) =>
        pattern.Matches(File.ReadAllText(file)).Select(static match => match.Groups[1].Value);

    // A test case, or a line that contains only text.
    [GeneratedRegex("""^ *(\[InlineData|\$*"|\{ ?"|<)""")]
    private static partial Regex DataLine { get; }

    [GeneratedRegex(@"^namespace ([\w.]+);", RegexOptions.Multiline)]
    private static partial Regex NamespaceLine { get; }

    [GeneratedRegex(@"^using ([\w.]+);", RegexOptions.Multiline)]
    private static partial Regex UsingLine { get; }
}
