using System.Collections;
using System.Numerics;
using actor;
using audio;
using core;
using tovarine.util;

namespace pawn;

/// <summary>Moves the limbs of a figure as its body goes, lets its steps be heard, and keeps its hands busy for a second.</summary>
public sealed class AnimationHandler(Body body, IFigure figure, ILocomotion locomotion) : Component
{
    // Half a screen: she hears the steps of those whom she sees, and her own ones best.
    private const float Earshot = 14;

    private SoundSource _feet = null!;
    private Routine? _action;

    /// <inheritdoc cref="IFigure.Posture"/>
    public Posture Posture { get => figure.Posture; set => figure.Posture = value; }

    /// <summary>
    /// It stands still and is busy for a second. Whoever asks again meanwhile begins that second anew; the first is not
    /// called back.
    /// </summary>
    public void PlayActionAnimation(Action? onEnd)
    {
        _action?.Stop();
        _action = Run(Act(onEnd));
    }

    protected override void OnCreate() => _feet = new SoundSource(Stage.Sounds) { Channel = Stage.Sounds.Channel("SFX") };
    protected override void OnEnable() => figure.Stepped += FootStep;

    protected override void OnDisable()
    {
        figure.Stepped -= FootStep;
        figure.Pace = 0;
        figure.Posture = Posture.Stand;
    }

    protected override void OnUpdate() => figure.Pace = body.Velocity.Length();

    private IEnumerator Act(Action? onEnd)
    {
        try
        {
            locomotion.Freeze();
            figure.IsActing = true;
            yield return Yields.OneSecond;
        }
        finally
        {
            // Also when it is hidden meanwhile: it would stand there for ever.
            figure.IsActing = false;
            locomotion.Unfreeze();
        }
        onEnd?.Invoke();
    }

    /// <summary>In a scene of her story nobody is heard walking: it has sounds of its own.</summary>
    private void FootStep()
    {
        if (!SystemLocator.IsReady || !AudioSettings.FootstepEnabled) return;
        if (GLOBAL.IsScenePlaying) return;

        float nearness = 1 - Vector2.Distance(locomotion.Position, GLOBAL.Player.Position) / Earshot;
        if (nearness <= 0) return;

        _feet.Volume = nearness * nearness;
        _feet.Play(Stage.Whims.Pick(GLOBAL.SoundLibrary.footSteps));
    }
}
