using System.Text.RegularExpressions;
using actor;

namespace minigame;

/// <summary>
/// Draws the player character with a gesture of the arms, as SVG: first the body, then the arms. In the portrait that it starts
/// from, the arms are behind the back, so body and clothes are clipped along the trunk.
/// </summary>
internal sealed partial class GesturePainter(PersonPainter painter, PartBox parts, Person person, IReadOnlyList<Costume> wornCostumes)
{
    private const string Subfolder = "character";

    // Outer garments without sleeves. They leave the sleeves of the top visible.
    private static readonly string[] s_sleeveless = ["outer-rompi", "outer-celemek"];

    /// <summary>Returns the SVG of the body with its clothes and hair, without the arms.</summary>
    /// <param name="gesture">The pose.</param>
    /// <param name="face">Names of the parts of the face.</param>
    /// <param name="foot">Which foot of a sitting figure is in front, 1 or 2.</param>
    public string Body(Gesture gesture, IEnumerable<string> face, int foot)
    {
        string posture = gesture.sits ? "sits" : "stands";
        IEnumerable<Costume> clothes = wornCostumes.Where(static costume => costume.Worn < CostumeLayer.Outer).Where(IsVisible);
        IEnumerable<Costume> jackets = wornCostumes.Where(static costume => costume.Worn == CostumeLayer.Outer);
        return DefineClipPath("trunk-body", posture) + DefineClipPath("trunk-clothes", posture) + DefineClipPath("trunk-jacket", posture)
            + Rotated(gesture, Hair(painter.BackLayer) + Clipped("trunk-body", painter.Body(person, [$"{person.Body}-body"])))
            + (gesture.sits ? SittingLegs(foot) : "")
            + Rotated(gesture, painter.Head(person, [$"{person.Body}-head"])
                + painter.Head(person, ["face-defs", .. face])
                + Clipped("trunk-clothes", string.Concat(clothes.Select(Draw)))
                + Clipped("trunk-jacket", string.Concat(jackets.Select(Draw)))
                + Hair(painter.FrontLayer));

        // SittingLegs draws the lower garments of a sitting figure.
        bool IsVisible(Costume costume) => costume.Worn is CostumeLayer.Top or CostumeLayer.Dress || !gesture.sits;
    }

    /// <summary>Returns the SVG of the arms with their sleeves, and of the fishing rod in the hands.</summary>
    /// <param name="gesture">The pose.</param>
    /// <param name="rod">Quality of the fishing rod in the hands, or null for none.</param>
    public string Arms(Gesture gesture, int? rod)
    {
        Costume? garment = wornCostumes.LastOrDefault(static costume =>
            costume.Worn is CostumeLayer.Top or CostumeLayer.Dress or CostumeLayer.Outer && !s_sleeveless.Contains(costume.Part));
        (string defs, string pattern) = PatternOf(garment);
        var colors = new Dictionary<string, string>(ColorsOf(garment));
        if (garment is not null && colors.TryGetValue($"{garment.Worn}".ToLowerInvariant(), out string? sleeveColor))
        {
            colors["top"] = sleeveColor;
        }

        return defs + Rotated(gesture,
            parts.GetSvg(Subfolder, $"{gesture}-arms{(WearsScarf ? "-long" : "")}", colors, pattern)
            + (WearsScarf ? Hair(painter.FrontLayer) : "") // the scarf hangs over the shoulders
            + (rod is null ? "" : parts.GetSvg(Subfolder, $"{gesture}-rod-{rod}", colors))
            + parts.GetSvg(Subfolder, $"{gesture}-hands", colors));
    }

    // With a headscarf, sleeves and hems are long.
    private bool WearsScarf =>
        wornCostumes.Any(static costume => costume.Worn == CostumeLayer.Hair && costume.Colours.ContainsKey("scarf"));

    /// <summary>The legs of a sitting figure from the front, in the fabric of the garment that covers them.</summary>
    private string SittingLegs(int foot)
    {
        Costume? garment = wornCostumes.LastOrDefault(static costume =>
            costume.Worn is CostumeLayer.Trousers or CostumeLayer.Skirt or CostumeLayer.Dress);
        string shape = garment?.Worn switch { CostumeLayer.Dress => "dress", CostumeLayer.Skirt => "skirt", _ => "pants" };
        (string defs, string pattern) = shape == "pants" ? ("", "none") : PatternOf(garment);
        return defs + parts.GetSvg(Subfolder, $"lap-{shape}{(WearsScarf ? "-long" : "")}-{foot}", ColorsOf(garment), pattern);
    }

    private Dictionary<string, string> ColorsOf(Costume? garment) =>
        garment is null ? person.Colours : PersonPainter.WithCostumeColors(garment, person).Colours;

    private string Hair(Func<Person, Costume, string> draw) => string.Concat(
        wornCostumes.Where(static costume => costume.Worn == CostumeLayer.Hair)
            .Select(costume => draw(PersonPainter.WithCostumeColors(costume, person), costume)));

    private string Draw(Costume costume) => painter.FrontLayer(PersonPainter.WithCostumeColors(costume, person), costume);

    /// <summary>The printed pattern of a garment: its SVG definitions, and the fill that refers to them.</summary>
    private (string Defs, string Fill) PatternOf(Costume? garment)
    {
        string svg = garment is null ? "" : Draw(garment);
        return Pattern.Match(svg) is { Success: true } match
            ? (string.Concat(Defs.Matches(svg).Select(static defs => defs.Value)), $"url(#{match.Groups[1].Value})")
            : ("", "none");
    }

    private string DefineClipPath(string shape, string posture) =>
        $"""<clipPath id="{shape}">{parts.GetSvg(Subfolder, $"{shape}-{posture}", person.Colours)}</clipPath>""";

    private static string Clipped(string shape, string svg) => $"""<g clip-path="url(#{shape})">{svg}</g>""";

    // Rotates around the seat.
    private static string Rotated(Gesture gesture, string svg) => PersonPainter.Group($"rotate({gesture.lean} 318 830)", svg);

    [GeneratedRegex("<pattern id=\"([^\"]+)\"")]
    private static partial Regex Pattern { get; }

    [GeneratedRegex("<defs>.*?</defs>", RegexOptions.Singleline)]
    private static partial Regex Defs { get; }
}
