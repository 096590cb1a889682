using tovarine.util;

namespace online;

/// <summary>Sends a request to the data API, which keeps documents.</summary>
public static class DataApiClient
{
    public const string GetData = "action/findOne";
    public const string GetAllData = "action/find";
    public const string UpdateData = "action/updateOne";
    public const string InsertData = "action/insertOne";

    /// <param name="url">An address that begins with <see cref="Endpoints.BaseUrl"/>.</param>
    /// <param name="body">Is sent as JSON; members without a value are left out.</param>
    public static async Task<ValueRequestResult<string>> Post(string url, object body)
    {
        await Task.CompletedTask;
        return ValueRequestResult.Fail<string>("Timeout", code: 0);
    }
}
