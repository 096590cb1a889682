using Microsoft.Extensions.Time.Testing;

namespace online.tests;

/// <summary>The game's line to its online data, on a clock that only a test moves.</summary>
public sealed class Line : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("pelundi-test-").FullName;
    private Stage? _stage;

    public FakeTimeProvider Clock { get; } = new();
    public List<string> Log { get; } = [];

    /// <summary>Everything is asked of this server, as a player's settings would have it.</summary>
    public void Open(Server server) => Open(name => name switch
    {
        "PELUNDI_DATA_API" => server.Address + "app/endpoint/data/v1",
        "PELUNDI_SERVER_TIME" => server.Address + "app/endpoint/getservertime",
        "PELUNDI_STORAGE" => server.Address + "bucket",
        "PELUNDI_BUG_REPORTS" => server.Address + "hook/t0ken",
        "PELUNDI_DATA_API_KEY" => "k3y",
        "PELUNDI_SERVER_TIME_KEY" => "t1me",
        _ => null,
    });

    public void Open(Func<string, string?> setting)
    {
        _stage = new Stage(new Machine { DataFolder = _folder, Clock = Clock, Setting = setting });
        _stage.Log.Written += line => Log.Add(line.ToString());
        WebServices.Open(_stage.Machine);
    }

    public void Dispose()
    {
        _stage?.Dispose();
        Directory.Delete(_folder, recursive: true);
    }
}
