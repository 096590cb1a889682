using System.Collections;
using System.Numerics;
using audio;
using core;
using dialog;
using environment;
using pawn;

namespace actor;

/// <summary>
/// A thing that answers: a gong, a notice board, a cat. As with a <see cref="PersistenceMob"/>, a bubble over it shows that she
/// can tap it. She walks up to it, then hears its sound and reads what there is to say about it, one line each time.
/// </summary>
internal sealed class TalkingThing(PlaceThing thing) : Component
{
    private const float StopDistance = 1.2f;

    // Drawing units from the lower edge of the place. Higher up, the bubble would lie under the signs at the edge of the window.
    private const float HighestBubble = 286;

    private readonly pawn.EventHandler _events = new();
    private SoundSource? _sound;
    private int _next;

    private static IPlayerActor Player => GLOBAL.Player;

    /// <param name="place">The thing as it is seen. What it says comes and goes with it.</param>
    /// <param name="thing">What it says, and how it sounds.</param>
    public static void Add(SceneObject place, PlaceThing thing) => place.AddChild("answer").Add(new TalkingThing(thing));

    protected override void OnCreate()
    {
        float height = MathF.Min(thing.lift - thing.picture.Bounds.Y, HighestBubble - thing.at.Y) / Thing.DrawingUnits;
        var bubble = new EmoticonHandler(() => height) { IsOverThing = true };
        Object.Add(new Body(new Shape.Circle(0.25f)) { Layer = BodyLayers.People }); // by it she notices the thing
        Object.Add(new Sprite { TouchShape = thing.Outline, Lift = thing.lift / Thing.DrawingUnits });
        Object.Add(bubble);
        Object.Add(_events);
        _events.OnCollisionEnterEvent += bubble.Show;
        _events.OnCollisionExitEvent += bubble.Clear;
        _events.OnClick += OnClick;
    }

    private void OnClick()
    {
        if (Approach.IsPlayerBusy) return;

        Vector2 ground = GLOBAL.CurrentScene.GroundAt(Object.Foot);
        if (_events.IsPlayerNear) Answer();
        else Player.WalkTo(ground, onArrive: Answer, stopDistance: StopDistance);
    }

    private void Answer()
    {
        if (Approach.IsPlayerBusy) return;

        Player.Locomotion?.Stop();
        Player.FaceDirection = Facings.IsRightward(Player.Position, Object.Foot);
        _sound?.Stop(); // however often she strikes a gong, it is one gong
        _sound = (thing.sound ?? GLOBAL.SoundLibrary.button).PlaySound();
        if (thing.says.Length > 0) Run(Say(thing.says[_next++ % thing.says.Length]));
    }

    /// <summary>It is read to her: she stands still until she has heard it.</summary>
    public static IEnumerator Say(string line)
    {
        Player.Locomotion?.Freeze();
        try
        {
            yield return SystemLocator.DialogSystem.Presenter.Say(line, SpeakerInfo.Empty);
        }
        finally
        {
            Player.Locomotion?.Unfreeze();
        }
    }
}
