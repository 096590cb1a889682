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
    private const string PictureName = "Soang Penjaga", VoiceName = "Mama kaget";

    private readonly Dictionary<string, string> _settings = [];
    private readonly TestStage _testStage;

    public DownloadTests() => _testStage = new TestStage(readSetting: _settings.GetValueOrDefault);

    public void Dispose() => _testStage.Dispose();

    private CutsceneImageAsset GoosePicture => _testStage.Stage.Content.Get<CutsceneImageAsset>(PictureName);
    private VoiceDialog SurprisedVoice => _testStage.Stage.Content.Get<VoiceDialog>(VoiceName);
    private string VoiceFolder => Path.Combine(_testStage.Folder, "pelundi_audiobundle");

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
    public async Task Download_is_ready_while_its_version_is_current(
        string stored, string remaining, DownloadStatus status, bool isOnline = true)
    {
        using var testServer = new TestServer(TestServer.CreateResponse(
            """{"document":{"_id":7,"label":"Audio","entries":[{"id":"Mama kaget","version":4},{"id":"Tamu","version":1}]}}"""));
        _settings["PELUNDI_DATA_API"] = testServer.Address;
        _testStage.HasNetwork = isOnline;
        foreach ((int number, string idAndVersion) in stored.Split(", ").Index()) WriteDownload($"{number}", idAndVersion);

        await Start();

        Assert.Equal(status, SurprisedVoice.Status);
        Assert.Equal(remaining, string.Join(", ", Directory.GetFiles(VoiceFolder).Select(ReadMetadata).Order()));
    }

    [Theory]
    [InlineData("null")]
    [InlineData("""{"version":4}""")]
    public async Task Damaged_version_list_is_ignored(string entry)
    {
        using var testServer = new TestServer(TestServer.CreateResponse($$$"""{"document":{"label":"Audio","entries":[{{{entry}}}]}}"""));
        _settings["PELUNDI_DATA_API"] = testServer.Address;
        WriteDownload("0", "Mama kaget 3");

        await Start();

        Assert.Equal(DownloadStatus.Ready, SurprisedVoice.Status);
    }

    [Fact]
    public async Task Download_is_kept_after_a_restart_in_a_file_that_other_programs_cannot_read()
    {
        await Start();
        Assert.Equal(DownloadStatus.None, GoosePicture.Status);
        Assert.True((await GoosePicture.Download()).success);

        await Restart();

        Assert.Equal(DownloadStatus.Ready, GoosePicture.Status);
        Assert.False(File.ReadAllBytes(GoosePicture.PathResources).AsSpan().StartsWith(new byte[] { 0xFF, 0xD8 }));
        Assert.True((await GoosePicture.LoadAsset()).success);
        Assert.Equal(new(2560, 1440), GoosePicture.ResultAsset.Bounds.Size);
    }

    [Fact]
    public async Task Downloaded_picture_stays_loaded_until_its_last_user_releases_it()
    {
        await Start();
        await GoosePicture.Download();
        await Task.WhenAll(GoosePicture.LoadAsset(), GoosePicture.LoadAsset());
        Picture fullPicture = GoosePicture.ResultAsset;

        GoosePicture.Release();
        Assert.Equal((DownloadStatus.Loaded, fullPicture), (GoosePicture.Status, GoosePicture.ResultAsset));

        GoosePicture.Release();
        GoosePicture.Release();
        Assert.Equal((DownloadStatus.Ready, GoosePicture.defaultAsset, 0),
            (GoosePicture.Status, GoosePicture.ResultAsset, GoosePicture.ReferenceCount));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(30)]
    [InlineData(100_000)]
    public async Task Damaged_download_shows_the_default_picture_until_it_is_downloaded_again(int length)
    {
        await Start();
        await GameLog.Init();
        await GoosePicture.Download();
        File.WriteAllBytes(GoosePicture.PathResources, File.ReadAllBytes(GoosePicture.PathResources)[..length]);

        Assert.True((await GoosePicture.LoadAsset()).IsFail);
        Assert.Equal((DownloadStatus.None, GoosePicture.defaultAsset), (GoosePicture.Status, GoosePicture.ResultAsset));
        Assert.Contains(PictureName, GameLog.GetReport());

        await GoosePicture.Download();
        Assert.True((await GoosePicture.LoadAsset()).success);
        Assert.Single(Directory.GetFiles(Path.GetDirectoryName(GoosePicture.PathResources)!));
    }

    [Fact]
    public async Task Failed_download_shows_the_default_picture_and_can_be_retried()
    {
        using var testServer = new TestServer(TestServer.CreateResponse("", "403 Forbidden"));
        _settings["PELUNDI_STORAGE"] = testServer.Address;
        await Start();

        Assert.Equal("Forbidden", (await GoosePicture.Download()).message);
        Assert.Equal((DownloadStatus.FailDownload, GoosePicture.defaultAsset), (GoosePicture.Status, GoosePicture.ResultAsset));

        _settings.Clear();
        WebServices.Open(_testStage.Stage.Platform);
        Assert.True((await GoosePicture.Download()).success);
    }

    [Fact]
    public async Task Old_download_stays_usable_when_a_newer_one_cannot_be_saved()
    {
        await Start();
        await SurprisedVoice.Download();
        string oldPath = SurprisedVoice.PathResources, meta = Path.Combine(VoiceFolder, "meta");
        File.WriteAllText(Path.Combine(meta, Path.GetFileName(oldPath)), """{"version":-1,"fileID":"Mama kaget"}""");
        File.WriteAllText(Path.Combine(meta, "half.pln"), """{"version":9,"fileID":"Mama kaget"}"""); // interrupted by a power cut
        File.WriteAllText(Path.Combine(VoiceFolder, "half.pln.new"), "Ogg");
        await Restart();
        Directory.Delete(meta, recursive: true);
        File.WriteAllText(meta, "in the way");

        Assert.StartsWith("Fail to save data Mama kaget ", (await SurprisedVoice.Download()).message);

        Assert.Equal(oldPath, SurprisedVoice.PathResources);
        Assert.True((await SurprisedVoice.LoadAsset()).success);
    }

    [Fact]
    public async Task Outdated_download_is_used_until_a_newer_one_has_arrived()
    {
        await Start();
        await GoosePicture.Download();
        string oldPath = GoosePicture.PathResources;
        File.WriteAllText(Path.Combine(Path.GetDirectoryName(oldPath)!, "meta", Path.GetFileName(oldPath)),
            $$"""{"version":-1,"fileID":"{{PictureName}}"}""");
        await Restart();

        for (int uses = 0; uses < 2; uses++)
        {
            Assert.True((await GoosePicture.LoadAsset()).success); // without a network
            GoosePicture.Release();
            Assert.Equal((DownloadStatus.None, oldPath), (GoosePicture.Status, GoosePicture.PathResources));
        }
        await GoosePicture.Download();
        Assert.NotEqual(oldPath, GoosePicture.PathResources);
    }

    [Fact]
    public async Task Voice_clip_plays_only_once_at_a_time_and_can_be_stopped()
    {
        await Start();
        await SurprisedVoice.Download();
        await SurprisedVoice.LoadAsset();

        SurprisedVoice.Play();
        _testStage.Play(seconds: 0.5f);
        SurprisedVoice.Play();
        Assert.Single(_testStage.Stage.Sounds.Playing, static sound => sound.IsPlaying);

        _testStage.Play(seconds: 0.5f);
        Assert.True(SurprisedVoice.IsPlaying);
        SurprisedVoice.Stop();
        Assert.DoesNotContain(_testStage.Stage.Sounds.Playing, static sound => sound.IsPlaying);
    }

    [Fact]
    public async Task Content_check_reports_missing_downloads_and_wrong_sizes()
    {
        using var content = new ContentCopy();
        File.Delete(Path.Combine(content.Folder, "downloads", "spritebundle", "Pulang.jpg"));
        content.ReplaceText("voices/voices.json", "\"Eni malu\", \"size\": 5854", "\"Eni malu\", \"size\": 1");
        using var testStage = new TestStage(contentFolder: content.Folder);

        Assert.Equal(
            [
                """photos/photos.json, "Pulang", name: has no file in downloads/spritebundle""",
                """voices/voices.json, "Eni malu", size: must be 5854""",
            ],
            await testStage.Stage.Content.AddKinds().Load());
    }

    private async Task Restart()
    {
        _testStage.Restart();
        await Start();
    }

    private async Task Start()
    {
        WebServices.Open(_testStage.Stage.Platform);
        EVENT.Create();
        AudioSettings.Initialize();
        await _testStage.Stage.Content.AddKinds().Load();
        RoutineRunner.Run(SystemRegistry.Initialize([new AudioSystem(), new AssetHubSystem()]), "boot");
        await SystemLocator.AssetHubSystem.Scanned;
    }

    private void WriteDownload(string name, string idAndVersion)
    {
        Directory.CreateDirectory(Path.Combine(VoiceFolder, "meta"));
        File.WriteAllText(Path.Combine(VoiceFolder, name + ".pln"), "");
        string meta = idAndVersion[0] == '?'
            ? idAndVersion
            : JsonSerializer.Serialize(new DownloadedAsset(idAndVersion[^1] - '0', idAndVersion[..^2]));
        if (idAndVersion != "??") File.WriteAllText(Path.Combine(VoiceFolder, "meta", name + ".pln"), meta);
    }

    private string ReadMetadata(string path)
    {
        string meta = Path.Combine(VoiceFolder, "meta", Path.GetFileName(path));
        if (!File.Exists(meta)) return "??";
        string text = File.ReadAllText(meta);
        return text[0] == '?' ? text : JsonSerializer.Deserialize<DownloadedAsset>(text) is var (version, id) ? $"{id} {version}" : "";
    }
}
