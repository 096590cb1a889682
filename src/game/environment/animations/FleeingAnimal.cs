using System.Numerics;

namespace environment;

/// <summary>Startles an animal when the player character comes near, and calms it slowly after she has left.</summary>
internal sealed class FleeingAnimal(Sprite animal, float reach) : Component
{
    private const float StartlePerSecond = 2, CalmPerSecond = 0.8f;

    private Trigger _trigger = null!;

    protected override void OnCreate() =>
        _trigger = Object.Add(new Trigger(new Shape.Circle(reach)) { DetectedLayers = BodyLayers.Player });

    protected override void OnUpdate()
    {
        bool isNear = _trigger.Inside.Count > 0;
        Fright fright = animal.Fright;
        if (!isNear && fright.Amount == 0) return;

        // Keeps the side to which the animal has fled, even if the player character walks past it.
        float side = fright.Amount > 0 ? fright.Side : SideAwayFrom(_trigger.Inside[0].Object.Position);
        float amount = fright.Amount + Stage.DeltaSeconds * (isNear ? StartlePerSecond : -CalmPerSecond);
        animal.Fright = new Fright(Math.Clamp(amount, 0, 1), side, IsFading: !isNear);
    }

    /// <summary>The <see cref="Fright.Side"/> to which the animal flees from this position.</summary>
    private float SideAwayFrom(Vector3 position)
    {
        bool fleesLeft = Object.Position.X < position.X;
        return fleesLeft == animal.IsMirrored ? 1 : -1; // in a mirrored picture, left and right are exchanged
    }
}
