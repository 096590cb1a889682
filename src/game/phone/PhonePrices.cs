using economy;

namespace phone;

/// <summary>Prices of the services on the phone.</summary>
public sealed record PhonePrices
{
    /// <summary>A ride with Mang Pepeng, to any place.</summary>
    public required Price ride { get; init; }

    /// <summary>Replacing the open wishes of a villager by new ones, paid with coins.</summary>
    public required Price wishes { get; init; }

    /// <summary>Replacing the open wishes of a villager by new ones, paid with tickets.</summary>
    public required Price wishesByTicket { get; init; }
}
