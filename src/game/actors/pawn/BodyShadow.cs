using System.Numerics;
using actor;
using core;
using environment;

namespace pawn;

/// <summary>The long shadow of somebody who walks about, and the shade that falls on her. Under a roof there is neither.</summary>
public sealed class BodyShadow(IFigure figure) : Component
{
    // How quickly she gets darker, and how often she looks where she stands.
    private const float ShadePerSecond = 1, PauseSeconds = 0.2f;

    // Clothes keep more of the light than the ground.
    private const float Darkness = 0.75f;

    private const float Height = 4;
    private static readonly Vector2[] s_outline =
    [
        new(-0.3f, 0), new(0.3f, 0), new(0.5f, 1.7f), new(0.8f, 2.4f), new(0.9f, 3.2f), new(0.5f, Height),
        new(-0.5f, Height), new(-0.9f, 3.2f), new(-0.8f, 2.4f), new(-0.5f, 1.7f),
    ];

    private FreeformLight _shadow = null!;
    private float _shade;
    private float _shadeHere;
    private float _pause;

    protected override void OnCreate()
    {
        Object.Add(new ShadowProcedural(s_outline));
        _shadow = Object.Get<FreeformLight>()!;
    }

    protected override void OnUpdate()
    {
        _pause -= Stage.DeltaSeconds;
        if (_pause <= 0) LookAround();
        if (_shade == _shadeHere) return;

        float step = ShadePerSecond * Stage.DeltaSeconds;
        _shade = Math.Clamp(_shadeHere, _shade - step, _shade + step);
        figure.Tint = Color.Mix(Color.White, ShadowProcedural.Shade, _shade);
    }

    private void LookAround()
    {
        _pause = PauseSeconds;
        bool isInTheSun = GLOBAL.CurrentScene.layout is { IsUnderOpenSky: true };
        Object.LocalScale = new Vector2(figure.Height / Height);
        _shadow.Intensity = isInTheSun ? 1 : 0;
        _shadeHere = isInTheSun ? Darkness * Stage.World.ShadeAt(new Vector2(Object.Position.X, Object.Position.Y), _shadow) : 0;
    }
}
