using System.Text.Json;
using System.Text.Json.Serialization;

namespace actor;

/// <summary>How everybody looks, as the artists wrote it down in <c>people.json</c>.</summary>
public sealed record PeopleTable
{
    /// <summary>Four shades for each name: base, shade, light and outline.</summary>
    public required Dictionary<string, string[]> Colours { get; init; }

    /// <summary>The colour of whatever a person does not name.</summary>
    public required Dictionary<string, string> Defaults { get; init; }

    /// <summary>The parts of each expression, for each kind of body.</summary>
    public required Dictionary<string, Dictionary<Expression, string[]>> Faces { get; init; }

    /// <summary>How the common head sits on each kind of body.</summary>
    public required Dictionary<string, string> HeadPlace { get; init; }

    /// <summary>How the portrait lies in the round icon.</summary>
    public required Dictionary<string, string> IconPlace { get; init; }
    public required Person[] People { get; init; }

    /// <summary>Those whose parts only make a portrait.</summary>
    public required Person[] PortraitOnly { get; init; }

    /// <summary>People of the first drawings, who do not live here.</summary>
    public required Person[] Examples { get; init; }
    public required Costume[] Costumes { get; init; }
    public required BodyPart[] DrawOrder { get; init; }

    /// <summary>For each pose and part its middle, in drawing units from the ground between the feet, and its angle.</summary>
    public required Dictionary<Pose, Dictionary<BodyPart, float[]>> Poses { get; init; }
    public required Dictionary<Pose, Dictionary<BodyPart, float[]>> PosesChild { get; init; }

    private static readonly JsonSerializerOptions Strictly = new(JsonSerializerOptions.Strict)
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        Converters = { new JsonStringEnumConverter(JsonNamingPolicy.CamelCase) },
    };

    /// <summary>A village without people: what is left when the file cannot be read.</summary>
    public static PeopleTable Empty => new()
    {
        Colours = [],
        Defaults = [],
        Faces = [],
        HeadPlace = [],
        IconPlace = [],
        People = [],
        PortraitOnly = [],
        Examples = [],
        Costumes = [],
        DrawOrder = [],
        Poses = [],
        PosesChild = [],
    };

    public static PeopleTable Read(string json) => JsonSerializer.Deserialize<PeopleTable>(json, Strictly) ?? throw new JsonException("It is empty.");

    /// <summary>All that is wrong in it, by person and field: unknown parts, colours and costumes, missing poses.</summary>
    public IReadOnlyList<string> FindMistakes(string partsFolder) => new PeopleCheck(this, new PartBox(partsFolder, this)).Mistakes();

    public IEnumerable<Person> Everybody() => [.. People, .. PortraitOnly, .. Examples];
}
