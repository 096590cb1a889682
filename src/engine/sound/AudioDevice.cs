using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Audio;

namespace engine;

/// <summary>The sound device of this computer, and all voices that play on it.</summary>
internal sealed class AudioDevice(Log log)
{
    private const float SecondsBetweenChecks = 1;

    private readonly List<Voice> _voices = [];
    private Task _reopenTask = Task.CompletedTask;
    private float _secondsSinceCheck;

    /// <summary>Opens the device of this computer, or returns null if it has none.</summary>
    public static AudioDevice? Open(Log log)
    {
        try
        {
            SoundEffect.Initialize();
            OpenAl.KeepSoundsOnDisconnect();
            return new AudioDevice(log);
        }
        catch (Exception error) when (error is NoAudioHardwareException or DllNotFoundException)
        {
            log.Warning($"There is no sound device, so the game is silent: {error.Message}");
            return null;
        }
    }

    public Voice StartVoice(Sound sound, float startSeconds)
    {
        if (sound.Buffer is null || !sound.Buffer.CanStartAt(startSeconds)) sound.Buffer = new SoundBuffer(sound, startSeconds, log);
        var voice = new Voice(sound.Buffer);
        _voices.Add(voice);
        return voice;
    }

    public void Advance(float seconds, bool isSuspended)
    {
        ReplaceLostDevice(seconds);
        FrameworkDispatcher.Update();
        for (int i = _voices.Count - 1; i >= 0; i--)
        {
            if (!_voices[i].Advance(seconds, isSuspended)) _voices.RemoveAt(i);
        }
    }

    public void StopVoices()
    {
        foreach (Voice voice in _voices) voice.Stop();
        _voices.Clear();
    }

    /// <summary>
    /// Switches to another sound device if the current one is gone, such as unplugged headphones. Sounds continue where they
    /// were.
    /// </summary>
    private void ReplaceLostDevice(float seconds)
    {
        _secondsSinceCheck += seconds;
        if (_secondsSinceCheck < SecondsBetweenChecks || !_reopenTask.IsCompleted) return;
        _secondsSinceCheck = 0;
        if (OpenAl.IsDeviceConnected) return;

        _reopenTask = Task.Run(OpenAl.ReopenDevice);
        _reopenTask.LogFailure(log);
    }
}
