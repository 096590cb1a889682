using System.Text.Json;

namespace actor;

/// <summary>
/// Draws all characters, and the player character's costumes, from shared parts and on first use. <see cref="PeopleTable"/>
/// describes their looks, and <see cref="PersonPainter"/> composes the parts. Additional looks have keys such as
/// <c>azril:libur</c>.
/// </summary>
public sealed class PersonPictures
{
    /// <summary>Key of the player character, the only one with separate costumes.</summary>
    public const string Player = "player";

    private const string Folder = "people";

    private readonly Stage _stage;
    private readonly PartBox _parts;
    private readonly PersonPainter _painter;
    private readonly Dictionary<string, Person> _people = [];
    private readonly Dictionary<string, PaperDoll> _dolls = [];

    public PersonPictures(Stage stage)
    {
        _stage = stage;
        string folder = Path.Combine(stage.Platform.ContentFolder, Folder);
        Table = Read(folder);
        _parts = new PartBox(Path.Combine(folder, "parts"), Table);
        _painter = new PersonPainter(Table, _parts);
        string[] faults = [.. new PeopleTableValidator(Table, _parts).FindFaults().Select(static fault => $"{Folder}/{fault}")];
        if (faults.Length > 0) stage.Log.Error($"{Folder} has mistakes:\n{string.Join('\n', faults)}");
        foreach (Person person in Table.AllPeople()) _people.TryAdd(person.Id, person);
        foreach ((string id, string name, Look look) in Table.Looks.All)
        {
            if (Find(id) is { } person) _people.Add(LookTable.KeyOf(id, name), look.ApplyTo(person));
        }
    }

    public PeopleTable Table { get; }

    private AnimationSet AdultAnimations => field ??= new AnimationSet(Table, isChild: false);
    private AnimationSet ChildAnimations => field ??= new AnimationSet(Table, isChild: true);

    public Person? Find(string id) => _people.GetValueOrDefault(id);

    /// <summary>Portrait of a villager for dialogues.</summary>
    public Picture Portrait(string id, Expression expression) =>
        Draw(id, $"portrait-{expression}", PersonPainter.PortraitBounds, person => _painter.Portrait(person, expression));

    public Picture Icon(string id) => Draw(id, "icon", PersonPainter.IconBounds, _painter.Icon);

    /// <summary>Figure in the world, or null if there is no such person.</summary>
    public PaperDoll? Doll(string id)
    {
        if (!_dolls.TryGetValue(id, out PaperDoll? doll) && Find(id) is { } person)
        {
            _dolls[id] = doll = new PaperDoll(this, person, $"people/{id}/world", PersonPainter.Figure(person));
        }
        return doll;
    }

    /// <summary>Key of the look that the person has in this place.</summary>
    public string LookKeyIn(string place, string id) =>
        Table.Looks.Places.GetValueOrDefault(place)?.GetValueOrDefault(id) is { } look ? LookTable.KeyOf(id, look) : id;

    /// <summary>Poses and clips for the body of this person.</summary>
    public AnimationSet GetAnimationSet(Person person) => person.IsChild ? ChildAnimations : AdultAnimations;

    /// <summary>
    /// Full-length portrait of the player character in these costumes. It is a single picture, so that she never appears half
    /// dressed, and her clothes aren't transparent while a screen fades.
    /// </summary>
    public Picture PlayerPortrait(Expression expression, IEnumerable<int> costumeIds)
    {
        Costume[] worn = SortedCostumes(costumeIds);
        return Draw(Player, $"{expression}-{JoinIds(worn)}", PersonPainter.FullLengthBounds,
            person => _painter.PlayerPortrait(person, expression, worn));
    }

    /// <summary>Icon with the player character's head, like those of the villagers.</summary>
    public Picture PlayerIcon(IEnumerable<int> costumeIds)
    {
        Costume[] worn = SortedCostumes(costumeIds);
        return Draw(Player, $"head-{JoinIds(worn)}", PersonPainter.IconBounds, person => _painter.Icon(person, worn));
    }

    /// <summary>Figure of the player character in the world, in these costumes.</summary>
    public PaperDoll PlayerDoll(IEnumerable<int> costumeIds)
    {
        Costume[] worn = SortedCostumes(costumeIds);
        Person player = _people[Player];
        return new PaperDoll(this, player, $"people/{Player}/world-{JoinIds(worn)}", PersonPainter.Figure(player, worn));
    }

    /// <summary>Icon of a single costume for the shop.</summary>
    public Picture CostumeIcon(int costumeId) => Draw(
        Player, $"icon-{costumeId}", PersonPainter.IconBounds, person => _painter.CostumeIcon(person, FindCostume(costumeId)));

    /// <summary>A costume on a dummy, to show how it fits. A hairstyle is shown close up.</summary>
    public Picture CostumeOnDummy(int costumeId)
    {
        Costume costume = FindCostume(costumeId);
        Rect bounds = costume.Worn == CostumeLayer.Hair ? PersonPainter.HairstyleBounds : PersonPainter.FullLengthBounds;
        return Draw(Player, $"dummy-{costumeId}", bounds, person => _painter.Dummy(person, costume));
    }

    /// <summary>A prop in the colours of its owner. Owners with the same colours share the picture.</summary>
    internal Picture Prop(string name, Person owner)
    {
        float[] values = Table.Moves.Things[name];
        var bounds = new Rect(values[0], values[1], values[2], values[3]);
        IEnumerable<string> colors = _parts.ColorsOf("things", name, owner.Colours);
        return Draw($"people/things/{string.Join('-', [name, .. colors])}", bounds, painter => painter.Prop(name, owner.Colours, bounds));
    }

    internal Picture Draw(string name, Rect bounds, Func<PersonPainter, string> paint) =>
        _stage.Pictures.FromSvg(name, bounds, () => paint(_painter));

    /// <summary>Descriptions of these costumes, lowest layer first.</summary>
    internal Costume[] SortedCostumes(IEnumerable<int> costumeIds) =>
        [.. Table.Costumes.Where(costume => costumeIds.Contains(costume.Id)).OrderBy(costume => costume.Worn)];

    private Costume FindCostume(int id) => Table.Costumes.Single(costume => costume.Id == id);

    private static string JoinIds(Costume[] worn) => string.Join('-', worn.Select(costume => costume.Id));

    private Picture Draw(string id, string name, Rect bounds, Func<Person, string> paint)
    {
        if (Find(id) is { } person) return _stage.Pictures.FromSvg($"people/{id}/{name}", bounds, () => paint(person));

        _stage.Log.Error($"There is no person '{id}' in {Folder}.");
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
