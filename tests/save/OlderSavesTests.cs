/*
 * Follows envelopes of an older version into today's slots. Envelope builds the text, Insert wraps
 * it in a SaveData document with a user and a slot, and Shelf.Look returns the slots that come
 * out, as slot and note. The first and the last test skip the store and call the converter or the
 * codec directly. Damaged envelopes are made by swapping a word in a good one.
 */
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Nodes;
using time;

namespace save.tests;

public sealed class OlderSavesTests : IDisposable
{
    private readonly Shelf _shelf = new();

    public void Dispose() => _shelf.Dispose();

    [Fact]
    public void An_envelope_becomes_a_save()
    {
        UserFile file = UserFileService.ConvertOldEnvelope(Envelope("Panen", "12/4/2"));

        // Version 4 is the first digit of 4.0.0. The envelope's lastSave is not carried over:
        // timeLastSave comes out empty.
        Assert.Equal((4, "Panen", "Ayu", "", "e-1", false), (file.version, file.fileName, file.playerName, file.timeLastSave, file.guid, file.isEmpty));
        Assert.True(file.oldGlobalSerialize.isValid);
        GlobalSerialize world = GlobalSerialize.Create(file.oldGlobalSerialize);
        // The envelope says 12/4/2; months count from 0, so 4 is Month.Mei.
        Assert.Equal((new Time(7, 30), new Date(12, Month.Mei, 2), new Vector2(3.5f, -2)), (world.time, world.date, world.playerPos));
        Assert.Equal(("so_Scene - Kafe", """{"scope":[]}""", true, 7), (world.lastScene, world.facts, world.haveHouse, world.husbandId));
        Assert.Equal("""[{"name":"Notebook","data":"Panen"},{"name":"Bag","data":[1]}]""", JsonSerializer.Serialize(file.systemData!.systemData));
    }

    /// <summary>
    /// The first row swaps nothing and serves as the intact case that the damaged ones are compared
    /// with.
    /// </summary>
    [Theory]
    [InlineData("", "", true)]
    [InlineData("4.0.0", "12.1", true)] // only the first digit counts
    [InlineData("4.0.0", "v4", false)]
    [InlineData("playerPos", "position", false)]
    [InlineData("systemName", "name", false)]
    [InlineData("husbandId", "wife", true)]
    public async Task One_damaged_older_save_does_not_take_the_others_with_it(string right, string wrong, bool isRead)
    {
        // string.Replace throws if the text to find is empty, so the intact row needs a branch of
        // its own.
        string damaged = right == "" ? Envelope("b", "1/0/1") : Envelope("b", "1/0/1").Replace(right, wrong);
        await Insert("0", Envelope("a", "1/0/1"));
        // The damaged save lies between two intact ones, which shows that reading goes on after
        // it.
        await Insert("1", damaged);
        await Insert("2", Envelope("c", "1/0/1"));

        Assert.Equal(isRead ? "Net_0:a Net_1:b Net_2:c" : "Net_0:a Net_2:c", await _shelf.Look());
    }

    [Fact]
    public async Task Older_saves_find_their_places_and_the_later_day_wins()
    {
        // 1/0/2 is the first day of year 2 and 30/11/1 the last of year 1. The year decides,
        // although the other save has the higher day and month and is inserted later.
        await Insert("0", Envelope("second year", "1/0/2"));
        await Insert("0", Envelope("first year", "30/11/1"));
        // Slots 3 and 7 both land in Paid_0, where day 2 beats day 1. Slot -1 is left out.
        await Insert("3", Envelope("a", "1/0/1"));
        await Insert("7", Envelope("b", "2/0/1"));
        await Insert("-1", Envelope("c", "1/0/1"));
        Assert.Equal("Net_0:second year Paid_0:b", await _shelf.Look());

        await _shelf.Save(UserFileType.Local_0, "new");
        Assert.Equal("Local_0:new Net_0:second year Paid_0:b", await _shelf.Look());
        // Writing Local_0 must not turn the old save in Net_0 into one without its world state.
        Assert.True(UserFileService.GetFile(UserFileType.Net_0).oldGlobalSerialize.isValid);
    }

    [Theory]
    [InlineData("   ", "EMPTY", "Player", true)]
    [InlineData("null", null, "Player", false)]
    [InlineData("""{"name":"Panen","systemData":null}""", "Panen", "Player", false)]
    public void An_envelope_may_lack_nearly_everything(string text, string? name, string playerName, bool isEmpty)
    {
        SaveFileRecord record = SaveFileCodec.Read(text);
        Assert.Equal((name, playerName, isEmpty), (record.name, record.playerName, record.isEmpty));
    }

    /// <summary>
    /// The envelope goes in as a string, so JsonObject escapes its quotes: the document holds JSON
    /// inside a JSON string.
    /// </summary>
    private static Task Insert(string slot, string envelope) =>
        Shelf.Insert("SaveData", new JsonObject { ["userId"] = "Ayu", ["slot"] = slot, ["saveData"] = envelope }.ToJsonString());

    /// <summary>As an older version wrote it. The date is a day, a month from 0 and a year.</summary>
    private static string Envelope(string note, string date)
    {
        // The date needs three numbers with slashes between them; they are pasted into the JSON as
        // they stand.
        string[] day = date.Split('/');
        // With three dollar signs three braces mark a value, so the fourth brace after the year is
        // plain text and closes the date object.
        string global = $$$"""
            {"lastSave":"4/12/2024 7:30:00 PM","time":{"minutes":30,"hour":7},"date":{"date":{{{day[0]}}},"month":{{{day[1]}}},"year":{{{day[2]}}}},"perpusMember":true,
            "playerHouse":"so_Scene - Rumah","lastScene":"so_Scene - Kafe","facts":"{\"scope\":[]}","haveHouse":true,"weddingCutsceneID":0,"husbandId":7,"playerPos":{"x":3.5,"y":-2.0}}
            """;
        // The note is pasted without escaping, so it must not contain quotes or backslashes.
        string systems = $$"""[{"systemName":"Notebook","systemData":"{{note}}"},{"systemName":"Bag","systemData":[1]}]""";
        // The global state and the systems are strings within the envelope, and their quotes get
        // escaped once more. Rows that damage an envelope therefore swap bare words such as
        // playerPos, as a word with its quotes would not be found.
        return new JsonObject { ["ver"] = "4.0.0", ["id"] = "e-1", ["global"] = global, ["name"] = note, ["playerName"] = "Ayu", ["systemData"] = systems }.ToJsonString();
    }
}
