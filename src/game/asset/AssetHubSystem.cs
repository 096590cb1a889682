using System.Collections;
using core;
using environment;
using gameEvent;
using online;
using tovarine.util;

namespace asset;

/// <summary>
/// Loads pictures before they are shown, and downloads assets that aren't part of the game: voices and the full pictures of
/// cutscenes. These are <see cref="DownloadableAsset"/>s, whose files the <see cref="DownloadStore"/> keeps. Other pictures are
/// released when the player leaves a place through a door, or leaves the game.
/// </summary>
public sealed class AssetHubSystem : IGameSystem
{
    private readonly DownloadStore _store = new(Stage.Current.Platform.DataFolder);
    private Dictionary<string, VoiceDialog> _voices = [];

    public string Alias => "AssetHubSystem";
    /// <summary>Early, so that downloads of earlier runs are found while the other systems start.</summary>
    public int Priority => -5;

    public AssetReferenceCache SpriteCache { get; } = new(PreparePicture);

    /// <summary>Completes when the downloads of earlier runs have been found.</summary>
    public Task Scanned { get; private set; } = Task.CompletedTask;

    public bool Matches(string key) => false;

    /// <summary>
    /// Starts the scan without waiting for it: no download is needed before the first cutscene, and the server may be slow.
    /// </summary>
    public IEnumerator Initialize()
    {
        Scanned = ScanAll();
        yield break;
    }

    public void NewGame()
    {
        SpriteCache.Clear();
        EVENT.Register<SceneLeavingEvent>(SpriteCache.Clear);
    }

    public void Clear() => SpriteCache.Clear();

    /// <summary>The voice clip with this id, or null if it wasn't recorded.</summary>
    public VoiceDialog? GetVoiceDialog(string id) => _voices.GetValueOrDefault(id);

    /// <inheritdoc cref="IDownloadableAsset.Download"/>
    public async Task<RequestResult> Download(DownloadableAsset asset)
    {
        await Scanned;
        await asset.LoadLock.WaitAsync();
        try
        {
            return asset.Status is DownloadStatus.Ready or DownloadStatus.Loaded ? RequestResult.Success(code: 0) : await Fetch(asset);
        }
        finally
        {
            asset.LoadLock.Release();
        }
    }

    /// <inheritdoc cref="IDownloadableAsset.LoadAsset"/>
    public async Task<Result> Load(DownloadableAsset asset)
    {
        await Scanned;
        await asset.LoadLock.WaitAsync();
        try
        {
            Result result = asset.Status == DownloadStatus.Loaded ? Result.Success() : await LoadFromStore(asset);
            if (!result.IsFail) asset.ReferenceCount++;
            return result;
        }
        finally
        {
            asset.LoadLock.Release();
        }
    }

    private Task ScanAll()
    {
        _voices = ById<VoiceDialog>();
        return Task.WhenAll(
            Scan("Audio", BundleKind.AudioBundle, _voices),
            Scan("Image", BundleKind.SpriteBundle, ById<CutsceneImageAsset>()));
    }

    private static Dictionary<string, T> ById<T>() where T : DownloadableAsset =>
        Stage.Current.Content.All<T>().ToDictionary(static asset => asset.ID);

    /// <summary>
    /// Finds the stored downloads of a kind, and deletes obsolete ones. Those that only this build doesn't know are kept.
    /// </summary>
    private async Task Scan<T>(string label, BundleKind kind, Dictionary<string, T> assets) where T : DownloadableAsset
    {
        Dictionary<string, int>? versions = await FindVersions(label);
        foreach (DownloadableAsset asset in assets.Values) asset.Version = versions?.GetValueOrDefault(asset.ID) ?? 0;

        var obsoletePaths = new List<string>();
        foreach ((string path, ValueResult<DownloadedAsset> meta) in await _store.ReadAll(kind))
        {
            if (meta.IsFail) GameLog.Log(meta.message);
            else if (versions?.ContainsKey(meta.value.fileID) == false) obsoletePaths.Add(path);
            else if (!assets.TryGetValue(meta.value.fileID, out T? asset)) GameLog.Log($"Asset dg ID {meta.value.fileID}");
            else if (asset.Status == DownloadStatus.Ready) obsoletePaths.Add(path); // another file is up to date
            else
            {
                if (asset.PathResources != "") obsoletePaths.Add(asset.PathResources);
                asset.PathResources = path;
                asset.LocalVersion = meta.value.version;
                asset.Status = asset.StatusWhenUnused;
            }
        }
        if (obsoletePaths.Count > 0) await DownloadStore.Delete(obsoletePaths);
    }

    /// <summary>The versions that the server offers. Null if it can't be reached; all stored files are then used.</summary>
    private static async Task<Dictionary<string, int>?> FindVersions(string label)
    {
        if (!GLOBAL.IsOnline)
        {
            GameLog.Log("No internet connection");
            return null;
        }
        ValueRequestResult<AssetVersion> list = await WebServices.GetAssetVersion(label);
        return list.IsFail ? null : list.value.ToDictionary();
    }

    private async Task<RequestResult> Fetch(DownloadableAsset asset)
    {
        asset.Status = DownloadStatus.Downloading;
        ValueRequestResult<byte[]> file = await WebServices.DownloadBundleFile(asset.ID, asset.Bundle);
        if (file.IsFail)
        {
            asset.Status = DownloadStatus.FailDownload;
            return file;
        }
        Result saved = await _store.Save(asset, file.value);
        asset.Status = saved.IsFail ? DownloadStatus.FailLoad : DownloadStatus.Ready;
        return saved.IsFail ? RequestResult.Fail(saved.message) : RequestResult.Success(code: 0);
    }

    private static async Task<Result> LoadFromStore(DownloadableAsset asset)
    {
        asset.Status = DownloadStatus.Loading;
        ValueResult<byte[]> file = await DownloadStore.ReadFile(asset);
        if (!file.IsFail && await asset.Convert(file.value))
        {
            asset.Status = DownloadStatus.Loaded;
            return Result.Success();
        }
        string message = file.IsFail ? file.message : $"Fail load {asset.ID}. It is damaged";
        if (asset.PathResources != "") GameLog.Record(message);
        asset.Status = DownloadStatus.None; // the next cutscene downloads it again
        await DownloadStore.Remove(asset);
        await asset.LoadDefault();
        return Result.Fail(message);
    }

    private static Task PreparePicture(Picture picture) => Stage.Current.Pictures.Prepare([picture], Stage.Current.Canvases.PixelsPerUnit);
}
