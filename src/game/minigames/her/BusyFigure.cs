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

    // Around her eyes, wherever she leans. Only this changes when she blinks.
    private static readonly Rect s_eyes = new(90, 205, 425, 160);

    private readonly bool _isMirrored;
    private readonly BlinkingProp _body;

    /// <param name="x">Where the middle of her picture is.</param>
    /// <param name="y">Where its upper edge is.</param>
    /// <param name="scale">Her size.</param>
    /// <param name="isMirrored">Whether she looks to the right.</param>
    public BusyFigure(float x, float y, float scale, bool isMirrored = false)
    {
        _isMirrored = isMirrored;
        _body = new BlinkingProp(x, y, scale);
        Arms = new Prop(null, x, y, scale);
    }

    public Prop Body => _body;
    public Prop Arms { get; }

    /// <summary>What she does now.</summary>
    public Act? Act
    {
        get;
        set
        {
            field = value;
            (Body.Piece, _body.ShutEyes, Arms.Piece) = (value?.Body, value?.ShutEyes, value?.Arms);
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
        mood ??= gesture.mood;
        IEnumerable<string> face = mood.parts ?? people.Table.Faces[people.Find(People.Player)!.Body][mood.like];
        IEnumerable<string> blink = face.Select(static part => part is ['w', '-', 'e', ..] and not "w-eyes-happy" ? "w-eyes-merem" : part);

        var reach = new Rect(gesture.from, gesture.to - gesture.from);
        string posture = gesture.sits ? $"{gesture.lean.ToString(CultureInfo.InvariantCulture)}-{foot}" : "stands";
        return new Act(
            gesture,
            Paint($"{mood}-{posture}", gesture.sits ? s_sitting : s_standing, _isMirrored, painter => painter.Body(gesture, face, foot)),
            Paint($"{mood}-{posture}-blink", s_eyes, _isMirrored, painter => painter.Body(gesture, blink, foot)),
            Paint($"{gesture}-{rod}", reach, _isMirrored, painter => painter.Arms(gesture, rod)));
    }

    /// <summary>Has all these drawn before one of them is seen.</summary>
    public void Prepare(IReadOnlyList<Act> acts)
    {
        Body.Prepare(acts.SelectMany(static act => new[] { act.Body, act.ShutEyes }).Distinct());
        Arms.Prepare(acts.Select(static act => act.Arms).Distinct());
    }

    // Pictures are kept for the next time, with all that paints them. If that were a figure, it would keep its whole mini-game.
    private static Picture Paint(string name, Rect bounds, bool isMirrored, Func<GesturePainter, string> paint)
    {
        People people = GLOBAL.People;
        Person her = people.Find(People.Player)!;
        Costume[] worn = people.InOrder(SystemLocator.CostumeSystem.Loadout.Equipped.Select(static costume => costume.id));
        string clothes = string.Join('-', worn.Select(static costume => costume.Id));
        Rect place = bounds with { X = isMirrored ? Middle - bounds.Right : bounds.X - Middle };
        string toPlace = $"{(isMirrored ? "scale(-1 1) " : "")}translate({-Middle} 0)";
        return people.Draw($"people/{her.Id}/{name}-{(isMirrored ? "right" : "left")}-{clothes}", place, painter =>
        {
            var parts = new PartBox(Path.Combine(Stage.Current.Machine.ContentFolder, Folder), people.Table);
            return Painter.Svg(place, Painter.Group(toPlace, paint(new GesturePainter(painter, parts, her, worn))));
        });
    }
}

/// <summary>The pictures of her: all that lies behind the furniture, her eyes when she blinks, and her arms before it.</summary>
public sealed record Act(Gesture Gesture, Piece Body, Piece ShutEyes, Piece Arms);
