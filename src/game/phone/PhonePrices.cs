using economy;

namespace phone;

/// <summary>Prices of the services on the phone.</summary>
public sealed record PhonePrices
{
    /// <summary>A ride with Mang Pepeng, to any place.</summary>
    public required Price ride { get; init; }

    /// <summary>New wishes for a villager. The player pays either coins or tickets.</summary>
    public required Price wishes { get; init; }

    /// <inheritdoc cref="wishes"/>
    public required Price wishesByTicket { get; init; }
}
