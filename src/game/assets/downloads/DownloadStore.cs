using System.Text.Json;
using core;
using online;
using tovarine.util;

namespace asset;

/// <summary>
/// Keeps downloaded files between runs, as they came. Beside each lies a small one that says what it is; they share a name
/// that is new each time, so that the old pair stays whole until there is another.
/// </summary>
internal sealed class DownloadStore(string dataFolder)
{
    private const string Ending = ".pln";

    /// <summary>Keeps a file in place of the one that the asset had.</summary>
    public async Task<Result> Save(DownloadableAsset asset, byte[] file)
    {
        string path = Path.Combine(FolderOf(asset.Bundle), Guid.NewGuid() + Ending);
        try
        {
            await WholeFile.WriteAsync(MetaOf(path), JsonSerializer.SerializeToUtf8Bytes(new DownloadedAsset(asset.Version, asset.ID)));
            await WholeFile.WriteAsync(path, file); // the last: only now there is a pair
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return Result.Fail($"Fail to save data {asset.ID} {error.Message}");
        }
        string old = asset.PathResources;
        (asset.PathResources, asset.LocalVersion) = (path, asset.Version);
        if (old != "") await Delete([old]);
        return Result.Success();
    }

    /// <summary>The plain file.</summary>
    public static async Task<ValueResult<byte[]>> ReadFile(DownloadableAsset asset)
    {
        string path = asset.PathResources;
        if (!File.Exists(path)) return ValueResult.Fail<byte[]>("File not found.");
        try
        {
            return await Background.Run(() => AssetCipher.Decipher(File.ReadAllBytes(path))) is { } file
                ? ValueResult.Success(file)
                : ValueResult.Fail<byte[]>($"Fail load {asset.ID}. It breaks off");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return ValueResult.Fail<byte[]>($"Fail load {asset.ID}. {error.Message}");
        }
    }

    /// <summary>Throws away what is kept of an asset.</summary>
    public static async Task Forget(DownloadableAsset asset)
    {
        if (asset.PathResources != "") await Delete([asset.PathResources]);
        (asset.PathResources, asset.LocalVersion) = ("", -1);
    }

    /// <summary>All that is kept of a kind, and what it is.</summary>
    public Task<(string Path, ValueResult<DownloadedAsset> Meta)[]> ReadAll(BundleKind kind) =>
        Background.Run(() => Array.ConvertAll(FindAll(FolderOf(kind)), static path => (path, ReadMeta(path))));

    /// <summary>Deletes files together with what stands beside them.</summary>
    public static Task Delete(IReadOnlyList<string> paths) => Background.Run(() =>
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
            GameLog.Log($"An old download stays: {error.Message}"); // the next start tries again
        }
        return true;
    });

    private static string[] FindAll(string folder)
    {
        try
        {
            return Directory.Exists(folder) ? Directory.GetFiles(folder, "*" + Ending) : [];
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            GameLog.Log($"Earlier downloads cannot be used: {error.Message}"); // scenes fetch what they need
            return [];
        }
    }

    private static ValueResult<DownloadedAsset> ReadMeta(string path)
    {
        try
        {
            return JsonSerializer.Deserialize<DownloadedAsset>(File.ReadAllBytes(MetaOf(path))) is { fileID: not null } meta
                ? ValueResult.Success(meta)
                : ValueResult.Fail<DownloadedAsset>($"Fail load meta file {path}. It names no file");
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
        Path.Combine(Path.GetDirectoryName(path)!, "meta", Path.GetFileNameWithoutExtension(path) + Ending);
}
