/*
 * Accepts connections on a loopback port and answers over plain TCP, without an HTTP library. The
 * constructor starts a loop in the background that handles one client at a time: it reads a
 * request, records it, then sends the fixed response or, if that is null, holds the connection
 * until the client ends it. Disposing the listener makes the pending accept throw, which ends the
 * loop.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace shared;

/// <summary>A real HTTP server on this computer. It records all requests and gives each of them the same response.</summary>
public sealed class TestServer : IDisposable
{
    /// <summary>
    /// Port 0 lets the system pick a free port, so the address is known only once the listener has
    /// started.
    /// </summary>
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    /// <summary>
    /// Without this option, a waiting test could continue inside the server's loop and hold it up.
    /// </summary>
    private readonly TaskCompletionSource<string> _firstRequest = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <param name="response">The complete response, after which the connection is closed. Null leaves it open without one.</param>
    public TestServer(string? response)
    {
        _listener.Start();
        _ = Serve(response);
    }

    public string Address => $"http://{_listener.LocalEndpoint}/";

    /// <summary>The first request: its header lines, an empty line and the body.</summary>
    public Task<string> FirstRequest => _firstRequest.Task.WaitAsync(TimeSpan.FromSeconds(10));
    public ConcurrentQueue<string> Requests { get; } = [];

    /// <summary>
    /// The length counts bytes, not characters: "é" makes 2.
    /// </summary>
    public static string CreateResponse(string body, string status = "200 OK") =>
        $"HTTP/1.1 {status}\r\nContent-Length: {Encoding.UTF8.GetByteCount(body)}\r\nConnection: close\r\n\r\n{body}";

    public void Dispose() => _listener.Dispose();

    private async Task Serve(string? response)
    {
        try
        {
            while (true)
            {
                using TcpClient client = await _listener.AcceptTcpClientAsync();
                NetworkStream stream = client.GetStream();
                string request = await Read(stream);
                Requests.Enqueue(request);
                // Takes effect for the first request only. It is queued before, so a test that
                // awaited it finds it in the queue.
                _firstRequest.TrySetResult(request);
                if (response is null) await stream.CopyToAsync(Stream.Null); // until the client gives up
                else await stream.WriteAsync(Encoding.UTF8.GetBytes(response));
            }
        }
        catch (Exception error) when (error is SocketException or IOException or ObjectDisposedException or OperationCanceledException)
        {
            // Ends the wait of a test at once if no request has come; otherwise it changes
            // nothing.
            _firstRequest.TrySetCanceled();
        }
    }

    private static async Task<string> Read(NetworkStream stream)
    {
        var bytes = new List<byte>();
        var buffer = new byte[4096];
        // Decodes all bytes again after each read, because a read may end within a header or a
        // character.
        while (!IsComplete(Encoding.UTF8.GetString([.. bytes])))
        {
            int count = await stream.ReadAsync(buffer);
            if (count == 0) break;
            bytes.AddRange(buffer.AsSpan(0, count));
        }
        return Encoding.UTF8.GetString([.. bytes]);
    }

    private static bool IsComplete(string request)
    {
        int end = request.IndexOf("\r\n\r\n", StringComparison.Ordinal);
        if (end < 0) return false;
        string? length = request[..end].Split("\r\n")
            .FirstOrDefault(line => line.StartsWith("Content-Length: ", StringComparison.Ordinal));
        // With a length of 5 and the body "abc", 3 >= 5 is false and reading goes on. Without the
        // header, the request ends at the empty line.
        return Encoding.UTF8.GetByteCount(request[(end + 4)..]) >= int.Parse(length?["Content-Length: ".Length..] ?? "0");
    }
}
