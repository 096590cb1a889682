using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace online.tests;

/// <summary>A real HTTP server on this computer. It records all requests and gives each of them the same response.</summary>
public sealed class Server : IDisposable
{
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly TaskCompletionSource<string> _question = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <param name="answer">The complete response, after which the connection is closed. Null leaves it open without one.</param>
    public Server(string? answer)
    {
        _listener.Start();
        _ = Serve(answer);
    }

    public string Address => $"http://{_listener.LocalEndpoint}/";

    /// <summary>The first request: its header lines, an empty line and the body.</summary>
    public Task<string> Question => _question.Task.WaitAsync(TimeSpan.FromSeconds(10));
    public ConcurrentQueue<string> Questions { get; } = [];

    public static string Answering(string body, string status = "200 OK") =>
        $"HTTP/1.1 {status}\r\nContent-Length: {Encoding.UTF8.GetByteCount(body)}\r\nConnection: close\r\n\r\n{body}";

    public void Dispose() => _listener.Dispose();

    private async Task Serve(string? answer)
    {
        try
        {
            while (true)
            {
                using TcpClient client = await _listener.AcceptTcpClientAsync();
                NetworkStream stream = client.GetStream();
                string question = await Read(stream);
                Questions.Enqueue(question);
                _question.TrySetResult(question);
                if (answer is null) await stream.CopyToAsync(Stream.Null); // until the client gives up
                else await stream.WriteAsync(Encoding.UTF8.GetBytes(answer));
            }
        }
        catch (Exception error) when (error is SocketException or IOException or ObjectDisposedException or OperationCanceledException)
        {
            _question.TrySetCanceled();
        }
    }

    private static async Task<string> Read(NetworkStream stream)
    {
        var bytes = new List<byte>();
        var next = new byte[4096];
        while (!IsWhole(Encoding.UTF8.GetString([.. bytes])))
        {
            int count = await stream.ReadAsync(next);
            if (count == 0) break;
            bytes.AddRange(next.AsSpan(0, count));
        }
        return Encoding.UTF8.GetString([.. bytes]);
    }

    private static bool IsWhole(string question)
    {
        int end = question.IndexOf("\r\n\r\n", StringComparison.Ordinal);
        if (end < 0) return false;
        string? length = question[..end].Split("\r\n")
            .FirstOrDefault(line => line.StartsWith("Content-Length: ", StringComparison.Ordinal));
        return Encoding.UTF8.GetByteCount(question[(end + 4)..]) >= int.Parse(length?["Content-Length: ".Length..] ?? "0");
    }
}
