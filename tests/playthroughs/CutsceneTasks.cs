/*
 * Moves the player character through cutscene tasks by tapping in the world. Act is the only entry
 * point: the caller repeats it, and each call makes one short move and returns, judging the
 * situation afresh. Three scenes have moves of their own; in all others a visible flower marker is
 * followed first, and otherwise the nearest character with a speech bubble is approached. Nothing
 * is remembered between calls, since all state is read from the stage and the cutscene system.
 */
using System.Numerics;
using actor;
using core;
using cutscene;
using journeys;
using pawn;

namespace playthroughs;

/// <summary>Completes tasks of cutscenes for which the player character has to walk.</summary>
internal static class Adventures
{
    private static CutsceneSystem Scenes => SystemLocator.CutsceneSystem;

    /// <summary>Makes one move. Returns false if the player can't act or has no task.</summary>
    public static bool Act(Play play)
    {
        // Without a task on screen, or while the app is busy, a tap would be pointless, so the
        // caller has to do something else.
        if (play.Stage.Canvases.Find("task") is null || GLOBAL.App.IsBusy) return false;

        switch (Scenes.Playback?.Scene.name)
        {
            case "Pulang": FindIbu(play); return true;
            // Once the bag button is gone, this case no longer matches and the scene is handled by
            // the default below.
            case "Pagi Pertama" when play.Has("openBag"): play.Tap("openBag").Tap("close"); return true;
            case "Soang Penjaga": StealPastEni(play); return true;
            // The second helper runs only if there is no flower, so a call never makes two moves.
            default: return FollowFlower(play) || ListenToSomebody(play);
        }
    }

    /// <summary>Walks to the spot that is marked by a flower.</summary>
    private static bool FollowFlower(Play play)
    {
        Element? flower = play.Stage.Persistent.Roots.Where(static thing => thing is { Name: "Direction guide", IsActive: true })
            .SelectMany(static thing => thing.Get<Canvas>()!.Children).FirstOrDefault(static pin => pin.IsVisible);
        if (flower is null) return false;

        // The pin floats away from the spot it marks: 76 canvas units are added to reach the
        // ground, then canvas units become pixels and pixels a point in the world.
        Vector2 ground = (flower.Shift + new Vector2(0, 76)) * play.Stage.Canvases.PixelsPerUnit;
        play.TapWorld(play.Stage.World.PointAt(ground)).Stand();
        return true;
    }

    /// <summary>Taps the nearest character with a speech bubble, or walks closer.</summary>
    private static bool ListenToSomebody(Play play)
    {
        // Null if nobody on stage is inviting, as MinBy returns null for an empty sequence of
        // objects.
        CutscenePawn? nearest = Scenes.PawnRegistry.Others.Where(static pawn => pawn.IsOnStage && IsInviting(pawn))
            .MinBy(static pawn => Vector2.Distance(pawn.Locomotion.Position, GLOBAL.Player.Position));
        if (nearest is null) return false;

        Rect seen = play.Stage.World.View.Area.Inset(1);
        Vector2 his = nearest.Locomotion.Position;
        // A visible character is tapped 2 units above its position. Otherwise the position is
        // limited to the visible area: with a view from (1, 1) to (9, 6), somebody at (14, 3)
        // leads to a tap at (9, 3), and a later call continues from there.
        play.TapWorld(seen.Contains(his) ? his + new Vector2(0, 2) : Vector2.Clamp(his, seen.Corner, seen.Corner + seen.Size)).Stand();
        return true;
    }

    /// <summary>
    /// The bubble's sprite must be enabled, since the child object alone doesn't show that the
    /// character wants to talk.
    /// </summary>
    private static bool IsInviting(CutscenePawn pawn) =>
        pawn.Transform.Children.Any(static part => part.Name == "Bubble" && part.Get<Sprite>() is { IsEnabled: true });

    private static void FindIbu(Play play)
    {
        Assert.True(Scenes.PawnRegistry.TryGet("6", out CutscenePawn? ibu));
        // Aims at the ground beside her and not at the character herself.
        play.TapWorld(ibu.Locomotion.Position - new Vector2(1.5f, 1)).Stand();
    }

    /// <summary>Walks only while the goose looks away.</summary>
    private static void StealPastEni(Play play)
    {
        Assert.True(Scenes.PawnRegistry.TryGet("eni", out CutscenePawn? eni));
        ILocomotion goose = eni.Locomotion, legs = GLOBAL.Player.Locomotion!;
        // The goose sees the player character if it faces the side on which the player character
        // stands.
        bool isWatched = goose.FaceDirection == Facings.IsRightward(goose.Position, legs.Position);
        // Taps only if the state has to change: watched while walking, or unwatched while
        // standing. In the other two cases the current behavior is already right.
        if (isWatched == (legs.Velocity != Vector2.Zero)) play.TapWorld(legs.Position + new Vector2(6, 0));
        // Short, so that a turn of the goose is noticed by the next call soon enough.
        play.Wait(seconds: 0.1f);
    }
}
