namespace environment;

/// <summary>The initial grid of a place: a JSON file in <c>content/worlds</c> for <see cref="WorldGridJsonCodec"/>.</summary>
public sealed record WorldText(string text)
{
    public static WorldText Open(string name)
    {
        string file = Path.Combine(Stage.Current.Machine.ContentFolder, "worlds", $"{name}.json");
        return File.Exists(file) ? new WorldText(File.ReadAllText(file)) : throw new FormatException($"there is no \"{name}\" in worlds");
    }
}
