using System.Text.Json;
using core;
using online;
using tovarine.util;

namespace asset;

/// <summary>
/// Stores downloaded files between runs, still encrypted. Beside each is a small metadata file with the same name. A new version
/// gets new names, so that the old pair stays intact until the new one is complete.
/// </summary>
internal sealed class DownloadStore(string dataFolder)
{
    private const string Extension = ".pln";

    /// <summary>Stores a file, and deletes the asset's previous one.</summary>
    public async Task<Result> Save(DownloadableAsset asset, byte[] file)
    {
        string path = Path.Combine(FolderOf(asset.Bundle), Guid.NewGuid() + Extension);
        try
        {
            await AtomicFile.WriteAsync(MetaOf(path), JsonSerializer.SerializeToUtf8Bytes(new DownloadedAsset(asset.Version, asset.ID)));
            await AtomicFile.WriteAsync(path, file); // last, since it completes the pair
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return Result.Fail($"Fail to save data {asset.ID} {error.Message}");
        }
        string oldPath = asset.PathResources;
        asset.PathResources = path;
        asset.LocalVersion = asset.Version;
        if (oldPath != "") await Delete([oldPath]);
        return Result.Success();
    }

    /// <summary>Reads and decrypts an asset's file.</summary>
    public static async Task<ValueResult<byte[]>> ReadFile(DownloadableAsset asset)
    {
        string path = asset.PathResources;
        if (!File.Exists(path)) return ValueResult.Fail<byte[]>("File not found.");
        try
        {
            return await BackgroundWork.Run(() => AssetCipher.Decipher(File.ReadAllBytes(path))) is { } file
                ? ValueResult.Success(file)
                : ValueResult.Fail<byte[]>($"Fail load {asset.ID}. It is truncated");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return ValueResult.Fail<byte[]>($"Fail load {asset.ID}. {error.Message}");
        }
    }

    /// <summary>Deletes an asset's stored file.</summary>
    public static async Task Remove(DownloadableAsset asset)
    {
        if (asset.PathResources != "") await Delete([asset.PathResources]);
        asset.PathResources = "";
        asset.LocalVersion = -1;
    }

    /// <summary>All stored files of a kind, with their metadata.</summary>
    public Task<(string Path, ValueResult<DownloadedAsset> Meta)[]> ReadAll(BundleKind kind) =>
        BackgroundWork.Run(() => Array.ConvertAll(FindAll(FolderOf(kind)), static path => (path, ReadMeta(path))));

    /// <summary>Deletes files together with their metadata.</summary>
    public static Task Delete(IReadOnlyList<string> paths) => BackgroundWork.Run(() =>
    {
        try
        {
            foreach (string path in paths)
            {
                File.Delete(path);
                File.Delete(MetaOf(path));
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            GameLog.Log($"An old download could not be deleted: {error.Message}"); // the next start tries again
        }
        return true;
    });

    private static string[] FindAll(string folder)
    {
        try
        {
            return Directory.Exists(folder) ? Directory.GetFiles(folder, "*" + Extension) : [];
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            GameLog.Log($"Earlier downloads cannot be read: {error.Message}"); // cutscenes download them again
            return [];
        }
    }

    private static ValueResult<DownloadedAsset> ReadMeta(string path)
    {
        try
        {
            return JsonSerializer.Deserialize<DownloadedAsset>(File.ReadAllBytes(MetaOf(path))) is { fileID: not null } meta
                ? ValueResult.Success(meta)
                : ValueResult.Fail<DownloadedAsset>($"Fail load meta file {path}. It has no file id");
        }
        catch (Exception error) when (error is FileNotFoundException or DirectoryNotFoundException)
        {
            return ValueResult.Fail<DownloadedAsset>("Meta file not found.");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException)
        {
            return ValueResult.Fail<DownloadedAsset>($"Fail load meta file {path}. {error.Message}");
        }
    }

    private string FolderOf(BundleKind kind) => Path.Combine(dataFolder, "pelundi_" + kind.ToString().ToLowerInvariant());

    private static string MetaOf(string path) =>
        Path.Combine(Path.GetDirectoryName(path)!, "meta", Path.GetFileNameWithoutExtension(path) + Extension);
}
