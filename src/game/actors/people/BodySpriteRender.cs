using core;
using environment;
using pawn;
using time;

namespace actor;

/// <summary>
/// Lets a body look like whoever it stands for now: dressed for the place where he is, and under his umbrella when it rains
/// there.
/// </summary>
public sealed class BodySpriteRender(PersonFigure figure, ActorIdentifier identifier) : Component
{
    // Nobody opens his umbrella for the first drops.
    private const float Drizzle = 0.05f;

    // Both end with the body. And it must hear of its next actor also while it waits in the pool.
    protected override void OnCreate() => identifier.OnActorChange += Show;

    protected override void OnUpdate() =>
        figure.IsInRain = SystemLocator.RainState is { Strength: > Drizzle } && GLOBAL.CurrentScene.layout is { IsUnderOpenSky: true };

    // The player dresses piece by piece: that is for the CostumeRender.
    private void Show(IActor? actor)
    {
        if (actor is not (null or IPlayerActor)) figure.Show(actor.Data.RenderData.Look);
    }
}
