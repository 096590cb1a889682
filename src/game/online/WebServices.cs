namespace online;

/// <summary>
/// The game's way to its online data, and the front door of this folder. What is asked for often has an operation here;
/// <see cref="DataApiClient"/> sends any other request. Who answers is told by the <see cref="Endpoints"/>.
/// </summary>
public static class WebServices
{
    public static Endpoints Endpoints { get; private set; } = null!;
    internal static Courier Courier { get; private set; } = null!;
    internal static TimeProvider Clock { get; private set; } = null!;

    /// <summary>Opens the line with which this run of the game begins.</summary>
    public static void Open(Machine machine)
    {
        Clock = machine.Clock;
        Endpoints = Endpoints.Read(machine.Setting);
        foreach (string name in Endpoints.Unusable) machine.Log.Warning($"{name} must hold an address that begins with https://");
        Courier = new Courier(new LocalService(machine), Clock);
        machine.Ending += Courier.Dispose;
    }
}
