namespace engine;

/// <summary>Gives an object its own sound source, which stops when the component is disabled.</summary>
public sealed class SoundEmitter : Component
{
    public SoundSource Source => field ??= new SoundSource(Stage.Sounds);

    protected override void OnDisable() => Source.Stop();
}
