using audio;
using core;
using online;

namespace asset;

/// <summary>How somebody speaks a line. In a text #its name# marks where he begins.</summary>
public sealed class VoiceDialog : DownloadableAsset
{
    private Sound? _clip;
    private SoundSource? _speaking;

    public override BundleKind Bundle => BundleKind.AudioBundle;
    public bool IsPlaying => _speaking is { IsPlaying: true };

    /// <summary>The voice of this name, or null when nobody has recorded it.</summary>
    public static VoiceDialog? Find(string id) => SystemLocator.Get<AssetHubSystem>()?.GetVoiceDialog(id);

    /// <summary>Speaks it from its beginning. One that has not been loaded stays silent.</summary>
    public void Play()
    {
        Stop();
        _speaking = _clip.PlaySound();
    }

    public void Stop() => _speaking?.Stop();

    internal override Task<bool> Convert(byte[] file)
    {
        _clip = Stage.Current.Sounds.FromOgg(name, file);
        return Task.FromResult(_clip.Seconds > 0);
    }

    /// <summary>There is nothing else to be heard in its place.</summary>
    internal override Task LoadDefault() => Task.CompletedTask;

    // A scene may end in the middle of its last line, and the clip is small: so it stays.
    protected override void LetGo() { }
}
