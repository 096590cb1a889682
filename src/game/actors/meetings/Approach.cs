using System.Numerics;
using audio;
using core;
using dialog;
using pawn;

namespace actor;

/// <summary>
/// How she comes to talk with somebody before her: a bubble over his head shows that he would, she taps him and walks up
/// to him, and they turn to each other.
/// </summary>
internal sealed class Approach(ITalker other)
{
    // As far as she notices people. It also reaches over a counter.
    private const float TalkDistance = 2.7f;

    // Then their heads don't touch.
    private const float StopDistance = 1.9f;
    private const float GuestStopDistance = 0.1f;

    private FaceDirection _before;

    // Where he was when she set out to him.
    private Vector2 _seenAt;

    /// <summary>She has no hand free: she reads, answers, or is on her way to another place.</summary>
    public static bool IsPlayerBusy => GLOBAL.App.IsBusy || !SystemLocator.InputService.Enabled || Stage.Current.Canvases.TakeFocus;

    private static IPlayerActor Player => GLOBAL.Player;

    /// <summary>He has a body now, and hears from it what she does. When he gives it back it forgets him by itself.</summary>
    public void Begin(ActorObject body)
    {
        body.Events.OnClick += OnClick;
        body.Events.OnCollisionEnterEvent += NoticePlayer;
        body.Events.OnCollisionExitEvent += ShowMood;
        ShowMood();
    }

    /// <summary>Shows over his head whether he would talk with her.</summary>
    public void ShowMood()
    {
        if (other.Body is not { } body) return;

        if (body.Events.IsPlayerNear && other.Refusal is null) body.Emoticon.Show();
        else body.Emoticon.Clear();
    }

    /// <summary>He goes on with what he was doing.</summary>
    public void LetGo()
    {
        if (other.Body is not { } body) return;

        body.Locomotion.Unfreeze();
        body.Locomotion.FaceDirection = _before;
        ShowMood();
    }

    private static bool IsNear(ActorObject body) => Vector2.Distance(Player.Position, body.Locomotion.Position) <= TalkDistance;

    private void NoticePlayer()
    {
        DialogPanel.Expect(other.Look);
        ShowMood();
    }

    // Also to one who is on his way: he may stand when she is there, and no tap is in vain.
    private void OnClick()
    {
        if (IsPlayerBusy || other.Body is not { } body) return;

        DialogPanel.Expect(other.Look);
        _seenAt = body.Locomotion.Position;
        if (IsNear(body)) Meet();
        else if (GuestPlace.Near(body, TalkDistance) is { } place) WalkTo(place, GuestStopDistance);
        else WalkTo(_seenAt, StopDistance);
    }

    private void WalkTo(Vector2 place, float stopDistance) => Player.WalkTo(place, onArrive: Meet, stopDistance: stopDistance);

    // He may have gone while she was on her way to him, or only taken a step: then she goes after him.
    private void Meet()
    {
        if (IsPlayerBusy || other.Body is not { } body) return;

        if (IsNear(body) && other.Refusal is null) Greet(body);
        else if (other.Refusal is null && Vector2.Distance(body.Locomotion.Position, _seenAt) is > 0 and < TalkDistance) OnClick();
        else if (body.Locomotion.Velocity != Vector2.Zero) Tell(TalkTexts.InAHurry.GetText(body.Object.Name));
        else GameLog.Log($"{body.Object.Name} {other.Refusal}. ignore");
    }

    private static void Tell(string news) => Player.ShowFloatingText(news);

    private void Greet(ActorObject body)
    {
        GLOBAL.SoundLibrary.button.PlaySound();
        Locomotion his = body.Locomotion;
        _before = his.FaceDirection;
        Player.Locomotion?.Stop();
        Player.FaceDirection = Facings.IsRightward(Player.Position, his.Position);
        if (body.Animation.Posture == Posture.Stand) his.FaceDirection = Facings.IsRightward(his.Position, Player.Position);
        body.Emoticon.Clear();
        his.Freeze();
        other.Talk();
    }
}
