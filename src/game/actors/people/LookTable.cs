namespace actor;

/// <summary>Who looks different where, at feasts and weddings, as the artists wrote it down in <c>looks.json</c>.</summary>
public sealed record LookTable
{
    /// <summary>The looks of each person, by name.</summary>
    public required Dictionary<string, Dictionary<string, Look>> Looks { get; init; }

    /// <summary>For each place who comes there in which look.</summary>
    public required Dictionary<string, Dictionary<string, string>> Places { get; init; }

    public IEnumerable<(string Person, string Name, Look Look)> All =>
        from person in Looks from look in person.Value select (person.Key, look.Key, look.Value);

    /// <summary>What somebody is called who has this look.</summary>
    public static string Call(string person, string look) => $"{person}:{look}";

    public static LookTable Empty => new() { Looks = [], Places = [] };
}

/// <summary>What is different from how somebody usually looks. What it does not name stays.</summary>
public sealed record Look
{
    private const string Umbrella = "hold-payung";

    public string? Hair { get; init; }
    public string[]? Wear { get; init; }
    public string[]? Extras { get; init; }
    public Dictionary<string, string> Colours { get; init; } = [];

    public Person On(Person person)
    {
        var colours = new Dictionary<string, string>(person.Colours);
        foreach ((string word, string colour) in Colours) colours[word] = colour;
        return person with
        {
            Hair = Hair ?? person.Hair,
            Wear = Wear ?? person.Wear,
            Extras = Extras ?? person.Extras,
            Colours = colours,
            HasLeftUmbrella = person.Wear.Contains(Umbrella) && Wear?.Contains(Umbrella) == false,
        };
    }
}
