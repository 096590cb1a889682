using engine.tests;

namespace dialog.tests;

/// <summary>The game's own content, to write some more into it.</summary>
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

    /// <summary>Where the talks stand that are only for tests.</summary>
    public static string Talks { get; } = Path.Combine(AppContext.BaseDirectory, "dialogue", "talks");
    public string Folder { get; } = Directory.CreateTempSubdirectory("pelundi-test-").FullName;

    /// <summary>Writes something else into one of the files.</summary>
    public void Change(string file, string written, string instead)
    {
        string path = Path.Combine(Folder, file), text = File.ReadAllText(path);
        Assert.Contains(written, text);
        File.WriteAllText(path, text.Replace(written, instead));
    }

    public void Dispose() => Directory.Delete(Folder, recursive: true);
}
