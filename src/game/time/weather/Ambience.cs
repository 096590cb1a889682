using audio;
using core;
using environment;

namespace time;

/// <summary>
/// What is heard of the hour and the weather under the music: rain, more softly behind walls, and insects on a clear
/// evening. It outlives the change of place, so that the rain goes on while she is on her way.
/// </summary>
public sealed class Ambience : Component
{
    private const float GlideSeconds = 2;

    public SoundSource Rain { get; } = NewLoop();
    public SoundSource Insects { get; } = NewLoop();

    private static RainState RainState => SystemLocator.RainState;

    protected override void OnUpdate()
    {
        bool isSomewhere = GLOBAL.CurrentScene.layout is not null, isOutside = GLOBAL.CurrentScene.layout is { IsUnderOpenSky: true };
        bool isEvening = GLOBAL.CurrentDayPhase == DayPhase.Evening;
        float rain = MathF.Sqrt(RainState.Strength) * (isOutside ? 1 : WeatherSystem.ShareIndoors); // half the drops are nearly as loud
        Glide(Rain, GLOBAL.SoundLibrary.rain, isSomewhere ? rain : 0);
        Glide(Insects, GLOBAL.SoundLibrary.eveningInsects, isOutside && isEvening ? RainState.ShareOf(Weather.Clear) : 0);
    }

    private static SoundSource NewLoop() =>
        new(Stage.Current.Sounds) { Channel = Stage.Current.Sounds.Channel("SFX"), IsLooping = true, Volume = 0 };

    private void Glide(SoundSource source, Sound? clip, float volume)
    {
        float step = Stage.DeltaSeconds / GlideSeconds;
        source.Volume += Math.Clamp(volume - source.Volume, -step, step);
        if (source.Volume == 0 || clip is null) source.Stop();
        else if (!source.IsPlaying) source.Play(clip);
    }
}
