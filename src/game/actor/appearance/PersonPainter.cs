namespace actor;

/// <summary>
/// Composes pictures of people from their parts, lowest layer first, and returns them as SVG text. Parts of the head have their
/// own coordinates, the same for every body, and are then moved onto the neck.
/// </summary>
internal sealed class PersonPainter(PeopleTable table, PartBox parts)
{
    /// <summary>Bounds of a portrait in dialogues.</summary>
    public static readonly Rect PortraitBounds = new(0, 0, 620, 860);

    /// <summary>Bounds of the player character's portrait, which shows all her clothes down to the shoes.</summary>
    public static readonly Rect FullLengthBounds = new(0, 0, 620, 1500);
    public static readonly Rect IconBounds = new(0, 0, 128, 128);

    /// <summary>Bounds for a hairstyle on the dummy, which is seen like a customer in a hairdresser's chair.</summary>
    public static readonly Rect HairstyleBounds = new(0, 0, 620, 800);

    // Points in a portrait that stay in place when the eyes or the body are scaled: between the eyes, and on the spine.
    private const int EyesX = 300, EyesY = 278, SpineX = 318;

    // Mirrored: villagers are on the left side of a dialogue, and face right.
    public string Portrait(Person person, Expression expression) =>
        Svg(PortraitBounds, Group($"translate({PortraitBounds.Width} 0) scale(-1 1)", WholePerson(person, expression)));

    public string Icon(Person person) => Icon(person, WholePerson(person, Expression.Normal));

    /// <summary>Icon of the player character in these costumes.</summary>
    public string Icon(Person wearer, IReadOnlyList<Costume> costumes) => Icon(wearer, WholePerson(wearer, Expression.Normal, costumes));

    private string Icon(Person person, string svg) => Svg(IconBounds, $"""
        <clipPath id="icon-c"><circle cx="64" cy="64" r="61"/></clipPath>
        <circle cx="64" cy="64" r="61" fill="{person.Icon}"/>
        <g clip-path="url(#icon-c)"><g transform="{table.IconPlace[person.Body]}">{svg}</g></g>
        <circle cx="64" cy="64" r="61" fill="none" stroke="#FFF6E5" stroke-width="5"/>
        <circle cx="64" cy="64" r="63" fill="none" stroke="#D9A871" stroke-width="1.5"/>
        """);

    /// <summary>Portrait of the player character in these costumes, which must be sorted from the lowest layer.</summary>
    public string PlayerPortrait(Person wearer, Expression expression, IReadOnlyList<Costume> costumes) =>
        Svg(FullLengthBounds, WholePerson(wearer, expression, costumes));

    /// <summary>Icon of a single costume for the shop. A hairstyle is shown on a head without a face.</summary>
    public string CostumeIcon(Person wearer, Costume costume)
    {
        Person dressed = WithCostumeColors(costume, wearer);
        string head = costume.Worn == CostumeLayer.Hair ? Head(dressed, [$"{wearer.Body}-head"]) : "";
        (float left, float top, float side) = (costume.View[0], costume.View[1], costume.View[2]);
        return Svg(IconBounds, $"""
            <g transform="scale({IconBounds.Width / side}) translate({-left} {-top})">
            {BackLayer(dressed, costume)}{head}{FrontLayer(dressed, costume)}
            </g>
            """);
    }

    /// <summary>
    /// A costume on the tailor's dummy, which is the player character's body in straw colours with a painted smile.
    /// </summary>
    public string Dummy(Person wearer, Costume costume)
    {
        Person dummy = wearer with { Colours = new(wearer.Colours) { ["skin"] = "gading" } };
        Person dressed = WithCostumeColors(costume, dummy);
        bool isHair = costume.Worn == CostumeLayer.Hair;
        return Svg(isHair ? HairstyleBounds : FullLengthBounds,
            BackLayer(dressed, costume)
            + BareBody(dummy)
            + Body(dummy, isHair ? ["dummy-cape"] : ["dummy-joints"])
            + Head(dummy, ["dummy-face"])
            + FrontLayer(dressed, costume));
    }

    /// <summary>Layers of a figure in the world, lowest first.</summary>
    public static IReadOnlyList<FigureLayer> Figure(Person person)
    {
        string body = person.Body;
        IEnumerable<string> names =
        [
            $"{body}-base",
            .. ExtrasUnderHair(person),
            .. ClothingOf(person),
            $"{body}-hair-{person.Hair}",
            .. ExtrasOverHair(person),
        ];
        return [.. names.Select(name => new FigureLayer(name, person.Colours))];
    }

    /// <summary>Layers of the player character's figure in these costumes, which must be sorted from the lowest layer.</summary>
    public static IReadOnlyList<FigureLayer> Figure(Person wearer, IReadOnlyList<Costume> costumes)
    {
        var bare = new FigureLayer($"{wearer.Body}-base", wearer.Colours);
        return [bare, .. costumes.Select(LayerOf)];

        FigureLayer LayerOf(Costume costume) => new(PartNameOf(wearer, costume), WithCostumeColors(costume, wearer).Colours);
    }

    /// <summary>A section of the sheet with a figure's limbs. Straight limbs are in the subfolder "world", bent ones in "bent".</summary>
    public string Limbs(string subfolder, IEnumerable<FigureLayer> figure, Rect section) =>
        Svg(section, string.Concat(figure.Select(layer => parts.GetSvg(subfolder, layer.Part, layer.Colors))));

    /// <summary>A prop, in the colours of the figure that holds it.</summary>
    public string Prop(string name, IReadOnlyDictionary<string, string> colors, Rect bounds) =>
        Svg(bounds, parts.GetSvg("things", name, colors));

    internal string BackLayer(Person dressed, Costume costume) =>
        costume.Worn == CostumeLayer.Hair ? Head(dressed, [$"{PartNameOf(dressed, costume)}-back"]) : "";

    internal string FrontLayer(Person dressed, Costume costume) =>
        costume.Worn == CostumeLayer.Hair
            ? Head(dressed, [$"{PartNameOf(dressed, costume)}-front"])
            : Body(dressed, [PartNameOf(dressed, costume)]);

    internal string Head(Person person, IEnumerable<string> names) =>
        Group(table.HeadPlace[person.Body], string.Concat(names.Select(name => HeadPart(person, name))));

    internal string Body(Person person, IEnumerable<string> names)
    {
        string svg = string.Concat(names.Select(name => parts.GetSvg("body", name, person.Colours)));
        return person.Girth == 1 ? svg : Group($"translate({SpineX} 0) scale({person.Girth} 1) translate({-SpineX} 0)", svg);
    }

    /// <summary>The wearer in the colours of a costume. Skin and hair keep her own colours unless the costume sets them.</summary>
    internal static Person WithCostumeColors(Costume costume, Person wearer)
    {
        var colors = new Dictionary<string, string>(costume.Colours);
        foreach (string placeholder in (ReadOnlySpan<string>)["skin", "hair"])
        {
            if (wearer.Colours.TryGetValue(placeholder, out string? color)) colors.TryAdd(placeholder, color);
        }
        return wearer with { Colours = colors };
    }

    internal static string Group(string transform, string svg) =>
        svg.Length == 0 ? "" : $"""<g transform="{transform}">{svg}</g>""";

    internal static string Svg(Rect view, string svg) => $"""
        <svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink"
            viewBox="{view.X} {view.Y} {view.Width} {view.Height}">
        {svg}
        </svg>
        """;

    private string WholePerson(Person person, Expression expression)
    {
        string hair = $"{person.Body}-hair-{person.Hair}";
        return Head(person, [$"{hair}-back"])
            + Body(person, ClothingOf(person).Select(clothing => $"{clothing}-back")) // for example a guitar on the back
            + BareBody(person)
            + Face(person, expression)
            + Body(person, ClothingOf(person))
            + Head(person, [$"{hair}-front", .. ExtrasOverHair(person)]);
    }

    private string WholePerson(Person wearer, Expression expression, IReadOnlyList<Costume> costumes) =>
        string.Concat(costumes.Select(costume => BackLayer(WithCostumeColors(costume, wearer), costume)))
        + BareBody(wearer)
        + Face(wearer, expression)
        + string.Concat(costumes.Select(costume => FrontLayer(WithCostumeColors(costume, wearer), costume)));

    private string BareBody(Person person) => Body(person, [$"{person.Body}-body"]) + Head(person, [$"{person.Body}-head"]);

    private string Face(Person person, Expression expression) =>
        Head(person, ["face-defs", .. table.Faces[person.Body][expression], .. ExtrasUnderHair(person)]);

    /// <summary>Draws a part of the head, or the person's replacement for it.</summary>
    private string HeadPart(Person person, string name)
    {
        string svg = parts.GetSvg("head", person.Swap.GetValueOrDefault(name, name), person.Colours);
        bool isResized = person.Eyes != 1 && name.Contains("-eyes-");
        return isResized ? Group($"translate({EyesX} {EyesY}) scale({person.Eyes}) translate({-EyesX} {-EyesY})", svg) : svg;
    }

    private static string PartNameOf(Person wearer, Costume costume) => $"{wearer.Body}-{costume.Part}";
    private static IEnumerable<string> ClothingOf(Person person) => person.Wear.Select(clothing => $"{person.Body}-{clothing}");
    private static IEnumerable<string> ExtrasUnderHair(Person person) => person.Extras.Where(static extra => extra is ['x', '-', ..]);
    private static IEnumerable<string> ExtrasOverHair(Person person) => person.Extras.Where(static extra => extra is ['o', '-', ..]);
}
