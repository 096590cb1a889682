using System.Security.Cryptography;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace online;

/// <summary>
/// All that can be downloaded, in <c>content/downloads</c>. The files lie there as they are and are enciphered on their way
/// out. Their date is their version, so whoever changes one need not count.
/// </summary>
internal sealed partial class DownloadShelf(string contentFolder)
{
    private static readonly string[] s_endings = [".jpg", ".ogg"];

    // Plain names only: nothing that is asked for can lead out of the folder.
    [GeneratedRegex(@"^/downloads/(?<kind>[\w-]+)/(?<id>[\w -]+)\.pln\z")]
    private static partial Regex Address { get; }

    [GeneratedRegex(@"^\w+\z")]
    private static partial Regex PlainName { get; }

    /// <summary>The plain file, or null.</summary>
    public string? Find(string kind, string id) =>
        s_endings.Select(ending => Path.Combine(FolderOf(kind), id + ending)).FirstOrDefault(File.Exists);

    /// <summary>The enciphered file of this address, or null.</summary>
    public byte[]? Read(string path)
    {
        if (Address.Match(path) is not { Success: true } asked) return null;
        if (Find(asked.Groups["kind"].Value, asked.Groups["id"].Value) is not { } file) return null;

        byte[] secrets = RandomNumberGenerator.GetBytes(1 + 32 + 16);
        return AssetCipher.Encipher(File.ReadAllBytes(file), secrets[0], secrets.AsSpan(1, 32), secrets.AsSpan(33));
    }

    /// <summary>What there is of a kind, as a document.</summary>
    public string ListVersions(string label) => JsonSerializer.Serialize(
        new AssetVersion(label, Array.ConvertAll(FilesOf(label == "Audio" ? "audiobundle" : "spritebundle"), Describe)));

    /// <summary>The same with the size of each file, as older versions of the game ask for it.</summary>
    public string ListFiles(string bundle)
    {
        string[] files = PlainName.IsMatch(bundle) ? FilesOf(bundle.ToLowerInvariant()) : [];
        var described = from file in files
                        let entry = Describe(file)
                        select new { fileId = entry.id, entry.version, size = new FileInfo(file).Length };
        return JsonSerializer.Serialize(new { files = described });
    }

    /// <summary>One of the lists of daily presents, as the documents of the server. What nobody has written is empty.</summary>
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
