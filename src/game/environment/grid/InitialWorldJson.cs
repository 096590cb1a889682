namespace environment;

/// <summary>The initial grid of a place: a JSON file in <c>content/worlds</c> for <see cref="WorldGridJsonCodec"/>.</summary>
public sealed record InitialWorldJson(string text)
{
    public static InitialWorldJson Open(string name)
    {
        string file = Path.Combine(Stage.Current.Platform.ContentFolder, "worlds", $"{name}.json");
        return File.Exists(file)
            ? new InitialWorldJson(File.ReadAllText(file))
            : throw new FormatException($"there is no \"{name}\" in worlds");
    }
}
