namespace environment;

/// <summary>What stands in a place when a new game begins: a file of <c>content/worlds</c>, for <see cref="WorldGridJsonCodec"/>.</summary>
public sealed record WorldText(string text)
{
    public static WorldText Open(string name)
    {
        string file = Path.Combine(Stage.Current.Machine.ContentFolder, "worlds", $"{name}.json");
        return File.Exists(file) ? new WorldText(File.ReadAllText(file)) : throw new FormatException($"there is no \"{name}\" in worlds");
    }
}
