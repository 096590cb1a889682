namespace engine.tests;

/// <summary>Where the sources lie, for tests that read them, and whose results somebody wants to read.</summary>
public static class Repository
{
    public static string Folder { get; } = Find(AppContext.BaseDirectory);

    private static string Find(string folder) =>
        File.Exists(Path.Combine(folder, "pelundi.slnx")) ? folder : Find(Path.GetDirectoryName(folder)!);
}
