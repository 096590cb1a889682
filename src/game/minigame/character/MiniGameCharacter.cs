using System.Globalization;
using actor;
using core;
using outfit;

namespace minigame;

/// <summary>
/// The player character in mini-games, in her current clothes and with moving arms. Furniture that she stands behind goes between
/// <see cref="Body"/> and <see cref="Arms"/>. The poses are authored in <c>content/gestures</c>.
/// <code>
/// var figure = new MiniGameCharacter(960, 112, 0.92f);
/// Children = [room, figure.Body, desk, figure.Arms];
/// figure.Prepare([resting = figure.Draw("work-rest"), ...]);
/// figure.Gesture = resting;
/// </code>
/// </summary>
public sealed class MiniGameCharacter
{
    private const string Folder = "minigames";

    // Horizontal center of the figure in its picture, by which it is positioned.
    private const float CenterX = 318;

    // Areas of the picture to render. Furniture hides the rest of a standing figure; a sitting one leans to both sides.
    private static readonly Rect s_standingBounds = new(0, 0, 620, 1110), s_sittingBounds = new(-110, -10, 840, 1240);

    // Area around the eyes for all poses. Only this part changes when the figure blinks.
    private static readonly Rect s_eyesBounds = new(90, 205, 425, 160);

    private readonly bool _isMirrored;
    private readonly BlinkingProp _body;

    /// <param name="x">Horizontal center of the figure.</param>
    /// <param name="y">Upper edge of the figure.</param>
    /// <param name="scale">Scale compared to the drawings in <c>content/minigames/character</c>.</param>
    /// <param name="isMirrored">Whether the figure looks to the right.</param>
    public MiniGameCharacter(float x, float y, float scale, bool isMirrored = false)
    {
        _isMirrored = isMirrored;
        _body = new BlinkingProp(x, y, scale);
        Arms = new Prop(null, x, y, scale);
    }

    public Prop Body => _body;
    public Prop Arms { get; }

    /// <summary>The current pose.</summary>
    public GesturePictures? Gesture
    {
        get;
        set
        {
            field = value;
            _body.Source = value?.Body;
            _body.ShutEyes = value?.ShutEyes;
            Arms.Source = value?.Arms;
        }
    }

    /// <summary>
    /// Creates a pose in the current clothes. Keep the result, so that a frame only has to choose between finished poses.
    /// </summary>
    /// <param name="gesture">Name of the gesture.</param>
    /// <param name="mood">Facial expression, or null for the default one of the gesture.</param>
    /// <param name="rod">Quality of the fishing rod in the hands, from 0 to 3, or null for none.</param>
    /// <param name="foot">Which foot of a sitting figure is in front, 1 or 2.</param>
    public GesturePictures Draw(string gesture, string? mood = null, int? rod = null, int foot = 1)
    {
        ContentStore content = Stage.Current.Content;
        return Draw(content.Get<Gesture>(gesture), mood is null ? null : content.Get<Mood>(mood), rod, foot);
    }

    /// <inheritdoc cref="Draw(string, string?, int?, int)"/>
    public GesturePictures Draw(Gesture gesture, Mood? mood = null, int? rod = null, int foot = 1)
    {
        PersonPictures personPictures = GLOBAL.PersonPictures;
        mood ??= gesture.mood;
        IEnumerable<string> face = mood.parts ?? personPictures.Table.Faces[personPictures.Find(PersonPictures.Player)!.Body][mood.like];
        IEnumerable<string> blinkingFace = face.Select(ShutEyes);

        Rect bodyBounds = gesture.sits ? s_sittingBounds : s_standingBounds;
        var armsBounds = new Rect(gesture.from, gesture.to - gesture.from);
        string posture = gesture.sits ? $"{gesture.lean.ToString(CultureInfo.InvariantCulture)}-{foot}" : "stands";
        return new GesturePictures(
            gesture,
            Paint($"{mood}-{posture}", bodyBounds, _isMirrored, painter => painter.Body(gesture, face, foot)),
            Paint($"{mood}-{posture}-blink", s_eyesBounds, _isMirrored, painter => painter.Body(gesture, blinkingFace, foot)),
            Paint($"{gesture}-{rod}", armsBounds, _isMirrored, painter => painter.Arms(gesture, rod)));
    }

    /// <summary>Renders the pictures of these poses in advance.</summary>
    public void Prepare(IReadOnlyList<GesturePictures> gestures)
    {
        Body.Prepare(gestures.SelectMany(static gesture => new[] { gesture.Body, gesture.ShutEyes }).Distinct());
        Arms.Prepare(gestures.Select(static gesture => gesture.Arms).Distinct());
    }

    /// <summary>Replaces open eyes by shut ones. The happy eyes are shut already.</summary>
    private static string ShutEyes(string facePart) =>
        facePart.StartsWith("w-eyes-", StringComparison.Ordinal) && facePart != "w-eyes-happy" ? "w-eyes-merem" : facePart;

    // Static, because pictures are cached together with the delegate that draws them. A captured figure would keep its whole
    // mini-game in memory.
    private static Picture Paint(string name, Rect bounds, bool isMirrored, Func<GesturePainter, string> paint)
    {
        PersonPictures personPictures = GLOBAL.PersonPictures;
        Person person = personPictures.Find(PersonPictures.Player)!;
        IEnumerable<CostumeData> equipped = SystemLocator.CostumeSystem.Loadout.Equipped;
        Costume[] costumes = personPictures.SortedCostumes(equipped.Select(static costume => costume.id));
        string costumeIds = string.Join('-', costumes.Select(static costume => costume.Id));
        Rect pictureBounds = bounds with { X = isMirrored ? CenterX - bounds.Right : bounds.X - CenterX };
        string transform = $"{(isMirrored ? "scale(-1 1) " : "")}translate({-CenterX} 0)";
        return personPictures.Draw($"people/{person.Id}/{name}-{(isMirrored ? "right" : "left")}-{costumeIds}", pictureBounds, painter =>
        {
            var parts = new PartBox(Path.Combine(Stage.Current.Platform.ContentFolder, Folder), personPictures.Table);
            string svg = paint(new GesturePainter(painter, parts, person, costumes));
            return PersonPainter.Svg(pictureBounds, PersonPainter.Group(transform, svg));
        });
    }
}

/// <summary>Pictures of a pose: the body behind the furniture, the shut eyes, and the arms in front of the furniture.</summary>
public sealed record GesturePictures(Gesture Gesture, UIPicture Body, UIPicture ShutEyes, UIPicture Arms);
