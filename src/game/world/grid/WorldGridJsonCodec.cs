namespace environment;

/// <summary>Writes a place's grid as the text that saves and authored worlds hold, and reads it back.</summary>
public static class WorldGridJsonCodec
{
    public static string Write(WorldGrid world) => "";

    /// <summary>Null when the text is damaged; the log then says why. Single things that are unknown are left out.</summary>
    public static WorldGrid? Read(string text) => null;
}
