using System.Numerics;

namespace environment;

/// <summary>Startles an animal when the player comes near, and lets it take its time to come back.</summary>
internal sealed class Shyness(Sprite animal, float reach) : Component
{
    private const float StartlePerSecond = 2, CalmPerSecond = 0.8f;

    private Trigger _around = null!;

    protected override void OnCreate() =>
        _around = Object.Add(new Trigger(new Shape.Circle(reach)) { Notices = BodyLayers.Player });

    protected override void OnUpdate()
    {
        bool isNear = _around.Inside.Count > 0;
        Fright fright = animal.Fright;
        if (!isNear && fright.Amount == 0) return;

        // It keeps to the side that it has fled to, also when she walks on past it.
        float side = fright.Amount > 0 ? fright.Side : SideAwayFrom(_around.Inside[0].Object.Position);
        float amount = fright.Amount + Stage.DeltaSeconds * (isNear ? StartlePerSecond : -CalmPerSecond);
        animal.Fright = new Fright(Math.Clamp(amount, 0, 1), side, IsFading: !isNear);
    }

    private float SideAwayFrom(Vector3 other) => Object.Position.X < other.X == animal.IsMirrored ? 1 : -1;
}
