using System.Collections;
using System.Numerics;
using audio;
using core;
using dialog;
using environment;
using pawn;

namespace actor;

/// <summary>
/// An object that has lines or a sound, such as a gong, a notice board or a cat. A bubble above it shows that it can be tapped. The
/// player character then walks up to it; it plays its sound and shows its next line.
/// </summary>
internal sealed class TalkableObject(PlaceObject placeObject) : Component
{
    // In world units.
    private const float StopDistance = 1.2f, TriggerRadius = 0.25f;

    // Highest position of the bubble, in drawing units from the lower edge of the place. Above that, the HUD would cover it.
    private const float HighestBubble = 286;

    private readonly pawn.EventHandler _events = new();
    private SoundSource? _sound;
    private int _nextLine;

    private static IPlayerActor Player => GLOBAL.Player;

    /// <param name="sceneObject">Scene object of the talkable object. The component is added to a child of it.</param>
    /// <param name="placeObject">Its lines and its sound.</param>
    public static void Add(SceneObject sceneObject, PlaceObject placeObject) =>
        sceneObject.AddChild("Talkable").Add(new TalkableObject(placeObject));

    /// <summary>Shows a line. The player character can't walk until it has been read.</summary>
    public static IEnumerator ShowLine(string line)
    {
        Player.Locomotion?.Freeze();
        try
        {
            yield return SystemLocator.DialogSystem.Presenter.ShowTextAndWait(line, SpeakerInfo.Empty);
        }
        finally
        {
            Player.Locomotion?.Unfreeze();
        }
    }

    protected override void OnCreate()
    {
        float top = placeObject.lift - placeObject.picture.Bounds.Y;
        float bubbleHeight = MathF.Min(top, HighestBubble - placeObject.at.Y) / WorldDrawable.DrawingUnits;
        var bubble = new EmoticonHandler(() => bubbleHeight) { IsOverObject = true };
        Object.Add(new Body(new Shape.Circle(TriggerRadius)) { Layer = BodyLayers.People }); // detects the player character nearby
        Object.Add(new Sprite { TouchShape = placeObject.TouchArea, Lift = placeObject.lift / WorldDrawable.DrawingUnits });
        Object.Add(bubble);
        Object.Add(_events);
        _events.OnCollisionEnterEvent += bubble.Show;
        _events.OnCollisionExitEvent += bubble.Clear;
        _events.OnClick += OnClick;
    }

    private void OnClick()
    {
        if (GLOBAL.IsPlayerBusy) return;

        Vector2 ground = GLOBAL.CurrentScene.GetWalkTarget(Object.Position2D);
        if (_events.IsPlayerNear) Interact();
        else Player.WalkTo(ground, onArrive: Interact, stopDistance: StopDistance);
    }

    private void Interact()
    {
        if (GLOBAL.IsPlayerBusy) return;

        Player.Locomotion?.Stop();
        Player.FaceDirection = Facings.IsRightward(Player.Position, Object.Position2D);
        _sound?.Stop(); // repeated taps restart the sound instead of layering it
        _sound = (placeObject.sound ?? GLOBAL.SoundLibrary.button).PlaySound();
        if (placeObject.says.Length > 0) Run(ShowLine(placeObject.says[_nextLine++ % placeObject.says.Length]));
    }
}
