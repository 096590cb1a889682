using System.Numerics;
using audio;
using core;
using dialog;
using pawn;

namespace actor;

/// <summary>
/// Starts a conversation with a villager: a speech bubble shows that he is ready to talk, a tap makes the player character walk
/// up to him, and the two turn to each other, unless he sits or sleeps.
/// </summary>
internal sealed class TalkInteraction(ITalkTarget target)
{
    // Largest distance for a conversation, enough to reach over a counter. This and the following lengths are in world units.
    internal const float TalkDistance = 2.7f;

    // Distance from the villager at which the player character stops. It keeps their heads apart.
    internal const float StopDistance = 1.9f;

    // Distance from a spot beside the villager at which it counts as reached.
    internal const float SpotStopDistance = 0.1f;

    private FaceDirection _previousFacing;

    // Position of the villager when the player character set out to him.
    private Vector2 _positionAtTap;

    private static IPlayerActor Player => GLOBAL.Player;

    /// <summary>Call when the villager gets a visible body. Subscribes to its events until the body is returned to the pool.</summary>
    public void Begin(ActorObject body)
    {
        body.Events.OnClick += OnClick;
        body.Events.OnCollisionEnterEvent += NoticePlayer;
        body.Events.OnCollisionExitEvent += UpdateBubble;
        UpdateBubble();
    }

    /// <summary>Shows a bubble over the villager if the player character is near and he is ready to talk.</summary>
    public void UpdateBubble()
    {
        if (target.Body is not { } body) return;

        if (body.Events.IsPlayerNear && target.RefusalReason is null) body.Emoticon.Show();
        else body.Emoticon.Clear();
    }

    /// <summary>Ends the conversation: the villager goes on with what he was doing.</summary>
    public void Release()
    {
        if (target.Body is not { } body) return;

        body.Locomotion.Unfreeze();
        body.Locomotion.FaceDirection = _previousFacing;
        UpdateBubble();
    }

    private static bool IsNear(ActorObject body) => Vector2.Distance(Player.Position, body.Locomotion.Position) <= TalkDistance;

    private void NoticePlayer()
    {
        DialogPanel.PreloadFaces(target.Look);
        UpdateBubble();
    }

    // Allowed for a walking villager, too: he may have stopped by the time the player character arrives.
    private void OnClick()
    {
        if (GLOBAL.IsPlayerBusy || target.Body is not { } body) return;

        DialogPanel.PreloadFaces(target.Look);
        _positionAtTap = body.Locomotion.Position;
        if (IsNear(body)) TryTalk();
        else if (TalkSpotFinder.Find(body, TalkDistance) is { } spot) WalkTo(spot, SpotStopDistance);
        else WalkTo(_positionAtTap, StopDistance);
    }

    private void WalkTo(Vector2 spot, float stopDistance) => Player.WalkTo(spot, onArrive: TryTalk, stopDistance: stopDistance);

    /// <summary>Begins the conversation, or follows a villager who has moved a little meanwhile.</summary>
    private void TryTalk()
    {
        if (GLOBAL.IsPlayerBusy || target.Body is not { } body) return;

        bool canTalk = target.RefusalReason is null;
        float distanceMoved = Vector2.Distance(body.Locomotion.Position, _positionAtTap);
        if (canTalk && IsNear(body)) BeginTalk(body);
        else if (canTalk && distanceMoved is > 0 and < TalkDistance) OnClick();
        else if (body.Locomotion.Velocity != Vector2.Zero) Player.ShowFloatingText(TalkTexts.InAHurry.GetText(body.Object.Name));
        else GameLog.Log($"{body.Object.Name} {target.RefusalReason}. ignore");
    }

    private void BeginTalk(ActorObject body)
    {
        GLOBAL.SoundLibrary.button.PlaySound();
        Locomotion locomotion = body.Locomotion;
        _previousFacing = locomotion.FaceDirection;
        Player.Locomotion?.Stop();
        Player.FaceDirection = Facings.IsRightward(Player.Position, locomotion.Position);
        if (body.Animation.Posture == Posture.Stand) locomotion.FaceDirection = Facings.IsRightward(locomotion.Position, Player.Position);
        body.Emoticon.Clear();
        locomotion.Freeze();
        target.Talk();
    }
}
