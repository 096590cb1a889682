using System.Text.Json;

namespace actor;

/// <summary>
/// The pictures of everybody in the village, put together from few parts when they are first wanted.
/// <see cref="PeopleTable"/> says who looks how, <see cref="Painter"/> lays the parts one over the other.
/// </summary>
public sealed class People
{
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

    /// <summary>Somebody as a talk shows her from the left side.</summary>
    public Picture Portrait(string id, Expression face) =>
        Draw(id, $"portrait-{face}", Painter.Bust, person => _painter.Portrait(person, face));

    public Picture Icon(string id) => Draw(id, "icon", Painter.Round, _painter.Icon);

    /// <summary>The limbs of her figure in the world, dressed.</summary>
    public Picture Sheet(string id) => Draw(id, "world", Painter.Limbs, _painter.Sheet);

    /// <summary>Body and head of somebody who dresses piece by piece, down to her feet.</summary>
    public Picture BareBody(string id) => Draw(id, "body", Painter.FullLength, _painter.BareBody);
    public Picture BareFace(string id, Expression face) =>
        Draw(id, $"face-{face}", Painter.FullLength, person => _painter.BareFace(person, face));
    public Picture BareSheet(string id) => Draw(id, "world-bare", Painter.Limbs, _painter.BareSheet);

    /// <summary>What a costume shows in front of her, as a layer over <see cref="BareBody"/>.</summary>
    public Picture CostumeBefore(string id, Costume costume) =>
        Draw(id, $"{costume.Id}-before", Painter.FullLength, person => _painter.CostumeBefore(person, costume));

    /// <summary>What a hair shows behind her; nothing for all other costumes.</summary>
    public Picture CostumeBehind(string id, Costume costume) =>
        Draw(id, $"{costume.Id}-behind", Painter.FullLength, person => _painter.CostumeBehind(person, costume));
    public Picture CostumeSheet(string id, Costume costume) =>
        Draw(id, $"{costume.Id}-world", Painter.Limbs, person => _painter.CostumeSheet(person, costume));
    public Picture CostumeIcon(string id, Costume costume) =>
        Draw(id, $"{costume.Id}-icon", Painter.Round, person => _painter.CostumeIcon(person, costume));

    /// <summary>Somebody in these costumes, the lowest layer first. Drawn over each other they show her down to her shoes.</summary>
    public IEnumerable<Picture> Dressed(string id, Expression face, IEnumerable<int> costumes)
    {
        Costume[] worn = [.. InOrder(costumes)];
        foreach (Costume hair in worn.Where(costume => costume.Worn == CostumeLayer.Hair)) yield return CostumeBehind(id, hair);
        yield return BareBody(id);
        yield return BareFace(id, face);
        foreach (Costume costume in worn) yield return CostumeBefore(id, costume);
    }

    /// <summary>The same for her figure in the world.</summary>
    public IEnumerable<Picture> DressedSheets(string id, IEnumerable<int> costumes) =>
        [BareSheet(id), .. InOrder(costumes).Select(costume => CostumeSheet(id, costume))];

    private IEnumerable<Costume> InOrder(IEnumerable<int> costumes) =>
        Table.Costumes.Where(costume => costumes.Contains(costume.Id)).OrderBy(costume => costume.Worn);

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
