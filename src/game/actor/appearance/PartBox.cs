using System.Text.RegularExpressions;

namespace actor;

/// <summary>
/// The SVG parts that people are composed of. Colours are placeholders in them, such as <c>@top-shade</c>, which are replaced by
/// those of each person.
/// </summary>
internal sealed partial class PartBox(string folder, PeopleTable table)
{
    private const string Pattern = "@pattern";

    private static readonly string[] s_shadeSuffixes = ["", "-shade", "-light", "-line"];

    private readonly HashSet<string> _files =
        Directory.Exists(folder) ? [.. Directory.EnumerateFiles(folder, "*.part", SearchOption.AllDirectories)] : [];

    private readonly Dictionary<string, MatchCollection> _placeholders = [];

    /// <summary>Whether one of these subfolders contains the part: head, body, world, bent or things.</summary>
    public bool Has(string name, params ReadOnlySpan<string> subfolders)
    {
        foreach (string subfolder in subfolders)
        {
            if (_files.Contains(FileOf(subfolder, name))) return true;
        }
        return false;
    }

    /// <summary>Finds colour placeholders that no table defines. Parts with such a placeholder can't be drawn.</summary>
    public IEnumerable<string> FindFaults() =>
        from file in _files.AsParallel().AsOrdered()
        from placeholder in ColorPlaceholder.Matches(File.ReadAllText(file)).DistinctBy(static placeholder => placeholder.Value)
        where placeholder.Value != Pattern && !table.Defaults.ContainsKey(placeholder.Groups[1].Value)
        let path = Path.GetRelativePath(Path.GetDirectoryName(folder)!, file).Replace('\\', '/')
        select $"{path}: there is no colour placeholder '{placeholder}'";

    /// <summary>Returns the SVG text of a part in these colours, or an empty text if the subfolder doesn't contain it.</summary>
    /// <param name="subfolder">Subfolder of the part.</param>
    /// <param name="name">File name without extension.</param>
    /// <param name="colors">Name of the colour for each placeholder.</param>
    /// <param name="pattern">Print of the cloth, which replaces <c>@pattern</c>.</param>
    public string GetSvg(string subfolder, string name, IReadOnlyDictionary<string, string> colors, string pattern = "none")
    {
        string file = FileOf(subfolder, name);
        if (!_files.Contains(file)) return "";

        string svg = File.ReadAllText(file);
        return ColorPlaceholder.Replace(svg, placeholder => placeholder.Value == Pattern ? pattern : ShadeOf(placeholder, colors));
    }

    /// <summary>Names of the colours that a part has with these settings.</summary>
    public IEnumerable<string> ColorsOf(string subfolder, string name, IReadOnlyDictionary<string, string> colors)
    {
        string file = FileOf(subfolder, name);
        if (!_placeholders.TryGetValue(file, out MatchCollection? placeholders))
        {
            _placeholders[file] = placeholders = ColorPlaceholder.Matches(File.ReadAllText(file));
        }
        return placeholders.Select(placeholder => ColorOf(placeholder, colors)).Distinct();
    }

    // Matches the whole placeholder. Otherwise @top would replace the start of @top-line.
    [GeneratedRegex("@([a-z]+)(-shade|-light|-line)?")]
    private static partial Regex ColorPlaceholder { get; }

    private string ShadeOf(Match placeholder, IReadOnlyDictionary<string, string> colors) =>
        table.Colours[ColorOf(placeholder, colors)][Array.IndexOf(s_shadeSuffixes, placeholder.Groups[2].Value)];

    private string ColorOf(Match placeholder, IReadOnlyDictionary<string, string> colors) =>
        colors.GetValueOrDefault(placeholder.Groups[1].Value) ?? table.Defaults[placeholder.Groups[1].Value];

    private string FileOf(string subfolder, string name) => Path.Combine(folder, subfolder, name + ".part");
}
