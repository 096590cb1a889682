namespace online;

/// <summary>
/// The game's way to its online data, and the front door of this folder. What is asked for often has an operation here;
/// <see cref="DataApiClient"/> sends any other request. Who answers is told by the <see cref="Endpoints"/>.
/// </summary>
public static class WebServices
{
    public static Endpoints Endpoints { get; private set; } = null!;
    internal static HttpClient Http { get; private set; } = null!;
    internal static TimeProvider Clock { get; private set; } = null!;

    /// <summary>Opens the line with which this run of the game begins.</summary>
    public static void Open(Machine machine)
    {
        Clock = machine.Clock;
        Endpoints = Endpoints.Read(machine.Setting);
        Http = new HttpClient(Endpoints.IsLocal ? new LocalService(machine) : new SocketsHttpHandler()) { Timeout = Timeout.InfiniteTimeSpan };
        machine.Ending += Http.Dispose;
    }
}
