using System.Collections;
using System.Numerics;
using actor;
using pawn;

namespace cutscene;

/// <summary>Makes all actors around a spot, including the player character, walk in a circle round it.</summary>
public sealed record WalkInCircle(Spot Spot, float Seconds) : CutsceneNode, IAtSpot
{
    // Largest radius in world units, and the height of the ellipse relative to its width.
    private const float MaxRadius = 8.4f, Flatness = 0.26f;

    // Distance between two points of the path, and what remains of it at the left and right ends of the ellipse.
    private const float PointDistance = 2.6f, MinPointDistance = 0.7f;

    // Radius for an actor at the centre.
    private const float MinRadius = 0.7f;

    public override IEnumerator Play(CutscenePlayback playback)
    {
        Vector2 center = Spot.Find(playback).Position;
        CutscenePawn[] pawns = [.. playback.Pawns.All.Where(pawn => IsInCircle(pawn, center))];
        try
        {
            foreach (CutscenePawn pawn in pawns) StartWalking(pawn, center);
            yield return Wait.Seconds(Seconds);
        }
        finally
        {
            foreach (CutscenePawn pawn in pawns.Where(static pawn => pawn.HasBody)) pawn.Locomotion.Stop();
        }
    }

    private static bool IsInCircle(CutscenePawn pawn, Vector2 center) =>
        pawn is { IsOnStage: true, Posture: Posture.Stand } && GetOffset(pawn, center).Length() < MaxRadius;

    private static Vector2 GetOffset(CutscenePawn pawn, Vector2 center) => (pawn.Locomotion.Position - center) / new Vector2(1, Flatness);

    private void StartWalking(CutscenePawn pawn, Vector2 center)
    {
        Vector2 offset = GetOffset(pawn, center);
        float radius = MathF.Max(MinRadius, offset.Length());
        float angle = MathF.Atan2(offset.Y, offset.X);
        Locomotion locomotion = pawn.Body.Locomotion;
        locomotion.Stop();
        float distance = locomotion.Speed * Stage.FixedSeconds * Seconds;
        for (float covered = 0; covered < distance; covered += MinPointDistance) // enough points for the whole time
        {
            angle += PointDistance / radius;
            locomotion.ExtendPathTo(center + new Vector2(MathF.Cos(angle), MathF.Sin(angle) * Flatness) * radius);
        }
    }
}
