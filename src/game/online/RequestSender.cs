using System.Net.Http.Headers;
using System.Text;

namespace online;

/// <summary>
/// Sends HTTP requests, either to the <see cref="LocalService"/> inside the program or over the network. Failures are returned as
/// a <see cref="ServerResponse"/>, not thrown.
/// </summary>
internal sealed class RequestSender(HttpMessageHandler localHandler, TimeProvider clock) : IDisposable
{
    // Limit for answers from the network, far above the size of all saves. A faulty server could otherwise fill the memory.
    private const int MaxResponseSize = 64 << 20;

    private readonly HttpClient _localService = new(localHandler) { Timeout = Timeout.InfiniteTimeSpan };

    // Neither client follows redirects, and requests to this computer bypass any proxy: the API key would otherwise be sent to a
    // host that isn't configured.
    private readonly HttpClient _loopback = CreateClient(new SocketsHttpHandler { AllowAutoRedirect = false, UseProxy = false });
    private readonly HttpClient _remote = CreateClient(new SocketsHttpHandler { AllowAutoRedirect = false });

    /// <summary>Sends JSON. Requests without a body also need the content type.</summary>
    public Task<ServerResponse> Send(
        HttpMethod method, string url, byte[] json, string? key, TimeSpan timeout, CancellationToken cancellation = default)
    {
        var content = new ByteArrayContent(json);
        content.Headers.ContentType = new MediaTypeHeaderValue("application/json");
        return Send(method, url, content, key, timeout, cancellation);
    }

    public async Task<ServerResponse> Send(
        HttpMethod method, string url, HttpContent content, string? key, TimeSpan timeout, CancellationToken cancellation = default)
    {
        bool isLocalService = Endpoints.IsLocalService(url);
        if (!isLocalService && !Endpoints.IsSafe(url))
        {
            return ServerResponse.WithoutResponse(OnlineTexts.WrongAddress) with { IsForPlayer = true };
        }

        using var request = new HttpRequestMessage(method, url) { Content = content };
        if (key is not null) request.Headers.TryAddWithoutValidation("api-key", key);
        using var timeoutSource = new CancellationTokenSource(timeout, clock);
        using var linkedSource = CancellationTokenSource.CreateLinkedTokenSource(timeoutSource.Token, cancellation);
        try
        {
            using HttpResponseMessage response = await ClientFor(url).SendAsync(request, linkedSource.Token).ConfigureAwait(false);
            byte[] body = await response.Content.ReadAsByteArrayAsync(linkedSource.Token).ConfigureAwait(false);
            // The status is enough: the server's own text could contain the key.
            if (!isLocalService) response.ReasonPhrase = null;
            string? error = response.IsSuccessStatusCode ? null : response.ReasonPhrase ?? "";
            return new ServerResponse((int)response.StatusCode, body, error) { IsForPlayer = isLocalService };
        }
        catch (Exception error) when (error is OperationCanceledException or ObjectDisposedException)
        {
            // Disposed when the program ends, perhaps between two requests of the same task.
            return ServerResponse.WithoutResponse("Canceled") with { IsTimedOut = timeoutSource.IsCancellationRequested };
        }
        catch (HttpRequestException error)
        {
            return ServerResponse.WithoutResponse(error.HttpRequestError.ToString()); // the message may contain an address
        }
    }

    public void Dispose()
    {
        _localService.Dispose();
        _loopback.Dispose();
        _remote.Dispose();
    }

    private static HttpClient CreateClient(SocketsHttpHandler handler) =>
        new(handler) { Timeout = Timeout.InfiniteTimeSpan, MaxResponseContentBufferSize = MaxResponseSize };

    private HttpClient ClientFor(string url) =>
        Endpoints.IsLocalService(url) ? _localService : new Uri(url).IsLoopback ? _loopback : _remote;
}

/// <summary>
/// Response to a request: the HTTP status, or 0 without any response, and an error text that contains no addresses.
/// </summary>
internal sealed record ServerResponse(int Status, byte[] Body, string? Error)
{
    /// <summary>Whether the request has timed out.</summary>
    public bool IsTimedOut { get; init; }

    /// <summary>Whether the error is a sentence to show to the player, not a technical text.</summary>
    public bool IsForPlayer { get; init; }

    public string Text => Encoding.UTF8.GetString(Body);

    public static ServerResponse WithoutResponse(string error) => new(0, [], error);
}
