using System.Collections;
using System.Numerics;
using actor;
using audio;
using core;
using tovarine.util;

namespace pawn;

/// <summary>Animates a figure according to the speed of its body, plays its footsteps, and plays the working animation.</summary>
public sealed class AnimationHandler(Body body, IFigure figure, ILocomotion locomotion) : Component
{
    // Distance at which footsteps can't be heard any more, about half a screen.
    private const float MaxHearingDistance = 14;

    private SoundSource _footstepSound = null!;
    private Coroutine? _action;

    /// <inheritdoc cref="IFigure.Posture"/>
    public Posture Posture { get => figure.Posture; set => figure.Posture = value; }

    /// <summary>
    /// Stops the figure, plays its working animation for a second, and then calls back. If the figure is hidden meanwhile, it never
    /// calls back. Another call meanwhile restarts that second, and only the new callback remains.
    /// </summary>
    public void PlayActionAnimation(Action? onEnd)
    {
        _action?.Stop();
        _action = Run(PlayAction(onEnd));
    }

    protected override void OnCreate() => _footstepSound = new SoundSource(Stage.Sounds) { Channel = Stage.Sounds.Channel("SFX") };
    protected override void OnEnable() => figure.Stepped += FootStep;

    protected override void OnDisable()
    {
        figure.Stepped -= FootStep;
        figure.WalkSpeed = 0;
        figure.Posture = Posture.Stand;
    }

    protected override void OnUpdate() => figure.WalkSpeed = body.Velocity.Length();

    private IEnumerator PlayAction(Action? onEnd)
    {
        try
        {
            locomotion.Freeze();
            figure.IsWorking = true;
            yield return Yields.OneSecond;
        }
        finally
        {
            // Also runs if the figure is hidden meanwhile. Otherwise it could never move again.
            figure.IsWorking = false;
            locomotion.Unfreeze();
        }
        onEnd?.Invoke();
    }

    /// <summary>Plays a footstep, except during cutscenes, which have their own sounds.</summary>
    private void FootStep()
    {
        if (!SystemLocator.IsReady || !AudioSettings.FootstepEnabled) return;
        if (GLOBAL.IsScenePlaying) return;

        float nearness = 1 - Vector2.Distance(locomotion.Position, GLOBAL.Player.Position) / MaxHearingDistance;
        if (nearness <= 0) return;

        _footstepSound.Volume = nearness * nearness;
        _footstepSound.Play(Stage.CosmeticRandom.Pick(GLOBAL.SoundLibrary.footSteps));
    }
}
