namespace audio;

/// <summary>Is heard under the music as long as its object is there: a pan on the fire, a tap that runs.</summary>
public sealed class LastingSound(Sound sound) : Component
{
    private SoundSource _source = null!;

    protected override void OnCreate()
    {
        _source = new SoundSource(Stage.Sounds) { Channel = Stage.Sounds.Channel("SFX"), IsLooping = true };
        _source.Play(sound);
    }

    protected override void OnDestroy() => _source.Stop();
}
