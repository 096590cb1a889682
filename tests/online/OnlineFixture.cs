using Microsoft.Extensions.Time.Testing;

namespace online.tests;

/// <summary>The connection to the online services, with a clock that only the test advances.</summary>
public sealed class OnlineFixture : IDisposable
{
    public OnlineFixture(Func<string, string?>? readSetting = null)
    {
        TestStage = new TestStage(clock: Clock, readSetting: readSetting);
        TestStage.Stage.Log.Written += line => Log.Add(line.ToString());
        WebServices.Open(TestStage.Stage.Platform);
    }

    /// <summary>Sends all requests to this server, by means of the settings.</summary>
    public OnlineFixture(TestServer testServer) : this(name => name switch
    {
        "PELUNDI_DATA_API" => testServer.Address + "app/endpoint/data/v1",
        "PELUNDI_SERVER_TIME" => testServer.Address + "app/endpoint/getservertime",
        "PELUNDI_STORAGE" => testServer.Address + "bucket",
        "PELUNDI_BUG_REPORTS" => testServer.Address + "hook/t0ken",
        "PELUNDI_DATA_API_KEY" => "k3y",
        "PELUNDI_SERVER_TIME_KEY" => "t1me",
        _ => null,
    })
    {
    }

    public FakeTimeProvider Clock { get; } = new();
    public TestStage TestStage { get; }
    public List<string> Log { get; } = [];

    public void Dispose() => TestStage.Dispose();
}
