namespace audio;

/// <summary>Plays a loop as long as its scene object exists, for example for a frying pan or running water.</summary>
public sealed class LoopingSound(Sound sound) : Component
{
    private SoundSource _source = null!;

    protected override void OnCreate()
    {
        _source = new SoundSource(Stage.Sounds) { Channel = Stage.Sounds.Channel("SFX"), IsLooping = true };
        _source.Play(sound);
    }

    protected override void OnDestroy() => _source.Stop();
}
