using System.Collections;
using audio;
using core;

namespace time;

/// <summary>Lightning and thunder at random intervals, while the component is enabled.</summary>
/// <param name="strength">Strength of light and sound, from 0 to 1. It is 1 outdoors.</param>
public sealed class ThunderController(float strength) : Component
{
    private const float MinStrikeDelay = 10, MaxStrikeDelay = 30;

    // Number of flashes before the last one, which fades out. It is rounded up. More than three flashes in a second could trigger
    // an epileptic seizure.
    private const float MinFlash = 0, MaxFlash = 2;
    private const float MinLightningLingerFrames = 2, MaxLightningLingerFrames = 10;
    private const int MinLightningNextFlashDelayFrames = 3, MaxLightningNextFlashDelayFrames = 5;
    private const float LightningFadeDuration = 1;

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
            yield return Wait.Seconds(Random.Range(MinStrikeDelay, MaxStrikeDelay));
            float flashes = Random.Range(MinFlash, MaxFlash);
            for (int i = 0; i < flashes; i++) yield return Flash();
            FadeAway();
            GLOBAL.SoundLibrary.thunder.PlaySound()?.Volume = strength;
        }
    }

    private IEnumerator Flash()
    {
        _light.Intensity = strength;
        _light.IsEnabled = true;
        float lingerFrames = Random.Range(MinLightningLingerFrames, MaxLightningLingerFrames);
        for (int frame = 0; frame < lingerFrames; frame++) yield return null;

        _light.IsEnabled = false;
        int darkFrames = Random.Range(MinLightningNextFlashDelayFrames, MaxLightningNextFlashDelayFrames);
        for (int frame = 0; frame < darkFrames; frame++) yield return null;
    }

    /// <summary>The last flash, which fades out.</summary>
    private void FadeAway()
    {
        _light.IsEnabled = true;
        Stage.Tweens.Run(strength, 0, LightningFadeDuration, intensity => _light.Intensity = intensity)
            .With(Ease.InOut).Named(this).Then(() => _light.IsEnabled = false);
    }
}
