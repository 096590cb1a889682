using System.Net.Http.Headers;
using System.Text;

namespace online;

/// <summary>Takes requests to whoever answers them and brings back the whole answer, or the reason why there is none.</summary>
internal sealed class Courier(HttpMessageHandler inside, TimeProvider clock) : IDisposable
{
    // Many times what all her saves take. A server that went on for ever would fill her memory.
    private const int LongestAnswer = 64 << 20;

    private readonly HttpClient _inside = new(inside) { Timeout = Timeout.InfiniteTimeSpan };

    // None follows a redirection, and what is meant for a server on this computer takes no way round by a proxy: the key
    // would go along, to a computer that nobody has named.
    private readonly HttpClient _near = Open(new SocketsHttpHandler { AllowAutoRedirect = false, UseProxy = false });
    private readonly HttpClient _far = Open(new SocketsHttpHandler { AllowAutoRedirect = false });

    /// <summary>Sends JSON. A question without a body says that it is JSON, too.</summary>
    public Task<Answer> Send(HttpMethod method, string url, byte[] json, string? key, TimeSpan limit, CancellationToken stop = default)
    {
        var content = new ByteArrayContent(json);
        content.Headers.ContentType = new MediaTypeHeaderValue("application/json");
        return Send(method, url, content, key, limit, stop);
    }

    public async Task<Answer> Send(
        HttpMethod method, string url, HttpContent content, string? key, TimeSpan limit, CancellationToken stop = default)
    {
        bool isInside = Endpoints.IsInside(url);
        if (!isInside && !Endpoints.IsSafe(url)) return Answer.None(OnlineTexts.WrongAddress) with { IsForHer = true };

        using var request = new HttpRequestMessage(method, url) { Content = content };
        if (key is not null) request.Headers.TryAddWithoutValidation("api-key", key);
        using var late = new CancellationTokenSource(limit, clock);
        using var end = CancellationTokenSource.CreateLinkedTokenSource(late.Token, stop);
        try
        {
            using HttpResponseMessage response = await ClientFor(url).SendAsync(request, end.Token).ConfigureAwait(false);
            byte[] body = await response.Content.ReadAsByteArrayAsync(end.Token).ConfigureAwait(false);
            if (!isInside) response.ReasonPhrase = null; // what its status says is enough: its own words could repeat the key
            string? error = response.IsSuccessStatusCode ? null : response.ReasonPhrase ?? "";
            return new Answer((int)response.StatusCode, body, error) { IsForHer = isInside };
        }
        catch (OperationCanceledException)
        {
            return Answer.None("Canceled") with { IsLate = late.IsCancellationRequested };
        }
        catch (HttpRequestException error)
        {
            return Answer.None(error.HttpRequestError.ToString()); // its own text may name an address
        }
    }

    public void Dispose()
    {
        _inside.Dispose();
        _near.Dispose();
        _far.Dispose();
    }

    private static HttpClient Open(SocketsHttpHandler network) =>
        new(network) { Timeout = Timeout.InfiniteTimeSpan, MaxResponseContentBufferSize = LongestAnswer };

    private HttpClient ClientFor(string url) => Endpoints.IsInside(url) ? _inside : new Uri(url).IsLoopback ? _near : _far;
}

/// <summary>
/// What came back for a request: the HTTP status, or 0 when nobody answered; and what went wrong, which names no address.
/// </summary>
internal sealed record Answer(int Status, byte[] Body, string? Error)
{
    /// <summary>The time limit has passed.</summary>
    public bool IsLate { get; init; }

    /// <summary>The error is a sentence for the player. Otherwise it says it in the words of the network.</summary>
    public bool IsForHer { get; init; }

    public string Text => Encoding.UTF8.GetString(Body);

    public static Answer None(string error) => new(0, [], error);
}
