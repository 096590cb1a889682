using System.Text.RegularExpressions;

namespace actor;

/// <summary>
/// The pieces of drawings that people are put together from. Cloth, hair and skin stand in them as words like
/// <c>@top-shade</c>, which every person fills with his own colours.
/// </summary>
internal sealed partial class PartBox(string folder, PeopleTable table)
{
    private static readonly string[] Shades = ["", "-shade", "-light", "-line"];

    /// <summary>Whether one of these rooms (head, body, world) has the part.</summary>
    public bool Has(string name, params ReadOnlySpan<string> rooms)
    {
        foreach (string room in rooms)
        {
            if (File.Exists(FileOf(room, name))) return true;
        }
        return false;
    }

    /// <summary>The part in these colours; nothing if this room does not have it.</summary>
    public string Paint(string room, string name, IReadOnlyDictionary<string, string> colours)
    {
        string file = FileOf(room, name);
        return File.Exists(file) ? ColourWord.Replace(File.ReadAllText(file), word => Shade(word, colours)) : "";
    }

    // The whole word at once, or @top would eat the start of @top-line.
    [GeneratedRegex("@([a-z]+)(-shade|-light|-line)?")]
    private static partial Regex ColourWord { get; }

    private string Shade(Match word, IReadOnlyDictionary<string, string> colours)
    {
        string slot = word.Groups[1].Value;
        string colour = colours.GetValueOrDefault(slot) ?? table.Defaults[slot];
        return table.Colours[colour][Array.IndexOf(Shades, word.Groups[2].Value)];
    }

    private string FileOf(string room, string name) => Path.Combine(folder, room, name + ".part");
}
