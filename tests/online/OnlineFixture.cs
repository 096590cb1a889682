using engine.tests;
using Microsoft.Extensions.Time.Testing;

namespace online.tests;

/// <summary>The connection to the online services, with a clock that only the test advances.</summary>
public sealed class Line : IDisposable
{
    public Line(Func<string, string?>? setting = null)
    {
        Quiet = new QuietStage(clock: Clock, setting: setting);
        Quiet.Stage.Log.Written += line => Log.Add(line.ToString());
        WebServices.Open(Quiet.Stage.Platform);
    }

    /// <summary>Sends all requests to this server, by means of the settings.</summary>
    public Line(Server server) : this(name => name switch
    {
        "PELUNDI_DATA_API" => server.Address + "app/endpoint/data/v1",
        "PELUNDI_SERVER_TIME" => server.Address + "app/endpoint/getservertime",
        "PELUNDI_STORAGE" => server.Address + "bucket",
        "PELUNDI_BUG_REPORTS" => server.Address + "hook/t0ken",
        "PELUNDI_DATA_API_KEY" => "k3y",
        "PELUNDI_SERVER_TIME_KEY" => "t1me",
        _ => null,
    })
    {
    }

    public FakeTimeProvider Clock { get; } = new();
    public QuietStage Quiet { get; }
    public List<string> Log { get; } = [];

    public void Dispose() => Quiet.Dispose();
}
