using System.Collections;
using System.Numerics;
using actor;

namespace screens;

/// <summary>Lets a figure walk up and down between two X positions in world units, with pauses.</summary>
internal sealed class Stroll(float from, float to) : Component
{
    // Matches the walk animation, so that the feet don't slide over the ground.
    private const float UnitsPerSecond = 2.4f;

    protected override void OnStart()
    {
        if (Object.Get<IFigure>() is { } figure) Run(WalkRepeatedly(figure));
    }

    private IEnumerator WalkRepeatedly(IFigure figure)
    {
        while (true)
        {
            yield return WalkTo(figure, Stage.CosmeticRandom.Range(from, to));
            yield return Wait.Seconds(Stage.CosmeticRandom.Range(1f, 6));
        }
    }

    private IEnumerator WalkTo(IFigure figure, float targetX)
    {
        figure.LooksRight = targetX > Object.Position.X;
        figure.WalkSpeed = UnitsPerSecond;
        while (Object.Position.X != targetX)
        {
            float step = UnitsPerSecond * Stage.DeltaSeconds;
            float distance = targetX - Object.Position.X;
            Object.Position += new Vector3(Math.Clamp(distance, -step, step), 0, 0);
            yield return null;
        }
        figure.WalkSpeed = 0;
    }
}
