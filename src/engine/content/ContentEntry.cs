namespace engine;

/// <summary>An asset and where it comes from.</summary>
internal sealed record ContentEntry(string File, string Name, object Asset)
{
    public IReadOnlyList<string> Labels { get; set; } = [];
}
