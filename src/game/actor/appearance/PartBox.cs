using System.Text.RegularExpressions;

namespace actor;

/// <summary>
/// The SVG parts that people are composed of. Colours are placeholders in them, such as <c>@top-shade</c>, which are replaced by
/// those of each person.
/// </summary>
internal sealed partial class PartBox(string folder, PeopleTable table)
{
    private const string Pattern = "@pattern";

    private static readonly string[] Shades = ["", "-shade", "-light", "-line"];

    private readonly HashSet<string> _files =
        Directory.Exists(folder) ? [.. Directory.EnumerateFiles(folder, "*.part", SearchOption.AllDirectories)] : [];

    private readonly Dictionary<string, MatchCollection> _words = [];

    /// <summary>Whether one of these subfolders contains the part: head, body, world, bent or things.</summary>
    public bool Has(string name, params ReadOnlySpan<string> rooms)
    {
        foreach (string room in rooms)
        {
            if (_files.Contains(FileOf(room, name))) return true;
        }
        return false;
    }

    /// <summary>Finds colour placeholders that no table defines. Parts with such a placeholder can't be drawn.</summary>
    public IEnumerable<string> Mistakes() =>
        from file in _files.AsParallel().AsOrdered()
        from word in ColourWord.Matches(File.ReadAllText(file)).DistinctBy(static word => word.Value)
        where word.Value != Pattern && !table.Defaults.ContainsKey(word.Groups[1].Value)
        select $"{Path.GetRelativePath(Path.GetDirectoryName(folder)!, file).Replace('\\', '/')}: there is no colour placeholder '{word}'";

    /// <summary>Returns the SVG text of a part in these colours, or an empty text if the subfolder doesn't contain it.</summary>
    /// <param name="room">Subfolder of the part.</param>
    /// <param name="name">File name without extension.</param>
    /// <param name="colours">Name of the colour for each placeholder.</param>
    /// <param name="pattern">Print of the cloth, which replaces <c>@pattern</c>.</param>
    public string Paint(string room, string name, IReadOnlyDictionary<string, string> colours, string pattern = "none")
    {
        string file = FileOf(room, name);
        return _files.Contains(file)
            ? ColourWord.Replace(File.ReadAllText(file), word => word.Value == Pattern ? pattern : Shade(word, colours))
            : "";
    }

    /// <summary>Names of the colours that a part has with these settings.</summary>
    public IEnumerable<string> ColoursOf(string room, string name, IReadOnlyDictionary<string, string> colours)
    {
        string file = FileOf(room, name);
        if (!_words.TryGetValue(file, out MatchCollection? words)) _words[file] = words = ColourWord.Matches(File.ReadAllText(file));
        return words.Select(word => ColourOf(word, colours)).Distinct();
    }

    // Matches the whole placeholder. Otherwise @top would replace the start of @top-line.
    [GeneratedRegex("@([a-z]+)(-shade|-light|-line)?")]
    private static partial Regex ColourWord { get; }

    private string Shade(Match word, IReadOnlyDictionary<string, string> colours) =>
        table.Colours[ColourOf(word, colours)][Array.IndexOf(Shades, word.Groups[2].Value)];

    private string ColourOf(Match word, IReadOnlyDictionary<string, string> colours) =>
        colours.GetValueOrDefault(word.Groups[1].Value) ?? table.Defaults[word.Groups[1].Value];

    private string FileOf(string room, string name) => Path.Combine(folder, room, name + ".part");
}
