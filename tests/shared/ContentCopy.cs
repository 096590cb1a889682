using engine.tests;

namespace dialog.tests;

/// <summary>A temporary copy of the game's content, which a test can change.</summary>
public sealed class ContentCopy : IDisposable
{
    public ContentCopy()
    {
        foreach (string file in Directory.GetFiles(QuietStage.RealContent, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(Folder, Path.GetRelativePath(QuietStage.RealContent, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }

    /// <summary>Folder of the dialogue files that exist only for tests.</summary>
    public static string Talks { get; } = Path.Combine(AppContext.BaseDirectory, "dialog", "talks");
    public string Folder { get; } = Directory.CreateTempSubdirectory("pelundi-test-").FullName;

    /// <summary>Replaces a text in one of the files.</summary>
    public void Change(string file, string written, string instead)
    {
        string path = Path.Combine(Folder, file), text = File.ReadAllText(path);
        Assert.Contains(written, text);
        File.WriteAllText(path, text.Replace(written, instead));
    }

    public void Dispose() => Directory.Delete(Folder, recursive: true);
}
