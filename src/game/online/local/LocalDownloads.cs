using System.Security.Cryptography;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace online;

/// <summary>
/// The local replacement for the download server: files from <c>content/downloads</c>. They are stored unencrypted, and encrypted
/// for each request. Their modification date is their version, so authors don't have to maintain one.
/// </summary>
internal sealed partial class LocalDownloads(string contentFolder)
{
    private static readonly string[] s_extensions = [".jpg", ".ogg"];

    // Only plain names, so that no request can read files outside the folder.
    [GeneratedRegex(@"^/downloads/(?<kind>[\w-]+)/(?<id>[\w -]+)\.pln\z")]
    private static partial Regex Address { get; }

    [GeneratedRegex(@"^\w+\z")]
    private static partial Regex PlainName { get; }

    /// <summary>Path of the unencrypted file, or null.</summary>
    public string? Find(string kind, string id) =>
        s_extensions.Select(extension => Path.Combine(FolderOf(kind), id + extension)).FirstOrDefault(File.Exists);

    /// <summary>The encrypted file for this address, or null.</summary>
    public byte[]? Read(string path)
    {
        if (Address.Match(path) is not { Success: true } match) return null;
        if (Find(match.Groups["kind"].Value, match.Groups["id"].Value) is not { } file) return null;

        byte seed = RandomNumberGenerator.GetBytes(1)[0];
        byte[] key = RandomNumberGenerator.GetBytes(AssetCipher.KeyLength);
        byte[] vector = RandomNumberGenerator.GetBytes(AssetCipher.VectorLength);
        return AssetCipher.Encipher(File.ReadAllBytes(file), seed, key, vector);
    }

    /// <summary>List of the files of a kind, as a JSON document.</summary>
    public string ListVersions(string label) => JsonSerializer.Serialize(
        new AssetVersion(label, Array.ConvertAll(FilesOf(label == "Audio" ? "audiobundle" : "spritebundle"), Describe)));

    /// <summary>List of the files of a bundle with their sizes, as older versions of the game request it.</summary>
    public string ListFiles(string bundle)
    {
        string[] files = PlainName.IsMatch(bundle) ? FilesOf(bundle.ToLowerInvariant()) : [];
        var described = from file in files
                        let entry = Describe(file)
                        select new { fileId = entry.id, entry.version, size = new FileInfo(file).Length };
        return JsonSerializer.Serialize(new { files = described });
    }

    /// <summary>One of the lists of daily rewards, as JSON. Empty if there is no such file.</summary>
    public string ReadRewards(string list)
    {
        string file = Path.Combine(FolderOf("rewards"), list + ".json");
        return PlainName.IsMatch(list) && File.Exists(file) ? File.ReadAllText(file) : "[]";
    }

    private string[] FilesOf(string kind) => Directory.Exists(FolderOf(kind)) ? Directory.GetFiles(FolderOf(kind)) : [];

    private string FolderOf(string kind) => Path.Combine(contentFolder, "downloads", kind);

    private static AssetVersion.Entry Describe(string file) =>
        new(Path.GetFileNameWithoutExtension(file), (int)(File.GetLastWriteTimeUtc(file) - DateTime.UnixEpoch).TotalMinutes);
}
