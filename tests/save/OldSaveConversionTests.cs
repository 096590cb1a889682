using System.Numerics;
using System.Text.Json;
using time;

namespace save.tests;

public sealed class OldSaveConversionTests : IDisposable
{
    private readonly SaveStoreFixture _saves = new();

    public void Dispose() => _saves.Dispose();

    [Fact]
    public void Old_save_envelope_is_converted()
    {
        UserFile file = UserFileService.ConvertOldEnvelope(OlderSave.Envelope("Panen", "12/4/2"));

        Assert.Equal((4, "Panen", "Ayu", "", "e-1", false),
            (file.version, file.fileName, file.playerName, file.timeLastSave, file.guid, file.isEmpty));
        Assert.True(file.oldGlobalSerialize.isValid);
        GlobalSerialize global = GlobalSerialize.Create(file.oldGlobalSerialize);
        Assert.Equal((new Time(7, 30), new Date(12, Month.Mei, 2), new Vector2(3.5f, -2)), (global.time, global.date, global.playerPos));
        Assert.Equal(("so_Scene - Cafe", """{"scope":[]}""", true, 7),
            (global.lastScene, global.facts, global.haveHouse, global.husbandId));
        Assert.Equal("""[{"name":"Notebook","data":"Panen"},{"name":"Bag","data":[1]}]""",
            JsonSerializer.Serialize(file.systemData!.systemData));
    }

    [Theory]
    [InlineData("", "", true)]
    [InlineData("4.0.0", "12.1", true)] // only the first digit counts
    [InlineData("4.0.0", "v4", false)]
    [InlineData("playerPos", "position", false)]
    [InlineData("systemName", "name", false)]
    [InlineData("husbandId", "wife", true)]
    [InlineData("3.5", "1e999", true)]
    [InlineData("[1]", """{\u0022a\u0022:1,\u0022a\u0022:2}""", false)] // duplicate keys can't be stored
    public async Task Damaged_old_save_does_not_affect_the_others(string original, string replacement, bool isRead)
    {
        string damaged = original == "" ? OlderSave.Envelope("b", "1/0/1")
            : OlderSave.Envelope("b", "1/0/1").Replace(original, replacement);
        await OlderSave.Insert("Ayu", "0", OlderSave.Envelope("a", "1/0/1"));
        await OlderSave.Insert("Ayu", "1", damaged);
        await OlderSave.Insert("Ayu", "2", OlderSave.Envelope("c", "1/0/1"));

        string expected = isRead ? "Net_0:a Net_1:b Net_2:c" : "Net_0:a Net_2:c";
        Assert.Equal(expected, await _saves.RestartAndDescribeSlots());
        await _saves.Save(UserFileType.Local_0, "new");
        Assert.Equal("Local_0:new " + expected, await _saves.RestartAndDescribeSlots());
    }

    [Fact]
    public async Task Old_saves_keep_their_slots_and_the_later_day_wins()
    {
        await OlderSave.Insert("Ayu", "0", OlderSave.Envelope("second year", "1/0/2"));
        await OlderSave.Insert("Ayu", "0", OlderSave.Envelope("first year", "30/11/1"));
        await OlderSave.Insert("Ayu", "3", OlderSave.Envelope("a", "1/0/1"));
        await OlderSave.Insert("Ayu", "7", OlderSave.Envelope("b", "2/0/1"));
        await OlderSave.Insert("Ayu", "-1", OlderSave.Envelope("c", "1/0/1"));
        Assert.Equal("Net_0:second year Paid_0:b", await _saves.RestartAndDescribeSlots());

        await _saves.Save(UserFileType.Local_0, "new");
        Assert.Equal("Local_0:new Net_0:second year Paid_0:b", await _saves.RestartAndDescribeSlots());
        Assert.True(UserFileService.GetFile(UserFileType.Net_0).oldGlobalSerialize.isValid);
    }

    [Theory]
    [InlineData("   ", "EMPTY", "Player", true)]
    [InlineData("null", null, "Player", false)]
    [InlineData("""{"name":"Panen","systemData":null}""", "Panen", "Player", false)]
    public void Old_envelope_with_missing_fields_is_read(string text, string? name, string playerName, bool isEmpty)
    {
        SaveFileRecord record = SaveFileCodec.Read(text);
        Assert.Equal((name, playerName, isEmpty), (record.name, record.playerName, record.isEmpty));
    }
}
