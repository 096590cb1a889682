using localization;

namespace phone;

/// <summary>What lies beside the daily presents of a list, day by day.</summary>
public sealed record PresentNotes
{
    public const string Normal = nameof(Normal), Special = nameof(Special);

    public required string name { get; init; }
    public required IReadOnlyList<Wording> notes { get; init; } = [];
}
