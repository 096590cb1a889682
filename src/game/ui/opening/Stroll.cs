using System.Collections;
using System.Numerics;
using actor;

namespace userInterface;

/// <summary>Lets somebody walk up and down the lane, with a rest now and then.</summary>
internal sealed class Stroll(float from, float to) : Component
{
    // In a stride of a walking figure, a foot on the ground moves back just as fast.
    private const float UnitsPerSecond = 2.4f;

    private IFigure _figure = null!;

    protected override void OnStart()
    {
        _figure = Object.Get<IFigure>()!;
        Run(WalkAbout());
    }

    private IEnumerator WalkAbout()
    {
        while (true)
        {
            yield return WalkTo(Stage.Chance.Range(from, to));
            yield return Wait.Seconds(Stage.Chance.Range(1f, 6));
        }
    }

    private IEnumerator WalkTo(float goal)
    {
        float way = goal - Object.Position.X;
        _figure.LooksRight = way > 0;
        _figure.IsWalking = true;
        while (Object.Position.X != goal)
        {
            float step = UnitsPerSecond * Stage.DeltaSeconds;
            float left = goal - Object.Position.X;
            Object.Position += new Vector3(Math.Clamp(left, -step, step), 0, 0);
            yield return null;
        }
        _figure.IsWalking = false;
    }
}
