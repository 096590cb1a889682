using System.Text.Json;

namespace actor;

/// <summary>
/// The pictures of everybody in the village, put together from few parts when they are first wanted.
/// <see cref="PeopleTable"/> says who looks how, <see cref="Painter"/> lays the parts one over the other. Whoever is to have
/// one of his looks is called by both names: <c>azril:libur</c>.
/// </summary>
public sealed class People
{
    /// <summary>The only one who dresses piece by piece.</summary>
    public const string Player = "player";

    private const string Folder = "people";

    private readonly Stage _stage;
    private readonly PartBox _parts;
    private readonly Painter _painter;
    private readonly Dictionary<string, Person> _people = [];
    private readonly Dictionary<string, PaperDoll> _dolls = [];

    public People(Stage stage)
    {
        _stage = stage;
        string folder = Path.Combine(stage.Machine.ContentFolder, Folder);
        Table = Read(folder);
        _parts = new PartBox(Path.Combine(folder, "parts"), Table);
        _painter = new Painter(Table, _parts);
        string[] mistakes = [.. new PeopleCheck(Table, _parts).Mistakes().Select(static mistake => $"{Folder}/{mistake}")];
        if (mistakes.Length > 0) stage.Log.Error($"{Folder} has mistakes:\n{string.Join('\n', mistakes)}");
        foreach (Person person in Table.Everybody()) _people.TryAdd(person.Id, person);
        foreach ((string id, string name, Look look) in Table.Looks.All)
        {
            if (Find(id) is { } person) _people.Add(LookTable.Call(id, name), look.On(person));
        }
    }

    public PeopleTable Table { get; }

    private Repertoire GrownUps => field ??= new Repertoire(Table, isChild: false);
    private Repertoire Children => field ??= new Repertoire(Table, isChild: true);

    public Person? Find(string id) => _people.GetValueOrDefault(id);

    /// <summary>Somebody as a talk shows him from the left side.</summary>
    public Picture Portrait(string id, Expression face) =>
        Draw(id, $"portrait-{face}", Painter.Bust, person => _painter.Portrait(person, face));

    public Picture Icon(string id) => Draw(id, "icon", Painter.Round, _painter.Icon);

    /// <summary>His figure in the world. Null when nobody is called so.</summary>
    public PaperDoll? Doll(string id)
    {
        if (!_dolls.TryGetValue(id, out PaperDoll? doll) && Find(id) is { } person)
        {
            _dolls[id] = doll = new PaperDoll(this, person, $"people/{id}/world", Painter.Figure(person));
        }
        return doll;
    }

    /// <summary>Whose look he has in this place: his usual one, or one of his others.</summary>
    public string LookIn(string place, string id) =>
        Table.Looks.Places.GetValueOrDefault(place)?.GetValueOrDefault(id) is { } look ? LookTable.Call(id, look) : id;

    /// <summary>What somebody with this figure can do.</summary>
    public Repertoire RepertoireOf(Person person) => person.IsChild ? Children : GrownUps;

    /// <summary>
    /// The player in these costumes, down to her shoes. All of it is one picture, so she is never seen half dressed, nor
    /// through her clothes while a screen fades.
    /// </summary>
    public Picture Dressed(Expression face, IEnumerable<int> costumes)
    {
        Costume[] worn = InOrder(costumes);
        return Draw(Player, $"{face}-{Names(worn)}", Painter.FullLength, person => _painter.Dressed(person, face, worn));
    }

    /// <summary>Her head, as on the icons of all others.</summary>
    public Picture DressedIcon(IEnumerable<int> costumes)
    {
        Costume[] worn = InOrder(costumes);
        return Draw(Player, $"head-{Names(worn)}", Painter.Round, person => _painter.Icon(person, worn));
    }

    /// <summary>The same for her figure in the world.</summary>
    public PaperDoll DressedDoll(IEnumerable<int> costumes)
    {
        Costume[] worn = InOrder(costumes);
        Person player = _people[Player];
        return new PaperDoll(this, player, $"people/{Player}/world-{Names(worn)}", Painter.Figure(player, worn));
    }

    /// <summary>One costume alone, for the shop.</summary>
    public Picture CostumeIcon(int costume) =>
        Draw(Player, $"icon-{costume}", Painter.Round, person => _painter.CostumeIcon(person, InOrder([costume]).Single()));

    /// <summary>The same on a dummy, so that she sees how it sits. Hair is seen from near.</summary>
    public Picture OnDummy(int costume)
    {
        Costume worn = InOrder([costume]).Single();
        Rect bounds = worn.Worn == CostumeLayer.Hair ? Painter.Seated : Painter.FullLength;
        return Draw(Player, $"dummy-{costume}", bounds, person => _painter.Dummy(person, worn));
    }

    /// <summary>Something that a figure holds. Two people whose colours it has in common share it.</summary>
    internal Picture Thing(string name, Person owner)
    {
        float[] place = Table.Moves.Things[name];
        var bounds = new Rect(place[0], place[1], place[2], place[3]);
        IEnumerable<string> colours = _parts.ColoursOf("things", name, owner.Colours);
        return Draw($"people/things/{string.Join('-', [name, .. colours])}", bounds, painter => painter.Thing(name, owner.Colours, bounds));
    }

    internal Picture Draw(string name, Rect bounds, Func<Painter, string> paint) =>
        _stage.Pictures.FromSvg(name, bounds, () => paint(_painter));

    /// <summary>How these costumes are drawn, the lowest layer first.</summary>
    internal Costume[] InOrder(IEnumerable<int> costumes) =>
        [.. Table.Costumes.Where(costume => costumes.Contains(costume.Id)).OrderBy(costume => costume.Worn)];

    private static string Names(Costume[] worn) => string.Join('-', worn.Select(costume => costume.Id));

    private Picture Draw(string id, string name, Rect bounds, Func<Person, string> paint)
    {
        if (Find(id) is { } person) return _stage.Pictures.FromSvg($"people/{id}/{name}", bounds, () => paint(person));

        _stage.Log.Error($"Nobody in {Folder} is called '{id}'.");
        return _stage.Pictures.Get("ui/missing");
    }

    private PeopleTable Read(string folder)
    {
        try
        {
            return PeopleTable.Read(folder);
        }
        catch (Exception error) when (error is JsonException or IOException)
        {
            _stage.Log.Error($"{Folder} cannot be read: {error.Message}");
            return PeopleTable.Empty;
        }
    }
}
