namespace shared;

/// <summary>A temporary copy of the game's content, which a test can change.</summary>
public sealed class ContentCopy : IDisposable
{
    public ContentCopy()
    {
        foreach (string file in Directory.GetFiles(TestStage.GameContentFolder, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(Folder, Path.GetRelativePath(TestStage.GameContentFolder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }

    /// <summary>Folder of the dialogue files that exist only for tests.</summary>
    public static string TestDialogFolder { get; } = Path.Combine(AppContext.BaseDirectory, "dialog", "talks");
    public string Folder { get; } = Directory.CreateTempSubdirectory("pelundi-test-").FullName;

    /// <summary>Replaces a text in one of the files.</summary>
    public void ReplaceText(string file, string oldText, string newText)
    {
        string path = Path.Combine(Folder, file), text = File.ReadAllText(path);
        Assert.Contains(oldText, text);
        File.WriteAllText(path, text.Replace(oldText, newText));
    }

    public void Dispose() => Directory.Delete(Folder, recursive: true);
}
