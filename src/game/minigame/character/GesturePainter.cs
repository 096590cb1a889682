using System.Text.RegularExpressions;
using actor;

namespace minigame;

/// <summary>
/// Draws the player character with a gesture of the arms, as SVG: first the body, then the arms. In the portrait that it starts
/// from, the arms are behind the back, so body and clothes are clipped along the trunk.
/// </summary>
internal sealed partial class GesturePainter(PersonPainter painter, PartBox parts, Person person, IReadOnlyList<Costume> worn)
{
    private const string Room = "her";

    // Outer garments without sleeves. They leave the sleeves of the top visible.
    private static readonly string[] s_sleeveless = ["outer-rompi", "outer-celemek"];

    /// <param name="gesture">The pose.</param>
    /// <param name="face">Names of the parts of the face.</param>
    /// <param name="foot">Which foot of a sitting figure is in front, 1 or 2.</param>
    public string Body(Gesture gesture, IEnumerable<string> face, int foot)
    {
        string posture = gesture.sits ? "sits" : "stands";
        bool isSeen(Costume costume) => costume.Worn is CostumeLayer.Top or CostumeLayer.Dress || !gesture.sits;
        IEnumerable<Costume> clothes = worn.Where(static costume => costume.Worn < CostumeLayer.Outer).Where(isSeen);
        return Clip("trunk-body", posture) + Clip("trunk-clothes", posture) + Clip("trunk-jacket", posture)
            + Leaning(gesture, Hair(painter.Behind) + Clipped("trunk-body", painter.Body(person, [$"{person.Body}-body"])))
            + (gesture.sits ? Lap(foot) : "")
            + Leaning(gesture, painter.Head(person, [$"{person.Body}-head"])
                + painter.Head(person, ["face-defs", .. face])
                + Clipped("trunk-clothes", string.Concat(clothes.Select(Draw)))
                + Clipped("trunk-jacket", string.Concat(worn.Where(static costume => costume.Worn == CostumeLayer.Outer).Select(Draw)))
                + Hair(painter.Before));
    }

    /// <param name="gesture">The pose.</param>
    /// <param name="rod">Quality of the fishing rod in the hands, or null for none.</param>
    public string Arms(Gesture gesture, int? rod)
    {
        Costume? garment = worn.LastOrDefault(static costume =>
            costume.Worn is CostumeLayer.Top or CostumeLayer.Dress or CostumeLayer.Outer && !s_sleeveless.Contains(costume.Part));
        (string defs, string pattern) = PatternOf(garment);
        var colours = new Dictionary<string, string>(garment is null ? person.Colours : PersonPainter.In(garment, person).Colours);
        if (garment is not null && colours.TryGetValue($"{garment.Worn}".ToLowerInvariant(), out string? cloth)) colours["top"] = cloth;

        return defs + Leaning(gesture,
            parts.Paint(Room, $"{gesture}-arms{(WearsScarf ? "-long" : "")}", colours, pattern)
            + (WearsScarf ? Hair(painter.Before) : "") // the scarf hangs over the shoulders
            + (rod is null ? "" : parts.Paint(Room, $"{gesture}-rod-{rod}", colours))
            + parts.Paint(Room, $"{gesture}-hands", colours));
    }

    // With a headscarf, sleeves and hems are long.
    private bool WearsScarf => worn.Any(static costume => costume.Worn == CostumeLayer.Hair && costume.Colours.ContainsKey("scarf"));

    /// <summary>The legs of a sitting figure from the front, in the fabric of the garment that covers them.</summary>
    private string Lap(int foot)
    {
        Costume? cover = worn.LastOrDefault(static costume =>
            costume.Worn is CostumeLayer.Trousers or CostumeLayer.Skirt or CostumeLayer.Dress);
        string shape = cover?.Worn switch { CostumeLayer.Dress => "dress", CostumeLayer.Skirt => "skirt", _ => "pants" };
        (string defs, string pattern) = shape == "pants" ? ("", "none") : PatternOf(cover);
        Dictionary<string, string> colours = cover is null ? person.Colours : PersonPainter.In(cover, person).Colours;
        return defs + parts.Paint(Room, $"lap-{shape}{(WearsScarf ? "-long" : "")}-{foot}", colours, pattern);
    }

    private string Hair(Func<Person, Costume, string> draw) => string.Concat(
        worn.Where(static costume => costume.Worn == CostumeLayer.Hair)
        .Select(costume => draw(PersonPainter.In(costume, person), costume)));

    private string Draw(Costume costume) => painter.Before(PersonPainter.In(costume, person), costume);

    /// <summary>The printed pattern of a garment: its SVG definitions, and the fill that refers to them.</summary>
    private (string Defs, string Fill) PatternOf(Costume? garment)
    {
        string drawn = garment is null ? "" : Draw(garment);
        return Pattern.Match(drawn) is { Success: true } found
            ? (string.Concat(Defs.Matches(drawn).Select(static defs => defs.Value)), $"url(#{found.Groups[1].Value})")
            : ("", "none");
    }

    private string Clip(string shape, string posture) =>
        $"""<clipPath id="{shape}">{parts.Paint(Room, $"{shape}-{posture}", person.Colours)}</clipPath>""";

    private static string Clipped(string shape, string drawn) => $"""<g clip-path="url(#{shape})">{drawn}</g>""";

    // Rotates around the seat.
    private static string Leaning(Gesture gesture, string drawn) => PersonPainter.Group($"rotate({gesture.lean} 318 830)", drawn);

    [GeneratedRegex("<pattern id=\"([^\"]+)\"")]
    private static partial Regex Pattern { get; }

    [GeneratedRegex("<defs>.*?</defs>", RegexOptions.Singleline)]
    private static partial Regex Defs { get; }
}
