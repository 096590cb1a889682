using tovarine.util;

namespace save.tests;

public sealed class UserFileServiceTests : IDisposable
{
    private const string Record = """{"version":5,"fileName":"Panen","playerName":"Ayu","guid":"{0}","fileType":"{1}","isEmpty":false,"systemData":{"systemData":[{"name":"Notebook","data":"{2}"}]}}""";

    private readonly Shelf _shelf = new();

    public void Dispose() => _shelf.Dispose();

    [Theory]
    [InlineData("", UserFileType.Local_0, "Local_0:new")]
    [InlineData("Net_0:a", UserFileType.Net_0, "Net_0:new")]
    [InlineData("Net_0:a", UserFileType.Local_0, "Local_0:new Net_0:a")]
    [InlineData("Local_0:a Net_1:b", UserFileType.Paid_0, "Local_0:a Net_1:b Paid_0:new")]
    [InlineData("Net_1:a Net_1:b Net_2:c", UserFileType.Net_1, "Net_1:new Net_2:c")] // the first of two would take the save, the second be read
    [InlineData("Net_7:a Net_1:b", UserFileType.Net_0, "None:a Net_0:new Net_1:b")] // a place of a newer version
    public async Task A_save_takes_its_place_and_no_other(string stored, UserFileType place, string expected)
    {
        if (stored != "") await Shelf.Insert("Data", Document(stored));

        Assert.Equal(RequestResult.Success(0), await _shelf.Save(place, "new"));

        Assert.Equal(expected, Shelf.Tell());
        Assert.Equal(expected, await _shelf.Look());
        Assert.Equal(1, (await Shelf.Stored()).GetArrayLength());
    }

    [Fact]
    public async Task A_save_is_stored_under_the_names_that_all_versions_know()
    {
        await _shelf.Save(UserFileType.Net_1, "panen", "Hari pertama");
        string first = $"{(await Shelf.Stored())[0]}";
        string guid = UserFileService.GetFile(UserFileType.Net_1).guid!;
        await _shelf.Save(UserFileType.Net_1, "menikah");

        const string Stored = """
            {"userId":"Ayu","sharedData":{"systemData":[]},"files":[{"version":5,"fileName":"Hari pertama","playerName":"Ayu","timeLastSave":"12/04/2026 18:05:00","guid":"GUID","fileType":"Net_1","isEmpty":false,"oldGlobalSerialize":{"isValid":false,"time":{"minutes":0,"hour":0},"date":{"date":0,"month":0,"year":0},"perpusMember":false,"haveHouse":false,"weddingCutsceneID":0,"husbandId":0,"playerPosX":0,"playerPosY":0},"systemData":{"systemData":[{"name":"Notebook","data":"panen"}]}}]}
            """;
        Assert.Equal(Stored.Replace("GUID", guid), first);
        Assert.Equal(Stored.Replace("GUID", guid).Replace("panen", "menikah"), $"{(await Shelf.Stored())[0]}");
    }

    private static string Document(string files) =>
        $$"""{"userId":"Ayu","files":[{{string.Join(',', files.Split(' ').Select(file => FileOf(file.Split(':'))))}}]}""";

    private static string FileOf(string[] placeAndNote) =>
        Record.Replace("{0}", Guid.NewGuid().ToString()).Replace("{1}", placeAndNote[0]).Replace("{2}", placeAndNote[1]);
}
