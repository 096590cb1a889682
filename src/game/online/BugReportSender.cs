using System.Collections;
using tovarine.util;

namespace online;

/// <summary>Sends a player's bug report to the developers.</summary>
internal static class BugReportSender
{
    // Without a limit, the player would never learn that the server doesn't answer.
    private static readonly TimeSpan s_timeout = TimeSpan.FromMinutes(1);

    public static IEnumerator Send(string message, Action? onSuccess, Action<string>? onFail, byte[]? data, string? fileName)
    {
        var cancellation = new CancellationTokenSource();
        try
        {
            WaitTask<ServerResponse> request = WebServices.RequestSender.Send(HttpMethod.Post, WebServices.Endpoints.BugReportWebhookUrl,
                CreateForm(message, data, fileName), key: null, s_timeout, cancellation.Token);
            yield return request;

            if (request.Result.Error is { } error) onFail?.Invoke(error);
            else onSuccess?.Invoke();
        }
        finally
        {
            cancellation.Cancel(); // also if the coroutine is stopped
        }
    }

    private static MultipartFormDataContent CreateForm(string message, byte[]? data, string? fileName)
    {
        // Some servers only read names in quotation marks.
        var form = new MultipartFormDataContent { { new StringContent(message), "\"content\"" } };
        if (data is not null && !string.IsNullOrEmpty(fileName))
        {
            form.Add(new ByteArrayContent(data), "\"Document\"", $"\"{fileName.Replace('"', '\'')}\"");
        }
        return form;
    }
}
