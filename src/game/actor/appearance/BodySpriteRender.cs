using core;
using environment;
using pawn;
using time;

namespace actor;

/// <summary>Gives a body the look of its character in the current place, and an umbrella when it rains there.</summary>
public sealed class BodySpriteRender(PersonFigure figure, ActorIdentifier identifier) : Component
{
    // Strength of rain up to which umbrellas stay closed.
    private const float Drizzle = 0.05f;

    // Not in OnEnable: a body in the pool is inactive when it gets its next character.
    protected override void OnCreate() => identifier.OnActorChange += Show;

    protected override void OnUpdate() =>
        figure.IsInRain = SystemLocator.RainState is { Strength: > Drizzle } && GLOBAL.CurrentScene.layout is { IsUnderOpenSky: true };

    // CostumeRender dresses the player character, whose clothes are separate costumes.
    private void Show(IActor? actor)
    {
        if (actor is not (null or IPlayerActor)) figure.Show(actor.Data.RenderData.Look);
    }
}
