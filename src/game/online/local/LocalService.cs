using System.Net;

namespace online;

/// <summary>Answers the game's online requests inside the program, from the player's data folder.</summary>
internal sealed class LocalService : HttpMessageHandler
{
    /// <summary>No such computer exists: what is sent there never leaves the program.</summary>
    public const string Address = "http://pelundi.invalid/";

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken) =>
        Task.FromResult(new HttpResponseMessage(HttpStatusCode.NotFound));
}
