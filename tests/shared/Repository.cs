namespace shared;

/// <summary>The folder of the source code, for tests that read it or write results there.</summary>
public static class Repository
{
    public static string Folder { get; } = Find(AppContext.BaseDirectory);

    private static string Find(string folder) =>
        File.Exists(Path.Combine(folder, "pelundi.slnx")) ? folder : Find(Path.GetDirectoryName(folder)!);
}
