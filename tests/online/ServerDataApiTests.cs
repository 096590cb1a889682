/*
 * Checks how ServerDataApi keeps one SaveData document for each user and slot, and how it reads
 * the file list of a bundle. Tests that write and read saves use OnlineFixture alone, so that
 * later calls find what earlier ones stored. The others use a TestServer with a prepared response,
 * to show what happens with errors and unusual documents.
 */
using System.Text.Json.Nodes;
using tovarine.util;

namespace online.tests;

/// <summary>Requests of older versions: one document for each save, and one list of files for each bundle.</summary>
public sealed class ServerDataApiTests
{
    [Fact]
    public async Task Upload_replaces_only_the_save_in_its_slot()
    {
        using var fixture = new OnlineFixture();

        await ServerDataApi.UploadSave("u1", slot: 0, "first");
        await ServerDataApi.UploadSave("u1", slot: 1, "other");
        await ServerDataApi.UploadSave("u1", slot: 0, "second");

        // The slot is passed as a number but stored as the text "0". A search for the number would
        // have to allow for that.
        Assert.Equal("""{"userId":"u1","slot":"0","saveData":"second"}""", (await ServerDataApi.GetSave("u1", 0)).value?.ToJsonString());
        Assert.Equal(2, (await WebServices.Find("User", "SaveData")).value?.Length);
    }

    [Fact]
    public async Task Only_the_save_in_the_given_slot_is_deleted()
    {
        using var fixture = new OnlineFixture();
        await ServerDataApi.UploadSave("u1", slot: 0, "first");
        await ServerDataApi.UploadSave("u1", slot: 1, "other");

        Assert.True((await ServerDataApi.DeleteSave("u1", slot: 0)).success);

        // A missing save is a success with a null value, not a failure, so a caller must check the
        // value as well.
        Assert.Equal(ValueRequestResult.Success<JsonNode?>(null, code: 0), await ServerDataApi.GetSave("u1", slot: 0));
        Assert.Single((await WebServices.Find("User", "SaveData")).value!);
    }

    [Fact]
    public async Task Upload_writes_nothing_if_the_slot_cannot_be_read()
    {
        using var testServer = new TestServer(TestServer.CreateResponse("", "503 Service Unavailable"));
        using var fixture = new OnlineFixture(testServer);

        Assert.Equal("WebRequest Error: Service Unavailable\nError Code: 503", (await ServerDataApi.UploadSave("u1", 0, "save")).message);
        // The upload first looks for an existing save with findOne. When that fails, it can't know
        // whether to insert or to update, so it stops after this one request.
        Assert.Contains("/action/findOne ", Assert.Single(testServer.Requests));
    }

    /// <summary>
    /// Version and size are accepted as text or as numbers. A null document gives an empty list,
    /// not a null value.
    /// </summary>
    [Theory]
    [InlineData("""{"files":[{"fileId":"a","version":"3","size":1024},{"fileId":"b","version":4,"size":"2048"}]}""", "a 3 1024, b 4 2048")]
    [InlineData("null", "")] // the server has none
    public async Task Files_of_a_bundle_are_listed_with_version_and_size(string document, string expected)
    {
        using var testServer = new TestServer(TestServer.CreateResponse($$"""{"document":{{document}}}"""));
        using var fixture = new OnlineFixture(testServer);

        var files = await ServerDataApi.GetBundleFileVersions(BundleKind.AudioBundle);

        Assert.Equal(expected, string.Join(", ", from file in files.value select $"{file.fileId} {file.version} {file.size}"));
    }

    /// <summary>
    /// One bad entry makes the whole list fail, and so does a document without a list, unlike a
    /// null document.
    /// </summary>
    [Theory]
    [InlineData("""{"files":[{"fileId":"salam","version":"3","size":"besar"}]}""")] // the size is no number
    [InlineData("{}")] // without a list
    public async Task Unreadable_list_of_files_is_a_failure(string document)
    {
        using var testServer = new TestServer(TestServer.CreateResponse($$"""{"document":{{document}}}"""));
        using var fixture = new OnlineFixture(testServer);

        Assert.Equal("Fail process data", (await ServerDataApi.GetBundleFileVersions(BundleKind.AudioBundle)).message);
    }
}
