using System.Globalization;
using actor;
using core;
using outfit;

namespace minigame;

/// <summary>
/// The player as mini-games show her: with busy hands, in what she wears. The front door of this folder. Whatever she stands
/// behind lies between <see cref="Body"/> and <see cref="Arms"/>. What she can do stands in <c>content/gestures</c>.
/// <code>
/// var her = new BusyFigure(960, 112, 0.92f);
/// Children = [room, her.Body, desk, her.Arms];
/// her.Prepare([resting = her.Draw("work-rest"), ...]);
/// her.Act = resting;
/// </code>
/// </summary>
public sealed class BusyFigure
{
    private const string Folder = "minigames";

    // The middle of her picture: she is placed by it.
    private const float Middle = 318;

    // Her furniture hides the rest. Sitting she leans to both sides.
    private static readonly Rect s_standing = new(0, 0, 620, 1110), s_sitting = new(-110, -10, 840, 1240);

    private readonly bool _isMirrored;

    /// <param name="x">Where the middle of her picture is.</param>
    /// <param name="y">Where its upper edge is.</param>
    /// <param name="scale">Her size.</param>
    /// <param name="isMirrored">Whether she looks to the right.</param>
    public BusyFigure(float x, float y, float scale, bool isMirrored = false)
    {
        _isMirrored = isMirrored;
        Body = new Prop(null, x, y, scale);
        Arms = new Prop(null, x, y, scale);
    }

    public Prop Body { get; }
    public Prop Arms { get; }

    /// <summary>What she does now.</summary>
    public Act? Act
    {
        get;
        set
        {
            field = value;
            (Body.Piece, Arms.Piece) = (value?.Body, value?.Arms);
        }
    }

    /// <summary>Her in a gesture, as she is dressed now. Keep it: a frame then only has to choose one.</summary>
    /// <param name="gesture">Its name.</param>
    /// <param name="mood">Another face than the usual one.</param>
    /// <param name="rod">How good the rod in her hands is: 0 to 3.</param>
    /// <param name="foot">Which foot is in front, 1 or 2, where she sits.</param>
    public Act Draw(string gesture, string? mood = null, int? rod = null, int foot = 1)
    {
        ContentStore content = Stage.Current.Content;
        return Draw(content.Get<Gesture>(gesture), mood is null ? null : content.Get<Mood>(mood), rod, foot);
    }

    /// <inheritdoc cref="Draw(string, string?, int?, int)"/>
    public Act Draw(Gesture gesture, Mood? mood = null, int? rod = null, int foot = 1)
    {
        People people = GLOBAL.People;
        Person her = people.Find(People.Player)!;
        Costume[] worn = people.InOrder(SystemLocator.CostumeSystem.Loadout.Equipped.Select(static costume => costume.id));
        mood ??= gesture.mood;
        IEnumerable<string> face = mood.parts ?? people.Table.Faces[her.Body][mood.like];

        Picture Paint(string name, Rect bounds, Func<GesturePainter, string> paint)
        {
            string clothes = string.Join('-', worn.Select(static costume => costume.Id));
            Rect place = Place(bounds);
            return people.Draw($"people/{her.Id}/{name}-{(_isMirrored ? "right" : "left")}-{clothes}", place, painter =>
            {
                var parts = new PartBox(Path.Combine(Stage.Current.Machine.ContentFolder, Folder), people.Table);
                return Painter.Svg(place, Painter.Group(ToPlace, paint(new GesturePainter(painter, parts, her, worn))));
            });
        }

        string posture = gesture.sits ? $"{gesture.lean.ToString(CultureInfo.InvariantCulture)}-{foot}" : "stands";
        return new Act(
            gesture,
            Paint($"{mood}-{posture}", gesture.sits ? s_sitting : s_standing, painter => painter.Body(gesture, face, foot)),
            Paint($"{gesture}-{rod}", new Rect(gesture.from, gesture.to - gesture.from), painter => painter.Arms(gesture, rod)));
    }

    /// <summary>Has all these drawn before one of them is seen.</summary>
    public void Prepare(IReadOnlyList<Act> acts)
    {
        Body.Prepare(acts.Select(static act => act.Body).Distinct());
        Arms.Prepare(acts.Select(static act => act.Arms).Distinct());
    }

    private string ToPlace => _isMirrored ? $"scale(-1 1) translate({-Middle} 0)" : $"translate({-Middle} 0)";

    private Rect Place(Rect bounds) =>
        bounds with { X = _isMirrored ? Middle - bounds.Right : bounds.X - Middle };
}

/// <summary>Two pictures of her: all that lies behind the furniture, and her arms before it.</summary>
public sealed record Act(Gesture Gesture, Piece Body, Piece Arms);
