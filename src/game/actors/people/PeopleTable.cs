using System.Text.Json;
using System.Text.Json.Serialization;

namespace actor;

/// <summary>How everybody looks, as the artists wrote it down in <c>people.json</c>. The tables beside it come with it.</summary>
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

    /// <summary>Guests, who have no number in the village.</summary>
    public required Person[] PortraitOnly { get; init; }

    /// <summary>People of the first drawings, who do not live here.</summary>
    public required Person[] Examples { get; init; }
    public required Costume[] Costumes { get; init; }

    /// <summary>For each pose of standing, walking and working what a <see cref="Stance"/> says of its parts.</summary>
    public required Dictionary<Pose, Dictionary<BodyPart, float[]>> Poses { get; init; }
    public required Dictionary<Pose, Dictionary<BodyPart, float[]>> PosesChild { get; init; }

    [JsonIgnore]
    public MoveTable Moves { get; private init; } = MoveTable.Empty;

    [JsonIgnore]
    public LookTable Looks { get; private init; } = LookTable.Empty;

    private static readonly JsonSerializerOptions Strictly = new(JsonSerializerOptions.Strict)
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        Converters = { new JsonStringEnumConverter(JsonNamingPolicy.CamelCase) },
    };

    /// <summary>A village without people: what is left when a file cannot be read.</summary>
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

    /// <summary>Reads all tables of this folder.</summary>
    public static PeopleTable Read(string folder) => Read<PeopleTable>(folder, "people.json") with
    {
        Moves = Read<MoveTable>(folder, "moves.json"),
        Looks = Read<LookTable>(folder, "looks.json"),
    };

    public IEnumerable<Person> Everybody() => [.. People, .. PortraitOnly, .. Examples];

    /// <summary>Somebody in his usual look.</summary>
    public Person? Find(string id) => Everybody().FirstOrDefault(person => person.Id == id);

    private static T Read<T>(string folder, string file)
    {
        try
        {
            string json = File.ReadAllText(Path.Combine(folder, file));
            return JsonSerializer.Deserialize<T>(json, Strictly) ?? throw new JsonException("It is empty.");
        }
        catch (JsonException error)
        {
            throw new JsonException($"{file}: {error.Message}", error);
        }
    }
}
