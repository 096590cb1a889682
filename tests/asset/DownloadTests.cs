/*
 * Checks the life of downloaded pictures and voices: the scan of stored files at the start,
 * downloading, loading, releasing and replacing. A test usually prepares files or a TestServer,
 * calls Start, which opens the web services, loads the content and waits for the scan, and then
 * looks at the status of an asset and at the files on disk. Restart repeats this with what is
 * stored, so that state has to come from the disk instead of memory. A download consists of a data
 * file and a metadata file of the same name in the subfolder "meta", which holds its version and
 * ID.
 */
using System.Text.Json;
using audio;
using core;
using flows;
using gameEvent;
using online;
using tovarine.util;

namespace asset.tests;

public sealed class DownloadTests : IDisposable
{
    /// <summary>
    /// UnknownName is on the list of the test server but belongs to no asset of this build, whereas
    /// VoiceName is known to both.
    /// </summary>
    private const string PictureName = "Soang Penjaga", VoiceName = "Mama kaget", UnknownName = "Tamu";

    /// <summary>
    /// Web addresses by setting name. A missing entry reads as null. Changes count from the next
    /// WebServices.Open, so they must be made before Start or be followed by another Open.
    /// </summary>
    private readonly Dictionary<string, string> _settings = [];
    private readonly TestStage _testStage;

    public DownloadTests() => _testStage = new TestStage(readSetting: _settings.GetValueOrDefault);

    public void Dispose() => _testStage.Dispose();

    /// <summary>
    /// Looked up anew on each use, because Restart loads the content again and an asset kept from
    /// before would be out of date.
    /// </summary>
    private CutsceneImageAsset GoosePicture => _testStage.Stage.Content.Get<CutsceneImageAsset>(PictureName);
    private VoiceDialog SurprisedVoice => _testStage.Stage.Content.Get<VoiceDialog>(VoiceName);
    private string VoiceFolder => Path.Combine(_testStage.Folder, "pelundi_audiobundle");
    private string MetadataFolder => Path.Combine(VoiceFolder, "meta");

    /// <summary>Names of the stored voices, without extension.</summary>
    private IEnumerable<string?> StoredFiles => Directory.GetFiles(VoiceFolder).Select(Path.GetFileNameWithoutExtension).Order();

    /// <summary>
    /// The server offers version 4. A stored 5 counts as current too, while 3 gives None although
    /// its file stays on the disk.
    /// </summary>
    [Theory]
    [InlineData(4, DownloadStatus.Ready)]
    [InlineData(5, DownloadStatus.Ready)]
    [InlineData(3, DownloadStatus.None)] // used until the new one is downloaded
    public async Task Stored_file_is_ready_if_its_version_is_current(int storedVersion, DownloadStatus expected)
    {
        using TestServer testServer = StartServer(currentVersion: 4);
        // The file has to exist before Start, whose scan finds it.
        WriteDownload("a", VoiceName, storedVersion);

        await Start();

        Assert.Equal(expected, SurprisedVoice.Status);
        Assert.Equal(["a"], StoredFiles);
    }

    [Fact]
    public async Task Any_version_is_ready_without_a_network()
    {
        using TestServer testServer = StartServer(currentVersion: 4);
        // With no version list to compare with, the stored version 3 counts as ready, although it
        // would be outdated with a network.
        _testStage.HasNetwork = false;
        WriteDownload("a", VoiceName, version: 3);

        await Start();

        Assert.Equal(DownloadStatus.Ready, SurprisedVoice.Status);
    }

    /// <summary>
    /// The versions are swapped between the rows, so the choice cannot rest on file names or on the
    /// order in which files are found.
    /// </summary>
    [Theory]
    [InlineData(3, 4, "b")]
    [InlineData(4, 3, "a")]
    public async Task Of_two_stored_versions_only_the_current_one_is_kept(int versionOfA, int versionOfB, string keptFile)
    {
        using TestServer testServer = StartServer(currentVersion: 4);
        WriteDownload("a", VoiceName, versionOfA);
        WriteDownload("b", VoiceName, versionOfB);

        await Start();

        Assert.Equal(DownloadStatus.Ready, SurprisedVoice.Status);
        Assert.Equal([keptFile], StoredFiles);
    }

    [Fact]
    public async Task Second_copy_of_the_same_version_is_deleted()
    {
        using TestServer testServer = StartServer(currentVersion: 4);
        WriteDownload("a", VoiceName, version: 4);
        WriteDownload("b", VoiceName, version: 4);

        await Start();

        // Which of the two equal copies remains is left open; only their number matters.
        Assert.Single(StoredFiles);
    }

    [Fact]
    public async Task File_that_the_server_no_longer_offers_is_deleted()
    {
        using TestServer testServer = StartServer(currentVersion: 4);
        // This ID is missing from the server's list, which names only the surprised voice and the
        // unknown file.
        WriteDownload("a", "Mama bosan", version: 1);

        await Start();

        Assert.Empty(StoredFiles);
    }

    [Fact]
    public async Task File_that_only_this_build_does_not_know_is_kept()
    {
        using TestServer testServer = StartServer(currentVersion: 4);
        // The server still lists this ID, so the file must survive even though no asset here uses
        // it.
        WriteDownload("a", UnknownName, version: 1);

        await Start();

        Assert.Equal(["a"], StoredFiles);
    }

    [Theory]
    [InlineData("no JSON")]
    [InlineData(null)] // no metadata at all
    public async Task File_with_unreadable_metadata_is_ignored(string? metadata)
    {
        using TestServer testServer = StartServer(currentVersion: 4);
        // Null leaves out the metadata file. In both cases the voice counts as not downloaded, but
        // its data file is not deleted.
        WriteFile("a", metadata);

        await Start();

        Assert.Equal(DownloadStatus.None, SurprisedVoice.Status);
        Assert.Equal(["a"], StoredFiles);
    }

    /// <summary>
    /// Neither entry names a file. If just the bad entry were skipped, the list would be empty and
    /// the stored voice could be deleted as no longer offered. The list as a whole must be ignored,
    /// which leaves version 3 ready, as without a network.
    /// </summary>
    [Theory]
    [InlineData("null")]
    [InlineData("""{"version":4}""")] // of no file
    public async Task Damaged_version_list_is_ignored(string entry)
    {
        using TestServer testServer = StartServer(entry);
        WriteDownload("a", VoiceName, version: 3);

        await Start();

        Assert.Equal(DownloadStatus.Ready, SurprisedVoice.Status);
    }

    [Fact]
    public async Task Downloaded_picture_can_be_loaded_after_a_restart()
    {
        // Without a storage setting, downloads succeed here with no TestServer.
        await Start();
        Assert.Equal(DownloadStatus.None, GoosePicture.Status);
        Assert.True((await GoosePicture.Download()).success);

        // This drops what the program holds in memory, so the status Ready must come from the scan
        // of the stored file.
        await Restart();

        Assert.Equal(DownloadStatus.Ready, GoosePicture.Status);
        Assert.True((await GoosePicture.LoadAsset()).success);
        Assert.Equal(new(2560, 1440), GoosePicture.ResultAsset.Bounds.Size);
    }

    [Fact]
    public async Task Downloaded_picture_cannot_be_opened_by_other_programs()
    {
        byte[] jpegSignature = [0xFF, 0xD8];
        await Start();

        await GoosePicture.Download();

        // JPEG files begin with these two bytes. The stored file must not, so a program that looks
        // for them won't recognise it as a picture.
        Assert.False(File.ReadAllBytes(GoosePicture.PathResources).AsSpan().StartsWith(jpegSignature));
    }

    [Fact]
    public async Task Downloaded_picture_stays_loaded_until_its_last_user_releases_it()
    {
        await Start();
        await GoosePicture.Download();
        // Two loads at the same time count as two users, even though both get the same picture.
        await Task.WhenAll(GoosePicture.LoadAsset(), GoosePicture.LoadAsset());
        Picture fullPicture = GoosePicture.ResultAsset;

        GoosePicture.Release();
        // One user is left, so the picture stays in place.
        Assert.Equal((DownloadStatus.Loaded, fullPicture), (GoosePicture.Status, GoosePicture.ResultAsset));

        GoosePicture.Release();
        // This release is one too many: the count must stay at 0 rather than fall to -1.
        GoosePicture.Release();
        Assert.Equal((DownloadStatus.Ready, GoosePicture.defaultAsset, 0),
            (GoosePicture.Status, GoosePicture.ResultAsset, GoosePicture.ReferenceCount));
    }

    /// <summary>
    /// The rows cover an empty file, one that ends within the header, and one that loses only later
    /// data.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(30)] // less than the header
    [InlineData(100_000)]
    public async Task Truncated_download_shows_the_default_picture_and_is_reported(int remainingBytes)
    {
        await Start();
        // The log is set up before the failing load, so that the report can name the picture.
        await GameLog.Init();
        await GoosePicture.Download();
        Truncate(GoosePicture.PathResources, remainingBytes);

        Assert.True((await GoosePicture.LoadAsset()).IsFail);

        // The status falls back to None and not to Ready, so the damaged file counts as missing
        // and can be downloaded again.
        Assert.Equal((DownloadStatus.None, GoosePicture.defaultAsset), (GoosePicture.Status, GoosePicture.ResultAsset));
        Assert.Contains(PictureName, GameLog.GetReport());
    }

    [Fact]
    public async Task Truncated_download_is_replaced_by_a_new_one()
    {
        await Start();
        await GoosePicture.Download();
        Truncate(GoosePicture.PathResources, remainingBytes: 100_000);
        // This load finds the damage. Until then the file counts as a finished download.
        await GoosePicture.LoadAsset();

        await GoosePicture.Download();

        Assert.True((await GoosePicture.LoadAsset()).success);
        // Only files directly in the folder are counted, not those in "meta", so a single one
        // means that the damaged file is gone.
        Assert.Single(Directory.GetFiles(Path.GetDirectoryName(GoosePicture.PathResources)!));
    }

    [Fact]
    public async Task Failed_download_shows_the_default_picture_and_can_be_retried()
    {
        using var testServer = new TestServer(TestServer.CreateResponse("", "403 Forbidden"));
        // The address must be set before Start, which opens the web services.
        _settings["PELUNDI_STORAGE"] = testServer.Address;
        await Start();

        Assert.Equal("Forbidden", (await GoosePicture.Download()).message);
        Assert.Equal((DownloadStatus.FailDownload, GoosePicture.defaultAsset), (GoosePicture.Status, GoosePicture.ResultAsset));

        _settings.Clear();
        // The services are opened again so that the cleared setting takes effect. The asset itself
        // is not reset, so its second download begins from FailDownload.
        WebServices.Open(_testStage.Stage.Platform);
        Assert.True((await GoosePicture.Download()).success);
    }

    [Fact]
    public async Task Old_download_stays_usable_when_a_newer_one_cannot_be_saved()
    {
        await Start();
        await SurprisedVoice.Download();
        string oldPath = SurprisedVoice.PathResources;
        MarkAsOutdated(SurprisedVoice);
        // After the restart, the voice is known as outdated but still points to its old file.
        await Restart();
        Directory.Delete(MetadataFolder, recursive: true);
        // A file with the name of the metadata folder makes it impossible to store metadata, while
        // the voice data itself could still be written.
        File.WriteAllText(MetadataFolder, "in the way");

        // Only the beginning of the message is compared, since more text follows the name of the
        // voice.
        Assert.StartsWith("Fail to save data Mama kaget ", (await SurprisedVoice.Download()).message);

        Assert.Equal(oldPath, SurprisedVoice.PathResources);
        // The old metadata is deleted by now, so the voice must load by the path found at the
        // restart.
        Assert.True((await SurprisedVoice.LoadAsset()).success);
    }

    [Fact]
    public async Task Download_interrupted_by_a_power_cut_does_not_replace_the_old_one()
    {
        await Start();
        await SurprisedVoice.Download();
        string oldPath = SurprisedVoice.PathResources;
        MarkAsOutdated(SurprisedVoice);
        // This imitates a download cut off before its last step: the metadata is complete, but the
        // data still has its temporary name. Version 9 would win against the old -1 if the
        // metadata alone counted.
        File.WriteAllText(Path.Combine(MetadataFolder, "half.pln"), """{"version":9,"fileID":"Mama kaget"}""");
        File.WriteAllText(Path.Combine(VoiceFolder, "half.pln.new"), "Ogg"); // not renamed yet

        await Restart();

        Assert.Equal(oldPath, SurprisedVoice.PathResources);
    }

    [Fact]
    public async Task Outdated_download_can_be_used_but_counts_as_missing()
    {
        await DownloadOutdatedPicture();

        Assert.True((await GoosePicture.LoadAsset()).success);
        GoosePicture.Release();

        // After its release, an up-to-date picture would be Ready. This one returns to None, so it
        // is still offered for download.
        Assert.Equal(DownloadStatus.None, GoosePicture.Status);
    }

    [Fact]
    public async Task Outdated_download_is_replaced_by_a_newer_one()
    {
        await DownloadOutdatedPicture();
        string oldPath = GoosePicture.PathResources;

        await GoosePicture.Download();

        Assert.NotEqual(oldPath, GoosePicture.PathResources);
        // The new file gets a path of its own, so the old one has to be deleted explicitly.
        Assert.False(File.Exists(oldPath));
    }

    [Fact]
    public async Task Voice_clip_that_is_played_again_starts_anew()
    {
        await Start();
        await SurprisedVoice.Download();
        await SurprisedVoice.LoadAsset();

        SurprisedVoice.Play();
        _testStage.Play(seconds: 0.5f);
        SurprisedVoice.Play();

        // The filter leaves out sources that are still listed but no longer play. Exactly one must
        // remain, so the second Play has ended the first.
        SoundSource playing = Assert.Single(_testStage.Stage.Sounds.Playing, static sound => sound.IsPlaying);
        Assert.Equal(0, playing.PositionSeconds);
    }

    [Fact]
    public async Task Voice_clip_can_be_stopped()
    {
        await Start();
        await SurprisedVoice.Download();
        await SurprisedVoice.LoadAsset();
        SurprisedVoice.Play();
        Assert.True(SurprisedVoice.IsPlaying);

        SurprisedVoice.Stop();

        Assert.False(SurprisedVoice.IsPlaying);
        Assert.DoesNotContain(_testStage.Stage.Sounds.Playing, static sound => sound.IsPlaying);
    }

    [Fact]
    public async Task Content_check_reports_missing_downloads_and_wrong_sizes()
    {
        // The faults are put into a copy of the content, before the stage loads it. The stage of
        // the other tests is not used, as it has its own content folder.
        using var content = new ContentCopy();
        File.Delete(Path.Combine(content.Folder, "downloads", "spritebundle", "Pulang.jpg"));
        // The replaced text includes the spacing of the JSON file, so it must match that file
        // character for character.
        content.ReplaceText("voices/voices.json", "\"Eni malu\", \"size\": 5854", "\"Eni malu\", \"size\": 1");
        using var testStage = new TestStage(contentFolder: content.Folder);

        // Both faults have to appear in one list, in this order, each with its file, entry and
        // field.
        Assert.Equal(
            [
                """photos/photos.json, "Pulang", name: has no file in downloads/spritebundle""",
                """voices/voices.json, "Eni malu", size: must be 5854""",
            ],
            await testStage.Stage.Content.AddKinds().Load());
    }

    /// <summary>Starts the game with a stored picture, of which the server has a newer version.</summary>
    private async Task DownloadOutdatedPicture()
    {
        await Start();
        await GoosePicture.Download();
        MarkAsOutdated(GoosePicture);
        // MarkAsOutdated changes only the file on disk, so the asset learns of it in the scan
        // after a restart.
        await Restart();
    }

    private async Task Restart()
    {
        _testStage.Restart();
        await Start();
    }

    /// <summary>
    /// The settings are read first, and the systems are started last, once the content is loaded.
    /// Waiting for Scanned lets the tests check statuses right afterwards; without it, the scan of
    /// the stored files might still be running.
    /// </summary>
    private async Task Start()
    {
        WebServices.Open(_testStage.Stage.Platform);
        EVENT.Create();
        AudioSettings.Initialize();
        await _testStage.Stage.Content.AddKinds().Load();
        RoutineRunner.Run(SystemRegistry.Initialize([new AudioSystem(), new AssetHubSystem()]), "boot");
        await SystemLocator.AssetHubSystem.Scanned;
    }

    /// <summary>Starts a server that offers the voice in this version, and a file that this build doesn't know.</summary>
    private TestServer StartServer(int currentVersion) => StartServer(
        $$"""{"id":"{{VoiceName}}","version":{{currentVersion}}},{"id":"{{UnknownName}}","version":1}""");

    /// <summary>
    /// The entries are inserted as they are, so a test can also pass damaged ones: "null" gives a
    /// list with one null entry. The string needs three braces for its value because the JSON
    /// itself ends in two. Call this before Start, which reads the address.
    /// </summary>
    private TestServer StartServer(string versionEntries)
    {
        var testServer = new TestServer(
            TestServer.CreateResponse($$$"""{"document":{"_id":7,"label":"Audio","entries":[{{{versionEntries}}}]}}"""));
        _settings["PELUNDI_DATA_API"] = testServer.Address;
        return testServer;
    }

    private void WriteDownload(string fileName, string id, int version) =>
        WriteFile(fileName, JsonSerializer.Serialize(new DownloadedAsset(version, id)));

    private void WriteFile(string fileName, string? metadata)
    {
        Directory.CreateDirectory(MetadataFolder);
        // The data file is empty, which is enough for tests that look only at statuses and file
        // names and never load the voice.
        File.WriteAllText(Path.Combine(VoiceFolder, fileName + ".pln"), "");
        if (metadata is not null) File.WriteAllText(Path.Combine(MetadataFolder, fileName + ".pln"), metadata);
    }

    /// <summary>Changes the metadata of a download, as if the server had a newer version.</summary>
    private static void MarkAsOutdated(DownloadableAsset asset)
    {
        string path = asset.PathResources;
        // Version -1 is lower than the versions that the servers in these tests offer, so the next
        // scan takes the file for outdated. The data file is not touched and can still be loaded.
        File.WriteAllText(Path.Combine(Path.GetDirectoryName(path)!, "meta", Path.GetFileName(path)),
            JsonSerializer.Serialize(new DownloadedAsset(version: -1, asset.ID)));
    }

    /// <summary>
    /// The file must have at least remainingBytes bytes, otherwise the range throws. The largest
    /// cut here keeps 100,000 bytes, so the picture has to be bigger than that.
    /// </summary>
    private static void Truncate(string path, int remainingBytes) => File.WriteAllBytes(path, File.ReadAllBytes(path)[..remainingBytes]);

}
