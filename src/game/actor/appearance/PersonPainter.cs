namespace actor;

/// <summary>
/// Composes pictures of people from their parts, lowest layer first, and returns them as SVG text. Parts of the head have their
/// own coordinates, the same for every body, and are then moved onto the neck.
/// </summary>
internal sealed class PersonPainter(PeopleTable table, PartBox parts)
{
    /// <summary>Bounds of a portrait in dialogues.</summary>
    public static readonly Rect Bust = new(0, 0, 620, 860);

    /// <summary>Bounds of the player character's portrait, which shows all her clothes down to the shoes.</summary>
    public static readonly Rect FullLength = new(0, 0, 620, 1500);
    public static readonly Rect Round = new(0, 0, 128, 128);

    /// <summary>Bounds for a hairstyle on the dummy, which is seen like a customer in a hairdresser's chair.</summary>
    public static readonly Rect Seated = new(0, 0, 620, 800);

    // Mirrored: villagers are on the left side of a dialogue, and face right.
    public string Portrait(Person person, Expression face) =>
        Svg(Bust, $"""<g transform="translate(620 0) scale(-1 1)">{Whole(person, face)}</g>""");

    public string Icon(Person person) => Icon(person, Whole(person, Expression.Normal));

    /// <summary>Icon of the player character in these costumes.</summary>
    public string Icon(Person wearer, IReadOnlyList<Costume> costumes) => Icon(wearer, Whole(wearer, Expression.Normal, costumes));

    private string Icon(Person person, string drawn) => Svg(Round, $"""
        <clipPath id="icon-c"><circle cx="64" cy="64" r="61"/></clipPath>
        <circle cx="64" cy="64" r="61" fill="{person.Icon}"/>
        <g clip-path="url(#icon-c)"><g transform="{table.IconPlace[person.Body]}">{drawn}</g></g>
        <circle cx="64" cy="64" r="61" fill="none" stroke="#FFF6E5" stroke-width="5"/>
        <circle cx="64" cy="64" r="63" fill="none" stroke="#D9A871" stroke-width="1.5"/>
        """);

    /// <summary>Portrait of the player character in these costumes, which must be sorted from the lowest layer.</summary>
    public string Dressed(Person wearer, Expression face, IReadOnlyList<Costume> costumes) =>
        Svg(FullLength, Whole(wearer, face, costumes));

    /// <summary>Icon of a single costume for the shop. A hairstyle is shown on a head without a face.</summary>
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

    /// <summary>
    /// A costume on the tailor's dummy, which is the player character's body in straw colours with a painted smile.
    /// </summary>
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

    /// <summary>Layers of a figure in the world, lowest first.</summary>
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

    /// <summary>A section of the sheet with a figure's limbs. Straight limbs are in the subfolder "world", bent ones in "bent".</summary>
    public string Limbs(string room, IEnumerable<FigureLayer> figure, Rect piece) =>
        Svg(piece, string.Concat(figure.Select(layer => parts.Paint(room, layer.Part, layer.Colours))));

    /// <summary>A prop, in the colours of the figure that holds it.</summary>
    public string Thing(string name, IReadOnlyDictionary<string, string> colours, Rect bounds) =>
        Svg(bounds, parts.Paint("things", name, colours));

    private string Whole(Person person, Expression face)
    {
        string hair = $"{person.Body}-hair-{person.Hair}";
        return Head(person, [$"{hair}-back"])
            + Body(person, Worn(person).Select(piece => $"{piece}-back")) // for example a guitar on the back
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

    /// <summary>Draws a part of the head, or the person's replacement for it.</summary>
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

    /// <summary>The wearer in the colours of a costume. Skin and hair keep her own colours unless the costume sets them.</summary>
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
