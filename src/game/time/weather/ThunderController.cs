using System.Collections;
using audio;
using core;

namespace time;

/// <summary>Lightning and thunder at random intervals, while the component is enabled.</summary>
/// <param name="strength">Strength of light and sound, from 0 to 1. It is 1 outdoors.</param>
public sealed class ThunderController(float strength) : Component
{
    private const float MinPauseSeconds = 10, MaxPauseSeconds = 30;

    // Short flashes before the last one, which fades out. More than three flashes in a second could trigger an epileptic seizure.
    private const int MinShortFlashes = 1, MaxShortFlashes = 2;

    // Duration of a short flash, and of the darkness after it.
    private const int MinFlashFrames = 3, MaxFlashFrames = 10;
    private const int MinDarkFrames = 3, MaxDarkFrames = 4;

    private const float FadeSeconds = 1;

    private GlobalLight _light = null!;

    private RandomSource Random => Stage.CosmeticRandom;

    protected override void OnCreate() => _light = Object.Add(new GlobalLight { Color = Color.Hex("#525E4D"), IsEnabled = false });

    protected override void OnEnable() => Run(StrikeRoutine());

    protected override void OnDisable()
    {
        Stage.Tweens.Stop(this);
        _light.IsEnabled = false;
    }

    private IEnumerator StrikeRoutine()
    {
        while (true)
        {
            yield return Wait.Seconds(Random.Range(MinPauseSeconds, MaxPauseSeconds));
            int shortFlashes = Random.Range(MinShortFlashes, MaxShortFlashes + 1);
            for (int i = 0; i < shortFlashes; i++) yield return Flash();
            FadeAway();
            GLOBAL.SoundLibrary.thunder.PlaySound()?.Volume = strength;
        }
    }

    private IEnumerator Flash()
    {
        _light.Intensity = strength;
        _light.IsEnabled = true;
        int flashFrames = Random.Range(MinFlashFrames, MaxFlashFrames + 1);
        for (int frame = 0; frame < flashFrames; frame++) yield return null;

        _light.IsEnabled = false;
        int darkFrames = Random.Range(MinDarkFrames, MaxDarkFrames + 1);
        for (int frame = 0; frame < darkFrames; frame++) yield return null;
    }

    /// <summary>The last flash, which fades out.</summary>
    private void FadeAway()
    {
        _light.IsEnabled = true;
        Stage.Tweens.Run(strength, 0, FadeSeconds, intensity => _light.Intensity = intensity)
            .With(Ease.InOut).Named(this).Then(() => _light.IsEnabled = false);
    }
}
