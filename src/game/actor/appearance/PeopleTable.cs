using System.Text.Json;
using System.Text.Json.Serialization;

namespace actor;

/// <summary>Describes the looks of all characters, as read from <c>people.json</c> and the other tables in its folder.</summary>
public sealed record PeopleTable
{
    private static readonly JsonSerializerOptions s_jsonOptions = new(JsonSerializerOptions.Strict)
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        Converters = { new JsonStringEnumConverter(JsonNamingPolicy.CamelCase) },
    };

    /// <summary>Four shades for each colour name: base, shade, light and outline.</summary>
    public required Dictionary<string, string[]> Colours { get; init; }

    /// <summary>Colours of the placeholders that a person doesn't set.</summary>
    public required Dictionary<string, string> Defaults { get; init; }

    /// <summary>Parts of each expression, by kind of body.</summary>
    public required Dictionary<string, Dictionary<Expression, string[]>> Faces { get; init; }

    /// <summary>SVG transform that puts the head onto the body, by kind of body.</summary>
    public required Dictionary<string, string> HeadPlace { get; init; }

    /// <summary>SVG transform that fits the portrait into the round icon, by kind of body.</summary>
    public required Dictionary<string, string> IconPlace { get; init; }
    public required Person[] People { get; init; }

    /// <summary>Guests of the village. They have no <see cref="Person.Number"/>.</summary>
    public required Person[] PortraitOnly { get; init; }

    /// <summary>Sample people from the first drawings. They don't live in the village.</summary>
    public required Person[] Examples { get; init; }
    public required Costume[] Costumes { get; init; }

    /// <summary>Positions of all parts while standing, walking and working. See <see cref="PoseFrame.Parts"/>.</summary>
    public required Dictionary<Pose, Dictionary<BodyPart, float[]>> Poses { get; init; }
    public required Dictionary<Pose, Dictionary<BodyPart, float[]>> PosesChild { get; init; }

    [JsonIgnore]
    public MoveTable Moves { get; private init; } = MoveTable.Empty;

    [JsonIgnore]
    public LookTable Looks { get; private init; } = LookTable.Empty;

    /// <summary>An empty table, used if a file can't be read.</summary>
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
        Poses = [],
        PosesChild = [],
    };

    /// <summary>Reads all tables in this folder.</summary>
    public static PeopleTable Read(string folder) => Read<PeopleTable>(folder, "people.json") with
    {
        Moves = Read<MoveTable>(folder, "moves.json"),
        Looks = Read<LookTable>(folder, "looks.json"),
    };

    public IEnumerable<Person> AllPeople() => [.. People, .. PortraitOnly, .. Examples];

    /// <summary>Finds a person in his usual look.</summary>
    public Person? Find(string id) => AllPeople().FirstOrDefault(person => person.Id == id);

    private static T Read<T>(string folder, string file)
    {
        try
        {
            string json = File.ReadAllText(Path.Combine(folder, file));
            return JsonSerializer.Deserialize<T>(json, s_jsonOptions) ?? throw new JsonException("It is empty.");
        }
        catch (JsonException error)
        {
            throw new JsonException($"{file}: {error.Message}", error);
        }
    }
}
