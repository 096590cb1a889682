using System.Text.Json.Nodes;
using tovarine.util;

namespace online.tests;

public sealed class ServerDataApiTests
{
    [Fact]
    public async Task Each_place_holds_one_save()
    {
        using var line = new Line();

        await ServerDataApi.UploadSave("u1", 0, "first");
        await ServerDataApi.UploadSave("u1", 1, "other");
        await ServerDataApi.UploadSave("u1", 0, "second");
        Assert.Equal("""{"userId":"u1","slot":"0","saveData":"second"}""", (await ServerDataApi.GetSave("u1", 0)).value?.ToJsonString());
        Assert.Equal(2, (await WebServices.Find("User", "SaveData")).value?.Length);

        Assert.True((await ServerDataApi.DeleteSave("u1", 0)).success);
        Assert.Equal(ValueRequestResult.Success<JsonNode?>(null, code: 0), await ServerDataApi.GetSave("u1", 0));
        Assert.Single((await WebServices.Find("User", "SaveData")).value!);
    }

    [Fact]
    public async Task Whoever_cannot_look_first_writes_nothing()
    {
        using var server = new Server(Server.Answering("", "503 Service Unavailable"));
        using var line = new Line(server);

        Assert.Equal("WebRequest Error: Service Unavailable\nError Code: 503", (await ServerDataApi.UploadSave("u1", 0, "save")).message);
        Assert.Contains("/action/findOne ", Assert.Single(server.Questions));
    }
}
