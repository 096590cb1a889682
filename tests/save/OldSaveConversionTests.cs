/*
 * Covers the way from an old envelope to a UserFile on two levels. Some tests call
 * ConvertOldEnvelope or SaveFileCodec directly and look at single fields. The others insert
 * envelopes with OlderSave.Insert, restart through the fixture and compare the described slots,
 * which also covers slot mapping, conflicts between old saves, and damaged ones. New saves are
 * then written beside the old ones to show that the two kinds live together.
 */
using System.Text.Json;
using time;

namespace save.tests;

/// <summary>
/// Saves of older versions. <see cref="SaveStoreFixture"/> describes the slots: <c>Net_0:a</c> is a save with the note a in the slot
/// Net_0.
/// </summary>
public sealed class OldSaveConversionTests : IDisposable
{
    private readonly SaveStoreFixture _saves = new();

    public void Dispose() => _saves.Dispose();

    [Fact]
    public void Names_and_version_of_an_old_save_are_kept()
    {
        UserFile file = UserFileService.ConvertOldEnvelope(OlderSave.Envelope("Panen", new Date(12, Month.Mei, 2)));

        Assert.Equal(4, file.version);
        Assert.Equal(("Panen", OlderSave.PlayerName, OlderSave.Guid), (file.fileName, file.playerName, file.guid));
        Assert.Equal("", file.timeLastSave); // unknown
        Assert.False(file.isEmpty);
    }

    [Fact]
    public void World_state_of_an_old_save_is_kept()
    {
        UserFile file = UserFileService.ConvertOldEnvelope(OlderSave.Envelope("Panen", new Date(12, Month.Mei, 2)));

        // A save written in the current format stores false here, so this flag tells that the
        // world state came from an old save.
        Assert.True(file.oldGlobalSerialize.isValid);
        GlobalSerialize global = GlobalSerialize.Create(file.oldGlobalSerialize);
        Assert.Equal((OlderSave.Time, new Date(12, Month.Mei, 2)), (global.time, global.date));
        Assert.Equal((OlderSave.Place, OlderSave.Position), (global.lastScene, global.playerPos));
        // The facts stay a JSON text within a string; they are not parsed into objects here.
        Assert.Equal("""{"scope":[]}""", global.facts);
        Assert.True(global.haveHouse);
        Assert.Equal(OlderSave.HusbandId, global.husbandId);
    }

    [Fact]
    public void System_data_of_an_old_save_is_kept()
    {
        UserFile file = UserFileService.ConvertOldEnvelope(OlderSave.Envelope("Panen", new Date(12, Month.Mei, 2)));

        // Entries come out with the keys name and data, and the data keeps its JSON type: a string
        // for Notebook, an array for Bag.
        Assert.Equal("""[{"name":"Notebook","data":"Panen"},{"name":"Bag","data":[1]}]""",
            JsonSerializer.Serialize(file.systemData!.systemData));
    }

    [Theory]
    [InlineData("4.0.0", "12.1", true)] // only the first digit counts
    [InlineData("4.0.0", "v4", false)]
    [InlineData("playerPos", "position", false)]
    [InlineData("systemName", "name", false)]
    [InlineData("husbandId", "wife", true)]
    [InlineData("3.5", "1e999", true)]
    [InlineData("[1]", """{\u0022a\u0022:1,\u0022a\u0022:2}""", false)] // duplicate keys can't be stored
    public async Task Damaged_old_save_does_not_affect_the_others(string original, string replacement, bool isRead)
    {
        await OlderSave.Insert("Ayu", slot: "0", OlderSave.Envelope("a"));
        // Replace returns the text unchanged if it doesn't find the original, so a row must quote
        // the envelope exactly, or it tests an intact save.
        await OlderSave.Insert("Ayu", slot: "1", OlderSave.Envelope("b").Replace(original, replacement));
        await OlderSave.Insert("Ayu", slot: "2", OlderSave.Envelope("c"));

        string expected = isRead ? "Net_0:a Net_1:b Net_2:c" : "Net_0:a Net_2:c";
        Assert.Equal(expected, await _saves.RestartAndDescribeSlots());
        // Writing a new save shows that the damaged neighbour doesn't block saving, and that the
        // readable old saves are still listed afterwards.
        await _saves.Save(UserFileType.Local_0, "new");
        Assert.Equal("Local_0:new " + expected, await _saves.RestartAndDescribeSlots());
    }

    [Fact]
    public async Task Old_saves_keep_their_slots_and_higher_ones_share_the_last()
    {
        await OlderSave.Insert("Ayu", slot: "0", OlderSave.Envelope("a"));
        // Slots 0 to 2 map to Net_0 to Net_2. Slot 7 lies beyond them and lands in Paid_0, while
        // -1 is dropped instead of being moved to slot 0.
        await OlderSave.Insert("Ayu", slot: "7", OlderSave.Envelope("b", new Date(2, Month.Jan, 1)));
        await OlderSave.Insert("Ayu", slot: "-1", OlderSave.Envelope("c")); // invalid

        Assert.Equal("Net_0:a Paid_0:b", await _saves.RestartAndDescribeSlots());
    }

    [Fact]
    public async Task Of_two_old_saves_in_one_slot_the_later_game_day_is_kept()
    {
        // The later game day is inserted first, so a rule by which the last insert wins would
        // fail. Day 1 of year 2 beats day 30 of year 1: the year counts before month and day.
        await OlderSave.Insert("Ayu", slot: "0", OlderSave.Envelope("second year", new Date(1, Month.Jan, 2)));
        await OlderSave.Insert("Ayu", slot: "0", OlderSave.Envelope("first year", new Date(30, Month.Des, 1)));

        Assert.Equal("Net_0:second year", await _saves.RestartAndDescribeSlots());
    }

    [Fact]
    public async Task Old_save_remains_when_a_new_one_is_written()
    {
        await OlderSave.Insert("Ayu", slot: "0", OlderSave.Envelope("old", new Date(1, Month.Jan, 2)));
        await _saves.RestartAndDescribeSlots();

        await _saves.Save(UserFileType.Local_0, "new");

        Assert.Equal("Local_0:new Net_0:old", await _saves.RestartAndDescribeSlots());
        // The text Net_0:old alone would not show whether the world state survived the write; the
        // flag does.
        Assert.True(UserFileService.GetFile(UserFileType.Net_0).oldGlobalSerialize.isValid);
    }

    /// <summary>
    /// Blank text gives an empty record named EMPTY. The JSON text null gives a record too, but one
    /// without a name that doesn't count as empty. The player's name falls back to Player in these
    /// rows.
    /// </summary>
    [Theory]
    [InlineData("   ", "EMPTY", "Player", true)] // an empty slot
    [InlineData("null", null, "Player", false)]
    [InlineData("""{"name":"Panen","systemData":null}""", "Panen", "Player", false)]
    public void Old_envelope_with_missing_fields_is_read(string text, string? name, string playerName, bool isEmpty)
    {
        SaveFileRecord record = SaveFileCodec.Read(text);
        Assert.Equal((name, playerName), (record.name, record.playerName));
        Assert.Equal(isEmpty, record.isEmpty);
    }
}
