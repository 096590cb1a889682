using System.Collections;
using tovarine.util;

namespace online;

/// <summary>A player's report of a fault, on its way to those who can mend it.</summary>
internal static class ReportPost
{
    // A server that never answers must not keep her waiting for a word.
    private static readonly TimeSpan s_limit = TimeSpan.FromMinutes(1);

    public static IEnumerator Send(string message, Action? onSuccess, Action<string>? onFail, byte[]? data, string? fileName)
    {
        var stop = new CancellationTokenSource();
        try
        {
            WaitTask<Answer> sending = WebServices.Courier.Send(HttpMethod.Post, WebServices.Endpoints.BugReportWebhookUrl,
                Form(message, data, fileName), key: null, s_limit, stop.Token);
            yield return sending;

            if (sending.Result.Error is { } error) onFail?.Invoke(error);
            else onSuccess?.Invoke();
        }
        finally
        {
            stop.Cancel(); // whoever stops the routine ends the request
        }
    }

    private static MultipartFormDataContent Form(string message, byte[]? data, string? fileName)
    {
        // Not every server reads names without quotation marks.
        var form = new MultipartFormDataContent { { new StringContent(message), "\"content\"" } };
        if (data is not null && !string.IsNullOrEmpty(fileName))
        {
            form.Add(new ByteArrayContent(data), "\"Document\"", $"\"{fileName.Replace('"', '\'')}\"");
        }
        return form;
    }
}
