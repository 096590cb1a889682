namespace actor;

/// <summary>
/// Pictures of all body parts of a figure in the world, in its current clothes. Each picture is drawn on first use.
/// </summary>
public sealed class PaperDoll
{
    // The sheet of straight limbs, and the section for each of them.
    private static readonly Rect s_sheet = new(0, 0, 128, 64);
    private static readonly Dictionary<BodyPart, Rect> s_cutOuts = new()
    {
        [BodyPart.Head] = new(6, 8, 41, 49),
        [BodyPart.Body] = new(54, 13, 23, 39),
        [BodyPart.FrontArm] = new(87, 3, 15, 28),
        [BodyPart.BackArm] = new(107, 3, 15, 28),
        [BodyPart.FrontLeg] = new(87, 34, 15, 27),
        [BodyPart.BackLeg] = new(107, 34, 15, 27),
    };

    // Areas that an expression changes. Only these are drawn over the usual head, which takes a third of the memory or less.
    private static readonly Rect s_face = new(10, 24, 28, 31), s_eyes = new(11, 31, 26, 14);

    private readonly PersonPictures _personPictures;
    private readonly string _name;
    private readonly IReadOnlyList<FigureLayer> _layers;
    private readonly Dictionary<BodyPart, Picture[]> _limbs = [];
    private readonly Dictionary<Face, Picture[]> _heads = [];
    private readonly Dictionary<string, Picture[]> _props = [];
    private readonly Dictionary<string, PaperDoll?> _dollsWithUmbrella = [];

    internal PaperDoll(PersonPictures personPictures, Person person, string name, IReadOnlyList<FigureLayer> layers)
    {
        _personPictures = personPictures;
        Person = person;
        _name = name;
        _layers = layers;
        IEnumerable<string> clips = personPictures.Table.Moves.ClipsOf(person);

        // Requests all usual pictures now, so that later frames allocate nothing.
        foreach (PoseFrame poseFrame in Animations.AllFrames(clips))
        {
            foreach (BodyPart part in poseFrame.Parts.Keys) _ = this[poseFrame, part, poseFrame.Face];
        }
        foreach (Face face in Enum.GetValues<Face>()) _ = Head(face);
    }

    public Person Person { get; }

    /// <summary>The poses and clips that this figure can play.</summary>
    public AnimationSet Animations => _personPictures.GetAnimationSet(Person);

    /// <summary>The same figure with its own open umbrella, or null if it has none.</summary>
    public PaperDoll? WithOwnUmbrella => Person.LacksUsualUmbrella ? null : WithUmbrellaOf(Person.Id);

    /// <summary>The pictures of a part in this frame, lowest first.</summary>
    public Picture[] this[PoseFrame poseFrame, BodyPart part, Face face]
    {
        get
        {
            if (poseFrame.Things.TryGetValue(part, out string? prop)) return Prop(prop);

            return part is BodyPart.Head or BodyPart.HeadTurned ? Head(face) : Limb(part);
        }
    }

    /// <summary>The same figure with the open umbrella of another character, or null if he has none.</summary>
    public PaperDoll? WithUmbrellaOf(string owner)
    {
        if (!_dollsWithUmbrella.TryGetValue(owner, out PaperDoll? doll))
        {
            doll = _personPictures.Table.Moves.Umbrellas.TryGetValue(owner, out string? color) ? CreateWithUmbrella(color) : null;
            _dollsWithUmbrella[owner] = doll;
        }
        return doll;
    }

    public Picture[] Limb(BodyPart part)
    {
        if (!_limbs.TryGetValue(part, out Picture[]? pictures)) _limbs[part] = pictures = [DrawLimb(part)];
        return pictures;
    }

    public Picture[] Head(Face face)
    {
        if (face == Face.Normal) return Limb(BodyPart.Head);

        if (!_heads.TryGetValue(face, out Picture[]? pictures)) _heads[face] = pictures = [.. Limb(BodyPart.Head), DrawFace(face)];
        return pictures;
    }

    public Picture[] Prop(string name)
    {
        if (!_props.TryGetValue(name, out Picture[]? pictures)) _props[name] = pictures = [_personPictures.Prop(name, Person)];
        return pictures;
    }

    /// <summary>Creates the figure with an open umbrella. It replaces the closed one that some characters always carry.</summary>
    private PaperDoll CreateWithUmbrella(string color)
    {
        Person owner = Person with { Colours = new(Person.Colours) { ["trim"] = color } };
        bool hasClosedUmbrella = _layers.Any(static layer => layer.IsUmbrella);
        return new PaperDoll(_personPictures, owner, hasClosedUmbrella ? $"{_name}-rain" : _name,
            [.. _layers.Where(static layer => !layer.IsUmbrella)]);
    }

    private Picture DrawLimb(BodyPart part)
    {
        if (s_cutOuts.TryGetValue(part, out Rect section)) return Draw(_name, "world", _layers, s_sheet).Crop(section);

        // Arms and legs are in separate rows, so that a figure that only waves doesn't need its bent legs drawn.
        float[] cutOut = _personPictures.Table.Moves.CutOuts[part];
        var row = new Rect(0, cutOut[1], _personPictures.Table.Moves.Sheet[0], cutOut[3]);
        return Draw($"{_name}-bent-{row.Y}", "bent", _layers, row).Crop(new Rect(cutOut[0], cutOut[1], cutOut[2], cutOut[3]));
    }

    private Picture DrawFace(Face face)
    {
        bool changesOnlyEyes = face is Face.Kedip or Face.Lirik or Face.Toleh or Face.Baca or Face.Bidik;
        var faceLayer = new FigureLayer($"{Person.Body}-face-{face}".ToLowerInvariant(), Person.Colours);
        IEnumerable<FigureLayer> head = [_layers[0], faceLayer, .. _layers.Skip(1).Where(static layer => layer.IsOnHead)];
        return Draw($"{_name}-{face}", "world", [.. head], changesOnlyEyes ? s_eyes : s_face);
    }

    private Picture Draw(string name, string subfolder, IReadOnlyList<FigureLayer> layers, Rect section) =>
        _personPictures.Draw(name, section, painter => painter.Limbs(subfolder, layers, section));
}

/// <summary>A part of a figure in the world, with the colours for its placeholders.</summary>
internal readonly record struct FigureLayer(string Part, IReadOnlyDictionary<string, string> Colors)
{
    public bool IsUmbrella => Part.EndsWith("-hold-payung", StringComparison.Ordinal);

    /// <summary>Whether the part is on the head: hair, or one of <see cref="Person.Extras"/>.</summary>
    public bool IsOnHead => Part.Contains("-hair-") || Part[..2] is "x-" or "o-";
}
