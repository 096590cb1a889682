using System.Text.RegularExpressions;

namespace actor;

/// <summary>
/// The pieces of drawings that people are put together from. Cloth, hair and skin stand in them as words like
/// <c>@top-shade</c>, which every person fills with his own colours.
/// </summary>
internal sealed partial class PartBox(string folder, PeopleTable table)
{
    private const string Pattern = "@pattern";

    private static readonly string[] Shades = ["", "-shade", "-light", "-line"];

    private readonly HashSet<string> _files =
        Directory.Exists(folder) ? [.. Directory.EnumerateFiles(folder, "*.part", SearchOption.AllDirectories)] : [];

    private readonly Dictionary<string, MatchCollection> _words = [];

    /// <summary>Whether one of these rooms (head, body, world, bent, things) has the part.</summary>
    public bool Has(string name, params ReadOnlySpan<string> rooms)
    {
        foreach (string room in rooms)
        {
            if (_files.Contains(FileOf(room, name))) return true;
        }
        return false;
    }

    /// <summary>Colours that no table knows: whoever wears such a part could not be drawn.</summary>
    public IEnumerable<string> Mistakes() =>
        from file in _files.AsParallel().AsOrdered()
        from word in ColourWord.Matches(File.ReadAllText(file)).DistinctBy(static word => word.Value)
        where word.Value != Pattern && !table.Defaults.ContainsKey(word.Groups[1].Value)
        select $"{Path.GetRelativePath(Path.GetDirectoryName(folder)!, file).Replace('\\', '/')}: there is no colour word '{word}'";

    /// <summary>The part in these colours; nothing if this room does not have it.</summary>
    /// <param name="room">Where it lies.</param>
    /// <param name="name">What it is called.</param>
    /// <param name="colours">What stands for each colour word.</param>
    /// <param name="pattern">What its cloth is printed with: it stands in the part as <c>@pattern</c>.</param>
    public string Paint(string room, string name, IReadOnlyDictionary<string, string> colours, string pattern = "none")
    {
        string file = FileOf(room, name);
        return _files.Contains(file)
            ? ColourWord.Replace(File.ReadAllText(file), word => word.Value == Pattern ? pattern : Shade(word, colours))
            : "";
    }

    /// <summary>The colours that a part takes from whoever has it.</summary>
    public IEnumerable<string> ColoursOf(string room, string name, IReadOnlyDictionary<string, string> colours)
    {
        string file = FileOf(room, name);
        if (!_words.TryGetValue(file, out MatchCollection? words)) _words[file] = words = ColourWord.Matches(File.ReadAllText(file));
        return words.Select(word => ColourOf(word, colours)).Distinct();
    }

    // The whole word at once, or @top would eat the start of @top-line.
    [GeneratedRegex("@([a-z]+)(-shade|-light|-line)?")]
    private static partial Regex ColourWord { get; }

    private string Shade(Match word, IReadOnlyDictionary<string, string> colours) =>
        table.Colours[ColourOf(word, colours)][Array.IndexOf(Shades, word.Groups[2].Value)];

    private string ColourOf(Match word, IReadOnlyDictionary<string, string> colours) =>
        colours.GetValueOrDefault(word.Groups[1].Value) ?? table.Defaults[word.Groups[1].Value];

    private string FileOf(string room, string name) => Path.Combine(folder, room, name + ".part");
}
