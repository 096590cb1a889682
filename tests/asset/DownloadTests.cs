using System.Text.Json;
using audio;
using core;
using dialog.tests;
using engine.tests;
using flows;
using gameEvent;
using online;
using online.tests;
using tovarine.util;

namespace asset.tests;

public sealed class DownloadTests : IDisposable
{
    private const string Picture = "Soang Penjaga", Voice = "Mama kaget";

    private readonly Dictionary<string, string> _settings = [];
    private readonly QuietStage _quiet;

    public DownloadTests() => _quiet = new QuietStage(setting: _settings.GetValueOrDefault);

    public void Dispose() => _quiet.Dispose();

    private CutsceneImageAsset Goose => _quiet.Stage.Content.Get<CutsceneImageAsset>(Picture);
    private VoiceDialog Surprise => _quiet.Stage.Content.Get<VoiceDialog>(Voice);
    private string VoiceFolder => Path.Combine(_quiet.Folder, "pelundi_audiobundle");

    [Theory]
    [InlineData("Mama kaget 4", "Mama kaget 4", DownloadStatus.Ready)]
    [InlineData("Mama kaget 5", "Mama kaget 5", DownloadStatus.Ready)]
    [InlineData("Mama kaget 3", "Mama kaget 3", DownloadStatus.None)]               // used until the new one is downloaded
    [InlineData("Mama kaget 3, Mama kaget 4", "Mama kaget 4", DownloadStatus.Ready)]
    [InlineData("Mama kaget 4, Mama kaget 3", "Mama kaget 4", DownloadStatus.Ready)]
    [InlineData("Mama kaget 4, Mama kaget 4", "Mama kaget 4", DownloadStatus.Ready)]
    [InlineData("Mama bosan 1", "", DownloadStatus.None)]                           // removed from the server
    [InlineData("Tamu 1", "Tamu 1", DownloadStatus.None)]                           // unknown to this version of the game
    [InlineData("?, ??", "?, ??", DownloadStatus.None)]                             // unreadable metadata
    [InlineData("Mama kaget 3", "Mama kaget 3", DownloadStatus.Ready, false)]       // offline, any version will do
    public async Task Download_is_ready_while_its_version_is_current(string kept, string left, DownloadStatus status, bool isOnline = true)
    {
        using var server = new Server(Server.Answering(
            """{"document":{"_id":7,"label":"Audio","entries":[{"id":"Mama kaget","version":4},{"id":"Tamu","version":1}]}}"""));
        _settings["PELUNDI_DATA_API"] = server.Address;
        _quiet.HasNetwork = isOnline;
        foreach ((int number, string pair) in kept.Split(", ").Index()) WriteDownload($"{number}", pair);

        await Start();

        Assert.Equal(status, Surprise.Status);
        Assert.Equal(left, string.Join(", ", Directory.GetFiles(VoiceFolder).Select(MetaOf).Order()));
    }

    [Theory]
    [InlineData("null")]
    [InlineData("""{"version":4}""")]
    public async Task Damaged_version_list_is_ignored(string entry)
    {
        using var server = new Server(Server.Answering($$$"""{"document":{"label":"Audio","entries":[{{{entry}}}]}}"""));
        _settings["PELUNDI_DATA_API"] = server.Address;
        WriteDownload("0", "Mama kaget 3");

        await Start();

        Assert.Equal(DownloadStatus.Ready, Surprise.Status);
    }

    [Fact]
    public async Task Download_is_kept_after_a_restart_in_a_file_that_other_programs_cannot_read()
    {
        await Start();
        Assert.Equal(DownloadStatus.None, Goose.Status);
        Assert.True((await Goose.Download()).success);

        await Restart();

        Assert.Equal(DownloadStatus.Ready, Goose.Status);
        Assert.False(File.ReadAllBytes(Goose.PathResources).AsSpan().StartsWith(new byte[] { 0xFF, 0xD8 }));
        Assert.True((await Goose.LoadAsset()).success);
        Assert.Equal(new(2560, 1440), Goose.ResultAsset.Bounds.Size);
    }

    [Fact]
    public async Task Downloaded_picture_stays_loaded_until_its_last_user_releases_it()
    {
        await Start();
        await Goose.Download();
        await Task.WhenAll(Goose.LoadAsset(), Goose.LoadAsset());
        Picture full = Goose.ResultAsset;

        Goose.Release();
        Assert.Equal((DownloadStatus.Loaded, full), (Goose.Status, Goose.ResultAsset));

        Goose.Release();
        Goose.Release();
        Assert.Equal((DownloadStatus.Ready, Goose.defaultAsset, 0), (Goose.Status, Goose.ResultAsset, Goose.ReferenceCount));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(30)]
    [InlineData(100_000)]
    public async Task Damaged_download_shows_the_default_picture_until_it_is_downloaded_again(int length)
    {
        await Start();
        await GameLog.Init();
        await Goose.Download();
        File.WriteAllBytes(Goose.PathResources, File.ReadAllBytes(Goose.PathResources)[..length]);

        Assert.True((await Goose.LoadAsset()).IsFail);
        Assert.Equal((DownloadStatus.None, Goose.defaultAsset), (Goose.Status, Goose.ResultAsset));
        Assert.Contains(Picture, GameLog.GetReport());

        await Goose.Download();
        Assert.True((await Goose.LoadAsset()).success);
        Assert.Single(Directory.GetFiles(Path.GetDirectoryName(Goose.PathResources)!));
    }

    [Fact]
    public async Task Failed_download_shows_the_default_picture_and_can_be_retried()
    {
        using var server = new Server(Server.Answering("", "403 Forbidden"));
        _settings["PELUNDI_STORAGE"] = server.Address;
        await Start();

        Assert.Equal("Forbidden", (await Goose.Download()).message);
        Assert.Equal((DownloadStatus.FailDownload, Goose.defaultAsset), (Goose.Status, Goose.ResultAsset));

        _settings.Clear();
        WebServices.Open(_quiet.Stage.Platform);
        Assert.True((await Goose.Download()).success);
    }

    [Fact]
    public async Task Old_download_stays_usable_when_a_newer_one_cannot_be_saved()
    {
        await Start();
        await Surprise.Download();
        string kept = Surprise.PathResources, meta = Path.Combine(VoiceFolder, "meta");
        File.WriteAllText(Path.Combine(meta, Path.GetFileName(kept)), """{"version":-1,"fileID":"Mama kaget"}""");
        File.WriteAllText(Path.Combine(meta, "half.pln"), """{"version":9,"fileID":"Mama kaget"}"""); // interrupted by a power cut
        File.WriteAllText(Path.Combine(VoiceFolder, "half.pln.new"), "Ogg");
        await Restart();
        Directory.Delete(meta, recursive: true);
        File.WriteAllText(meta, "in the way");

        Assert.StartsWith("Fail to save data Mama kaget ", (await Surprise.Download()).message);

        Assert.Equal(kept, Surprise.PathResources);
        Assert.True((await Surprise.LoadAsset()).success);
    }

    [Fact]
    public async Task Outdated_download_is_used_until_a_newer_one_has_arrived()
    {
        await Start();
        await Goose.Download();
        string kept = Goose.PathResources;
        File.WriteAllText(Path.Combine(Path.GetDirectoryName(kept)!, "meta", Path.GetFileName(kept)),
            $$"""{"version":-1,"fileID":"{{Picture}}"}""");
        await Restart();

        for (int scenes = 0; scenes < 2; scenes++)
        {
            Assert.True((await Goose.LoadAsset()).success); // without a network
            Goose.Release();
            Assert.Equal((DownloadStatus.None, kept), (Goose.Status, Goose.PathResources));
        }
        await Goose.Download();
        Assert.NotEqual(kept, Goose.PathResources);
    }

    [Fact]
    public async Task Voice_clip_plays_only_once_at_a_time_and_can_be_stopped()
    {
        await Start();
        await Surprise.Download();
        await Surprise.LoadAsset();

        Surprise.Play();
        _quiet.Play(seconds: 0.5f);
        Surprise.Play();
        Assert.Single(_quiet.Stage.Sounds.Playing, static sound => sound.IsPlaying);

        _quiet.Play(seconds: 0.5f);
        Assert.True(Surprise.IsPlaying);
        Surprise.Stop();
        Assert.DoesNotContain(_quiet.Stage.Sounds.Playing, static sound => sound.IsPlaying);
    }

    [Fact]
    public async Task Content_check_reports_missing_downloads_and_wrong_sizes()
    {
        using var content = new ContentCopy();
        File.Delete(Path.Combine(content.Folder, "downloads", "spritebundle", "Pulang.jpg"));
        content.Change("voices/voices.json", "\"Eni malu\", \"size\": 5854", "\"Eni malu\", \"size\": 1");
        using var quiet = new QuietStage(content: content.Folder);

        Assert.Equal(
            [
                """photos/photos.json, "Pulang", name: has no file in downloads/spritebundle""",
                """voices/voices.json, "Eni malu", size: must be 5854""",
            ],
            await quiet.Stage.Content.AddKinds().Load());
    }

    private async Task Restart()
    {
        _quiet.Restart();
        await Start();
    }

    private async Task Start()
    {
        WebServices.Open(_quiet.Stage.Platform);
        EVENT.Create();
        AudioSettings.Initialize();
        await _quiet.Stage.Content.AddKinds().Load();
        RoutineRunner.Run(SystemRegistry.Initialize([new AudioSystem(), new AssetHubSystem()]), "boot");
        await SystemLocator.AssetHubSystem.Scanned;
    }

    private void WriteDownload(string name, string pair)
    {
        Directory.CreateDirectory(Path.Combine(VoiceFolder, "meta"));
        File.WriteAllText(Path.Combine(VoiceFolder, name + ".pln"), "");
        string meta = pair[0] == '?' ? pair : JsonSerializer.Serialize(new DownloadedAsset(pair[^1] - '0', pair[..^2]));
        if (pair != "??") File.WriteAllText(Path.Combine(VoiceFolder, "meta", name + ".pln"), meta);
    }

    private string MetaOf(string path)
    {
        string meta = Path.Combine(VoiceFolder, "meta", Path.GetFileName(path));
        if (!File.Exists(meta)) return "??";
        string text = File.ReadAllText(meta);
        return text[0] == '?' ? text : JsonSerializer.Deserialize<DownloadedAsset>(text) is var (version, id) ? $"{id} {version}" : "";
    }
}
