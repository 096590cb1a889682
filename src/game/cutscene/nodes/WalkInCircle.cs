using System.Collections;
using System.Numerics;
using actor;
using pawn;

namespace cutscene;

/// <summary>Makes all actors around a spot, including the player character, walk in a circle round it.</summary>
public sealed record GoRound(Spot Where, float Seconds) : CutsceneNode, IAtSpot
{
    // Largest radius in world units, and the height of the ellipse relative to its width.
    private const float Widest = 8.4f, Flatness = 0.26f;

    private const float Stride = 2.6f, ShortestStride = 0.7f;

    public override IEnumerator Play(CutscenePlayback scene)
    {
        Vector2 middle = Where.Find(scene).At;
        CutscenePawn[] all = [.. scene.Pawns.All.Where(one => IsInRing(one, middle))];
        try
        {
            foreach (CutscenePawn one in all) Begin(one, middle);
            yield return Wait.Seconds(Seconds);
        }
        finally
        {
            foreach (CutscenePawn one in all.Where(static one => one.HasBody)) one.Locomotion.Stop();
        }
    }

    private static bool IsInRing(CutscenePawn one, Vector2 middle) =>
        one is { IsOnStage: true, Posture: Posture.Stand } && Flatten(one, middle).Length() < Widest;

    private static Vector2 Flatten(CutscenePawn one, Vector2 middle) => (one.Locomotion.Position - middle) / new Vector2(1, Flatness);

    private void Begin(CutscenePawn one, Vector2 middle)
    {
        Vector2 place = Flatten(one, middle);
        float across = MathF.Max(ShortestStride, place.Length()), angle = MathF.Atan2(place.Y, place.X);
        Locomotion legs = one.Body.Locomotion;
        legs.Stop();
        float way = legs.Speed * Stage.FixedSeconds * Seconds;
        for (float walked = 0; walked < way; walked += ShortestStride)
        {
            angle += Stride / across;
            legs.WalkOnTo(middle + new Vector2(MathF.Cos(angle), MathF.Sin(angle) * Flatness) * across);
        }
    }
}
