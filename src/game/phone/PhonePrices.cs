using economy;

namespace phone;

/// <summary>What she pays for on her phone.</summary>
public sealed record PhonePrices
{
    /// <summary>Mang Pepeng takes her anywhere for this.</summary>
    public required Price ride { get; init; }

    /// <summary>Somebody wishes for other things: in coins, or in tickets.</summary>
    public required Price wishes { get; init; }

    /// <inheritdoc cref="wishes"/>
    public required Price wishesByTicket { get; init; }
}
