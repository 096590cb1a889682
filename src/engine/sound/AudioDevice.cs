using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Audio;

namespace engine;

/// <summary>The sound device of this computer, and all voices that play on it.</summary>
internal sealed class AudioDevice(Log log)
{
    private const float SecondsBetweenLooks = 1;

    private readonly List<Voice> _voices = [];
    private Task _search = Task.CompletedTask;
    private float _sinceLook;

    public static AudioDevice? Open(Log log)
    {
        try
        {
            SoundEffect.Initialize();
            OpenAl.HoldSounds();
            return new AudioDevice(log);
        }
        catch (Exception error) when (error is NoAudioHardwareException or DllNotFoundException)
        {
            log.Warning($"There is no sound device, so the game is silent: {error.Message}");
            return null;
        }
    }

    public Voice Begin(Sound sound, float start)
    {
        if (sound.Buffer?.Suit(start) != true) sound.Buffer = new SoundBuffer(sound, start, log);
        var voice = new Voice(sound.Buffer);
        _voices.Add(voice);
        return voice;
    }

    public void Advance(float seconds, bool isResting)
    {
        LookForDevice(seconds);
        FrameworkDispatcher.Update();
        for (int i = _voices.Count - 1; i >= 0; i--)
        {
            if (!_voices[i].Advance(seconds, isResting)) _voices.RemoveAt(i);
        }
    }

    public void Silence()
    {
        foreach (Voice voice in _voices) voice.Stop();
        _voices.Clear();
    }

    /// <summary>
    /// Switches to another sound device if the current one is gone, such as unplugged headphones. Sounds continue where they
    /// were.
    /// </summary>
    private void LookForDevice(float seconds)
    {
        _sinceLook += seconds;
        if (_sinceLook < SecondsBetweenLooks || !_search.IsCompleted) return;
        _sinceLook = 0;
        if (OpenAl.HasDevice) return;

        _search = Task.Run(OpenAl.FindDevice);
        _search.LogFailure(log);
    }
}
