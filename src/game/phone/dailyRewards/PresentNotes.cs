using localization;

namespace phone;

/// <summary>Texts that come with the daily rewards of a list, one for each day.</summary>
public sealed record PresentNotes
{
    public const string Normal = nameof(Normal), Special = nameof(Special);

    public required string name { get; init; }
    public required IReadOnlyList<BilingualText> notes { get; init; } = [];
}
