using System.Text;

namespace online;

/// <summary>What came back for a request: the HTTP status, or 0 when nobody answered; and what went wrong, which names no address.</summary>
internal sealed record Answer(int Status, byte[] Body, string? Error)
{
    /// <summary>The time limit has passed.</summary>
    public bool IsLate { get; init; }

    /// <summary>The error is a sentence for the player. Otherwise it says it in the words of the network.</summary>
    public bool IsForHer { get; init; }

    public string Text => Encoding.UTF8.GetString(Body);

    public static Answer None(string error) => new(0, [], error);
}
