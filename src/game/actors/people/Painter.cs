namespace actor;

/// <summary>
/// Puts people together from their parts, the lowest layer first. All that it gives is the text of an SVG.
/// Parts of the head are drawn in a space of their own, the same for every body, and then moved onto the neck.
/// </summary>
internal sealed class Painter(PeopleTable table, PartBox parts)
{
    /// <summary>What a talk shows of somebody.</summary>
    public static readonly Rect Bust = new(0, 0, 620, 860);

    /// <summary>The player, who dresses piece by piece, is seen down to her shoes.</summary>
    public static readonly Rect FullLength = new(0, 0, 620, 1500);
    public static readonly Rect Round = new(0, 0, 128, 128);

    /// <summary>As much as one sees of somebody in a hairdresser's chair.</summary>
    public static readonly Rect Seated = new(0, 0, 620, 800);

    // Villagers speak from the left, so they look to the right.
    public string Portrait(Person person, Expression face) =>
        Svg(Bust, $"""<g transform="translate(620 0) scale(-1 1)">{Whole(person, face)}</g>""");

    public string Icon(Person person) => Icon(person, Whole(person, Expression.Normal));

    /// <summary>The same of the player in these costumes.</summary>
    public string Icon(Person wearer, IReadOnlyList<Costume> costumes) => Icon(wearer, Whole(wearer, Expression.Normal, costumes));

    private string Icon(Person person, string drawn) => Svg(Round, $"""
        <clipPath id="icon-c"><circle cx="64" cy="64" r="61"/></clipPath>
        <circle cx="64" cy="64" r="61" fill="{person.Icon}"/>
        <g clip-path="url(#icon-c)"><g transform="{table.IconPlace[person.Body]}">{drawn}</g></g>
        <circle cx="64" cy="64" r="61" fill="none" stroke="#FFF6E5" stroke-width="5"/>
        <circle cx="64" cy="64" r="63" fill="none" stroke="#D9A871" stroke-width="1.5"/>
        """);

    /// <summary>The player in these costumes, the lowest layer first, down to her shoes.</summary>
    public string Dressed(Person wearer, Expression face, IReadOnlyList<Costume> costumes) =>
        Svg(FullLength, Whole(wearer, face, costumes));

    /// <summary>One costume alone, for the shop. Hair sits on a head without a face.</summary>
    public string CostumeIcon(Person wearer, Costume costume)
    {
        Person dressed = In(costume, wearer);
        string head = costume.Worn == CostumeLayer.Hair ? Head(dressed, [$"{wearer.Body}-head"]) : "";
        (float left, float top, float side) = (costume.View[0], costume.View[1], costume.View[2]);
        return Svg(Round, $"""
            <g transform="scale({Round.Width / side}) translate({-left} {-top})">
            {Behind(dressed, costume)}{head}{Before(dressed, costume)}
            </g>
            """);
    }

    /// <summary>One costume on the tailor's dummy: her own body in straw, with a smile that somebody has drawn on it.</summary>
    public string Dummy(Person wearer, Costume costume)
    {
        Person straw = wearer with { Colours = new(wearer.Colours) { ["skin"] = "gading" } };
        Person dressed = In(costume, straw);
        bool isHair = costume.Worn == CostumeLayer.Hair;
        return Svg(isHair ? Seated : FullLength,
            Behind(dressed, costume)
            + Bare(straw)
            + Body(straw, isHair ? ["dummy-cape"] : ["dummy-joints"])
            + Head(straw, ["dummy-face"])
            + Before(dressed, costume));
    }

    /// <summary>The layers of somebody's figure in the world, the lowest first.</summary>
    public static IReadOnlyList<FigureLayer> Figure(Person person)
    {
        string x = person.Body;
        IEnumerable<string> names = [$"{x}-base", .. Under(person), .. Worn(person), $"{x}-hair-{person.Hair}", .. Over(person)];
        return [.. names.Select(name => new FigureLayer(name, person.Colours))];
    }

    /// <inheritdoc cref="Figure(Person)"/>
    public static IReadOnlyList<FigureLayer> Figure(Person wearer, IReadOnlyList<Costume> costumes)
    {
        var bare = new FigureLayer($"{wearer.Body}-base", wearer.Colours);
        return [bare, .. costumes.Select(costume => new FigureLayer(PartOf(wearer, costume), In(costume, wearer).Colours))];
    }

    /// <summary>A piece of the sheet with the limbs of a figure: straight ones lie in the room "world", others in "bent".</summary>
    public string Limbs(string room, IEnumerable<FigureLayer> figure, Rect piece) =>
        Svg(piece, string.Concat(figure.Select(layer => parts.Paint(room, layer.Part, layer.Colours))));

    /// <summary>Something that a figure holds, in the colours of its owner.</summary>
    public string Thing(string name, IReadOnlyDictionary<string, string> colours, Rect bounds) =>
        Svg(bounds, parts.Paint("things", name, colours));

    private string Whole(Person person, Expression face)
    {
        string hair = $"{person.Body}-hair-{person.Hair}";
        return Head(person, [$"{hair}-back"])
            + Body(person, Worn(person).Select(piece => $"{piece}-back")) // an umbrella, a guitar on the back
            + Bare(person)
            + Face(person, face)
            + Body(person, Worn(person))
            + Head(person, [$"{hair}-front", .. Over(person)]);
    }

    private string Whole(Person wearer, Expression face, IReadOnlyList<Costume> costumes) =>
        string.Concat(costumes.Select(costume => Behind(In(costume, wearer), costume)))
        + Bare(wearer)
        + Face(wearer, face)
        + string.Concat(costumes.Select(costume => Before(In(costume, wearer), costume)));

    private string Bare(Person person) => Body(person, [$"{person.Body}-body"]) + Head(person, [$"{person.Body}-head"]);

    private string Face(Person person, Expression face) =>
        Head(person, ["face-defs", .. table.Faces[person.Body][face], .. Under(person)]);

    internal string Behind(Person dressed, Costume costume) =>
        costume.Worn == CostumeLayer.Hair ? Head(dressed, [$"{PartOf(dressed, costume)}-back"]) : "";

    internal string Before(Person dressed, Costume costume) =>
        costume.Worn == CostumeLayer.Hair
            ? Head(dressed, [$"{PartOf(dressed, costume)}-front"])
            : Body(dressed, [PartOf(dressed, costume)]);

    internal string Head(Person person, IEnumerable<string> names) =>
        Group(table.HeadPlace[person.Body], string.Concat(names.Select(name => Feature(person, name))));

    /// <summary>A part of the head, or the one that he has instead of it.</summary>
    private string Feature(Person person, string name)
    {
        string drawn = parts.Paint("head", person.Swap.GetValueOrDefault(name, name), person.Colours);
        bool isResized = person.Eyes != 1 && name.Contains("-eyes-");
        return isResized ? Group($"translate(300 278) scale({person.Eyes}) translate(-300 -278)", drawn) : drawn;
    }

    internal string Body(Person person, IEnumerable<string> names)
    {
        string drawn = string.Concat(names.Select(name => parts.Paint("body", name, person.Colours)));
        return person.Girth == 1 ? drawn : Group($"translate(318 0) scale({person.Girth} 1) translate(-318 0)", drawn);
    }

    /// <summary>A costume brings its own colours; skin and hair stay hers.</summary>
    internal static Person In(Costume costume, Person wearer)
    {
        var colours = new Dictionary<string, string>(costume.Colours);
        foreach (string own in (ReadOnlySpan<string>)["skin", "hair"])
        {
            if (wearer.Colours.TryGetValue(own, out string? colour)) colours.TryAdd(own, colour);
        }
        return wearer with { Colours = colours };
    }

    private static string PartOf(Person wearer, Costume costume) => $"{wearer.Body}-{costume.Part}";
    private static IEnumerable<string> Worn(Person person) => person.Wear.Select(piece => $"{person.Body}-{piece}");
    private static IEnumerable<string> Under(Person person) => person.Extras.Where(static extra => extra is ['x', '-', ..]);
    private static IEnumerable<string> Over(Person person) => person.Extras.Where(static extra => extra is ['o', '-', ..]);

    internal static string Group(string transform, string drawn) =>
        drawn.Length == 0 ? "" : $"""<g transform="{transform}">{drawn}</g>""";

    internal static string Svg(Rect view, string drawn) => $"""
        <svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink"
            viewBox="{view.X} {view.Y} {view.Width} {view.Height}">
        {drawn}
        </svg>
        """;
}
