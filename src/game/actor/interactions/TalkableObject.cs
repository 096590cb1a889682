using System.Collections;
using System.Numerics;
using audio;
using core;
using dialog;
using environment;
using pawn;

namespace actor;

/// <summary>
/// An object that talks, such as a gong, a notice board or a cat. A bubble above it shows that it can be tapped. The player
/// character walks up to it; it plays its sound and shows its next line.
/// </summary>
internal sealed class TalkableObject(PlaceObject thing) : Component
{
    private const float StopDistance = 1.2f;

    // Highest position of the bubble, in drawing units from the lower edge of the place. Above it, the HUD would cover the
    // bubble.
    private const float HighestBubble = 286;

    private readonly pawn.EventHandler _events = new();
    private SoundSource? _sound;
    private int _next;

    private static IPlayerActor Player => GLOBAL.Player;

    /// <param name="place">Scene object of the talkable object. The component is added to a child of it.</param>
    /// <param name="thing">Its lines and its sound.</param>
    public static void Add(SceneObject place, PlaceObject thing) => place.AddChild("answer").Add(new TalkableObject(thing));

    protected override void OnCreate()
    {
        float height = MathF.Min(thing.lift - thing.picture.Bounds.Y, HighestBubble - thing.at.Y) / WorldDrawable.DrawingUnits;
        var bubble = new EmoticonHandler(() => height) { IsOverThing = true };
        Object.Add(new Body(new Shape.Circle(0.25f)) { Layer = BodyLayers.People }); // trigger for the player character's approach
        Object.Add(new Sprite { TouchShape = thing.Outline, Lift = thing.lift / WorldDrawable.DrawingUnits });
        Object.Add(bubble);
        Object.Add(_events);
        _events.OnCollisionEnterEvent += bubble.Show;
        _events.OnCollisionExitEvent += bubble.Clear;
        _events.OnClick += OnClick;
    }

    private void OnClick()
    {
        if (TalkInteraction.IsPlayerBusy) return;

        Vector2 ground = GLOBAL.CurrentScene.GroundAt(Object.Foot);
        if (_events.IsPlayerNear) Answer();
        else Player.WalkTo(ground, onArrive: Answer, stopDistance: StopDistance);
    }

    private void Answer()
    {
        if (TalkInteraction.IsPlayerBusy) return;

        Player.Locomotion?.Stop();
        Player.FaceDirection = Facings.IsRightward(Player.Position, Object.Foot);
        _sound?.Stop(); // repeated taps restart the sound instead of layering it
        _sound = (thing.sound ?? GLOBAL.SoundLibrary.button).PlaySound();
        if (thing.says.Length > 0) Run(Say(thing.says[_next++ % thing.says.Length]));
    }

    /// <summary>Shows a line. The player character can't walk until it has been read.</summary>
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
