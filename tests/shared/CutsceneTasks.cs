using System.Numerics;
using actor;
using core;
using cutscene;
using pawn;

namespace shared;

/// <summary>Completes tasks of cutscenes, except for tutorials: to walk somewhere, to talk to characters, or to open the bag.</summary>
internal static class CutsceneTasks
{
    // The flower floats above the marked spot. In canvas units.
    private static readonly Vector2 s_flowerToGround = new(0, 76);

    private static CutsceneSystem Cutscenes => SystemLocator.CutsceneSystem;

    /// <summary>Makes one move. Returns false if the player can't act yet, or has none of these tasks.</summary>
    public static bool MakeMove(GameDriver driver)
    {
        if (driver.Stage.Canvases.Find("task") is null || GLOBAL.App.BlocksPlayer) return false;

        switch (Cutscenes.Playback?.Cutscene.name)
        {
            case "Pulang": WalkToIbu(driver); return true;
            case "Pagi Pertama" when driver.CanUse("openBag"): driver.Tap("openBag").Tap("close"); return true;
            case "Soang Penjaga": SneakPastEni(driver); return true;
            default: return FollowFlower(driver) || TalkToNearestCharacter(driver);
        }
    }

    public static void WalkToIbu(GameDriver driver)
    {
        Assert.True(Cutscenes.PawnRegistry.TryGet("6", out CutscenePawn? ibu));
        driver.TapWorld(ibu.Locomotion.Position - new Vector2(1.5f, 1)).WaitUntilStanding();
    }

    /// <summary>Walks while the goose looks away, and stops while it looks. Call until the task is complete.</summary>
    public static void SneakPastEni(GameDriver driver)
    {
        Assert.True(Cutscenes.PawnRegistry.TryGet("eni", out CutscenePawn? eni));
        ILocomotion goose = eni.Locomotion, player = GLOBAL.Player.Locomotion!;
        bool isWatched = goose.FaceDirection == Facings.IsRightward(goose.Position, player.Position);
        if (isWatched == (player.Velocity != Vector2.Zero)) driver.TapWorld(player.Position + new Vector2(6, 0));
        driver.Wait(seconds: 0.1f);
    }

    /// <summary>Walks to the spot that is marked by a flower.</summary>
    private static bool FollowFlower(GameDriver driver)
    {
        Element? flower =
            driver.Stage.Persistent.Roots.Where(static sceneObject => sceneObject is { Name: "Direction guide", IsActive: true })
            .SelectMany(static sceneObject => sceneObject.Get<Canvas>()!.Children).FirstOrDefault(static marker => marker.IsVisible);
        if (flower is null) return false;

        Vector2 groundPixel = (flower.Shift + s_flowerToGround) * driver.Stage.Canvases.PixelsPerUnit;
        driver.TapWorld(driver.Stage.World.PointAt(groundPixel)).WaitUntilStanding();
        return true;
    }

    /// <summary>Taps the nearest character with a speech bubble, or walks closer.</summary>
    private static bool TalkToNearestCharacter(GameDriver driver)
    {
        CutscenePawn? nearest = Cutscenes.PawnRegistry.Others.Where(static pawn => pawn.IsOnStage && HasSpeechBubble(pawn))
            .MinBy(static pawn => Vector2.Distance(pawn.Locomotion.Position, GLOBAL.Player.Position));
        if (nearest is null) return false;

        Rect visibleArea = driver.Stage.World.View.Area.Inset(1);
        Vector2 feet = nearest.Locomotion.Position;
        Vector2 target = visibleArea.Contains(feet)
            ? feet + new Vector2(0, 2) // the body
            : Vector2.Clamp(feet, visibleArea.Corner, visibleArea.Corner + visibleArea.Size);
        driver.TapWorld(target).WaitUntilStanding();
        return true;
    }

    private static bool HasSpeechBubble(CutscenePawn pawn) =>
        pawn.Transform.Children.Any(static child => child.Name == "Bubble" && child.Get<Sprite>() is { IsEnabled: true });
}
