/*
 * Checks how GetOldSaves turns the stored SaveData documents of one user into an ordered list of
 * saves. Each test inserts raw documents through WebServices.InsertOne and compares the names,
 * where an unused slot reads "EMPTY".
 */
using tovarine.util;

namespace online.tests;

/// <summary>How <see cref="WebServices.GetOldSaves"/> assigns the saves of an older version to its slots.</summary>
public sealed class OldSavesTests
{
    [Fact]
    public async Task Of_two_saves_in_one_slot_the_later_game_day_is_kept()
    {
        using var fixture = new OnlineFixture();
        // The slot is accepted as text "1" or as number 1. The year outranks the day, so day 2 of
        // year 3 beats day 29 of year 2.
        await Insert(slot: "1", "Panen", day: 2, year: 3);
        await Insert(slot: 1, "Hujan", day: 29, year: 2);
        await Insert(slot: "7", "Pesta", day: 1, year: 1); // all slots above 2 share the last record
        await Insert(slot: "12", "Pantai", day: 1, year: 2);

        Assert.Equal(["EMPTY", "Panen", "EMPTY", "Pantai"], await GetSaveNames());
    }

    [Fact]
    public async Task Saves_with_an_invalid_slot_or_text_are_skipped()
    {
        using var fixture = new OnlineFixture();
        await Insert(slot: "-1", "Sumur", day: 1, year: 9);
        await Insert(slot: "satu", "Sawah", day: 1, year: 9);
        // The slot is valid here, but the JSON text breaks off after its first key.
        await WebServices.InsertOne("User", "SaveData", new { userId = "u1", slot = "0", saveData = "{\"ver\":" });

        Assert.Equal(["EMPTY", "EMPTY", "EMPTY"], await GetSaveNames());
    }

    private static async Task<IEnumerable<string?>> GetSaveNames() =>
        (await WebServices.GetOldSaves("u1")).value!.Select(static save => save.name);

    /// <summary>
    /// The member global is itself JSON inside a JSON string, hence the escaped quotes.
    /// </summary>
    private static Task<RequestResult> Insert(object slot, string name, int day, int year) => WebServices.InsertOne("User", "SaveData", new
    {
        userId = "u1",
        slot,
        saveData =
            $$$"""{"ver":"4.0.0","id":"1","name":"{{{name}}}","global":"{\"date\":{\"date\":{{{day}}},\"month\":0,\"year\":{{{year}}}}}"}""",
    });
}
