namespace actor;

/// <summary>Content of <c>looks.json</c>: additional looks of the characters, and the places where they have them.</summary>
public sealed record LookTable
{
    /// <summary>Looks by character and name.</summary>
    public required Dictionary<string, Dictionary<string, Look>> Looks { get; init; }

    /// <summary>Names of the looks, by place and character.</summary>
    public required Dictionary<string, Dictionary<string, string>> Places { get; init; }

    public IEnumerable<(string Person, string Name, Look Look)> All =>
        from person in Looks from look in person.Value select (person.Key, look.Key, look.Value);

    /// <summary>Key of a look in <see cref="PersonPictures"/>.</summary>
    public static string KeyOf(string person, string look) => $"{person}:{look}";

    public static LookTable Empty => new() { Looks = [], Places = [] };
}

/// <summary>Differences between a look and the character's usual one. What isn't set stays the same.</summary>
public sealed record Look
{
    private const string Umbrella = "hold-payung";

    public string? Hair { get; init; }
    public string[]? Wear { get; init; }
    public string[]? Extras { get; init; }
    public Dictionary<string, string> Colours { get; init; } = [];

    public Person ApplyTo(Person person)
    {
        var colors = new Dictionary<string, string>(person.Colours);
        foreach ((string placeholder, string color) in Colours) colors[placeholder] = color;
        return person with
        {
            Hair = Hair ?? person.Hair,
            Wear = Wear ?? person.Wear,
            Extras = Extras ?? person.Extras,
            Colours = colors,
            LacksUsualUmbrella = person.Wear.Contains(Umbrella) && Wear?.Contains(Umbrella) == false,
        };
    }
}
