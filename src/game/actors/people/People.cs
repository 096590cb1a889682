using System.Text.Json;

namespace actor;

/// <summary>
/// The pictures of everybody in the village, put together from few parts when they are first wanted.
/// <see cref="PeopleTable"/> says who looks how, <see cref="Painter"/> lays the parts one over the other.
/// </summary>
public sealed class People
{
    /// <summary>The only one who dresses piece by piece.</summary>
    public const string Player = "player";

    private const string TableName = "people/people.json";

    private readonly Stage _stage;
    private readonly Painter _painter;
    private readonly Dictionary<string, Person> _people;

    public People(Stage stage)
    {
        _stage = stage;
        string folder = Path.Combine(stage.Machine.ContentFolder, "people");
        Table = Read(Path.Combine(folder, "people.json"), Path.Combine(folder, "parts"));
        _painter = new Painter(Table, new PartBox(Path.Combine(folder, "parts"), Table));
        _people = Table.Everybody().DistinctBy(person => person.Id).ToDictionary(person => person.Id);
    }

    public PeopleTable Table { get; }

    public Person? Find(string id) => _people.GetValueOrDefault(id);

    /// <summary>Somebody as a talk shows him from the left side.</summary>
    public Picture Portrait(string id, Expression face) =>
        Draw(id, $"portrait-{face}", Painter.Bust, person => _painter.Portrait(person, face));

    public Picture Icon(string id) => Draw(id, "icon", Painter.Round, _painter.Icon);

    /// <summary>The limbs of his figure in the world, dressed.</summary>
    public Picture Sheet(string id) => Draw(id, "world", Painter.Limbs, _painter.Sheet);

    /// <summary>
    /// The player in these costumes, down to her shoes. All of it is one picture, so she is never seen half dressed, nor
    /// through her clothes while a screen fades.
    /// </summary>
    public Picture Dressed(Expression face, IEnumerable<int> costumes)
    {
        Costume[] worn = InOrder(costumes);
        return Draw(Player, $"{face}-{Names(worn)}", Painter.FullLength, person => _painter.Dressed(person, face, worn));
    }

    /// <summary>The same for the limbs of her figure in the world.</summary>
    public Picture DressedSheet(IEnumerable<int> costumes)
    {
        Costume[] worn = InOrder(costumes);
        return Draw(Player, $"world-{Names(worn)}", Painter.Limbs, person => _painter.DressedSheet(person, worn));
    }

    /// <summary>One costume alone, for the shop.</summary>
    public Picture CostumeIcon(int costume) =>
        Draw(Player, $"icon-{costume}", Painter.Round, person => _painter.CostumeIcon(person, InOrder([costume]).Single()));

    private Costume[] InOrder(IEnumerable<int> costumes) =>
        [.. Table.Costumes.Where(costume => costumes.Contains(costume.Id)).OrderBy(costume => costume.Worn)];

    private static string Names(Costume[] worn) => string.Join('-', worn.Select(costume => costume.Id));

    private Picture Draw(string id, string name, Rect bounds, Func<Person, string> paint)
    {
        if (Find(id) is { } person) return _stage.Pictures.FromSvg($"people/{id}/{name}", bounds, () => paint(person));

        _stage.Log.Error($"Nobody in {TableName} is called '{id}'.");
        return _stage.Pictures.Get("ui/missing");
    }

    private PeopleTable Read(string file, string partsFolder)
    {
        try
        {
            PeopleTable table = PeopleTable.Read(File.ReadAllText(file));
            IReadOnlyList<string> mistakes = table.FindMistakes(partsFolder);
            if (mistakes.Count > 0) _stage.Log.Error($"{TableName} has mistakes:\n{string.Join('\n', mistakes)}");
            return table;
        }
        catch (Exception error) when (error is JsonException or IOException)
        {
            _stage.Log.Error($"{TableName} cannot be read: {error.Message}");
            return PeopleTable.Empty;
        }
    }
}
