using System.Text.RegularExpressions;
using actor;

namespace minigame;

/// <summary>
/// Draws the player with busy hands, in what she wears: first all but her arms, then these. In her usual portrait she has
/// them behind her back, so body and clothes are cut along the trunk.
/// </summary>
internal sealed partial class GesturePainter(Painter painter, PartBox parts, Person her, IReadOnlyList<Costume> worn)
{
    private const string Room = "her";

    // Whoever wears these shows the sleeves of what is under them.
    private static readonly string[] s_sleeveless = ["outer-rompi", "outer-celemek"];

    /// <param name="gesture">How she holds herself.</param>
    /// <param name="face">The parts of her face.</param>
    /// <param name="foot">Sitting she swings her feet: 1 or 2 is in front.</param>
    public string Body(Gesture gesture, IEnumerable<string> face, int foot)
    {
        string posture = gesture.sits ? "sits" : "stands";
        bool isSeen(Costume costume) => costume.Worn is CostumeLayer.Top or CostumeLayer.Dress || !gesture.sits;
        IEnumerable<Costume> clothes = worn.Where(static costume => costume.Worn < CostumeLayer.Outer).Where(isSeen);
        return Clip("trunk-body", posture) + Clip("trunk-clothes", posture) + Clip("trunk-jacket", posture)
            + Leaning(gesture, Hair(painter.Behind) + Clipped("trunk-body", painter.Body(her, [$"{her.Body}-body"])))
            + (gesture.sits ? Lap(foot) : "")
            + Leaning(gesture, painter.Head(her, [$"{her.Body}-head"])
                + painter.Head(her, ["face-defs", .. face])
                + Clipped("trunk-clothes", string.Concat(clothes.Select(Draw)))
                + Clipped("trunk-jacket", string.Concat(worn.Where(static costume => costume.Worn == CostumeLayer.Outer).Select(Draw)))
                + Hair(painter.Before));
    }

    /// <param name="gesture">What her hands do.</param>
    /// <param name="rod">How good her fishing rod is, if she holds one.</param>
    public string Arms(Gesture gesture, int? rod)
    {
        Costume? garment = worn.LastOrDefault(static costume =>
            costume.Worn is CostumeLayer.Top or CostumeLayer.Dress or CostumeLayer.Outer && !s_sleeveless.Contains(costume.Part));
        (string defs, string pattern) = PatternOf(garment);
        var colours = new Dictionary<string, string>(garment is null ? her.Colours : Painter.In(garment, her).Colours);
        if (garment is not null && colours.TryGetValue($"{garment.Worn}".ToLowerInvariant(), out string? cloth)) colours["top"] = cloth;

        return defs + Leaning(gesture,
            parts.Paint(Room, $"{gesture}-arms{(WearsScarf ? "-long" : "")}", colours, pattern)
            + (WearsScarf ? Hair(painter.Before) : "") // it hangs down over her shoulders
            + (rod is null ? "" : parts.Paint(Room, $"{gesture}-rod-{rod}", colours))
            + parts.Paint(Room, $"{gesture}-hands", colours));
    }

    // With a headscarf her sleeves and hems stay down.
    private bool WearsScarf => worn.Any(static costume => costume.Worn == CostumeLayer.Hair && costume.Colours.ContainsKey("scarf"));

    /// <summary>Her legs from the front, in the cloth of what covers them.</summary>
    private string Lap(int foot)
    {
        Costume? cover = worn.LastOrDefault(static costume =>
            costume.Worn is CostumeLayer.Trousers or CostumeLayer.Skirt or CostumeLayer.Dress);
        string shape = cover?.Worn switch { CostumeLayer.Dress => "dress", CostumeLayer.Skirt => "skirt", _ => "pants" };
        (string defs, string pattern) = shape == "pants" ? ("", "none") : PatternOf(cover);
        Dictionary<string, string> colours = cover is null ? her.Colours : Painter.In(cover, her).Colours;
        return defs + parts.Paint(Room, $"lap-{shape}{(WearsScarf ? "-long" : "")}-{foot}", colours, pattern);
    }

    private string Hair(Func<Person, Costume, string> draw) => string.Concat(
        worn.Where(static costume => costume.Worn == CostumeLayer.Hair).Select(costume => draw(Painter.In(costume, her), costume)));

    private string Draw(Costume costume) => painter.Before(Painter.In(costume, her), costume);

    /// <summary>The cloth that a garment is printed with, and what fills a shape with it.</summary>
    private (string Defs, string Fill) PatternOf(Costume? garment)
    {
        string drawn = garment is null ? "" : Draw(garment);
        return Pattern.Match(drawn) is { Success: true } found
            ? (string.Concat(Defs.Matches(drawn).Select(static defs => defs.Value)), $"url(#{found.Groups[1].Value})")
            : ("", "none");
    }

    private string Clip(string shape, string posture) =>
        $"""<clipPath id="{shape}">{parts.Paint(Room, $"{shape}-{posture}", her.Colours)}</clipPath>""";

    private static string Clipped(string shape, string drawn) => $"""<g clip-path="url(#{shape})">{drawn}</g>""";

    // She leans from where she sits.
    private static string Leaning(Gesture gesture, string drawn) => Painter.Group($"rotate({gesture.lean} 318 830)", drawn);

    [GeneratedRegex("<pattern id=\"([^\"]+)\"")]
    private static partial Regex Pattern { get; }

    [GeneratedRegex("<defs>.*?</defs>", RegexOptions.Singleline)]
    private static partial Regex Defs { get; }
}
