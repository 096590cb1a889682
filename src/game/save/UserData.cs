using core;

namespace save;

/// <summary>All saved games of one player: the one document that the store keeps for her.</summary>
public sealed record UserData(string? userId, SerializeData? sharedData, UserFile[]? files)
{
    public UserData WithoutEmptyFiles() => this with { files = [.. (files ?? []).Where(static file => !file.isEmpty)] };
}
