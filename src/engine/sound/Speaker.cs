namespace engine;

/// <summary>Gives a scene object a sound source of its own, which falls silent with it.</summary>
public sealed class Speaker : Component
{
    public SoundSource Source => field ??= new SoundSource(Stage.Sounds);

    protected override void OnDisable() => Source.Stop();
}
