using audio;
using core;
using online;

namespace asset;

/// <summary>The recorded voice for a line. In the line's text, #name# marks where it starts.</summary>
public sealed class VoiceDialog : DownloadableAsset
{
    private Sound? _clip;
    private SoundSource? _source;

    public override BundleKind Bundle => BundleKind.AudioBundle;
    public bool IsPlaying => _source is { IsPlaying: true };

    /// <summary>The voice clip with this name, or null if it wasn't recorded.</summary>
    public static VoiceDialog? Find(string id) => SystemLocator.Get<AssetHubSystem>()?.GetVoiceDialog(id);

    /// <summary>Plays the clip from its beginning. Silent if it isn't loaded.</summary>
    public void Play()
    {
        Stop();
        _source = _clip.PlaySound();
    }

    public void Stop() => _source?.Stop();

    internal override Task<bool> Convert(byte[] file)
    {
        _clip = Stage.Current.Sounds.FromOgg(name, file);
        return Task.FromResult(_clip.Seconds > 0);
    }

    /// <summary>Does nothing: a missing voice has no replacement.</summary>
    internal override Task LoadDefault() => Task.CompletedTask;

    // Keeps the clip, which is small: a cutscene may end while its last line is still being spoken.
    protected override void Unload() { }
}
