using System.Globalization;
using System.Numerics;
using System.Text.Json.Nodes;
using time;

namespace shared;

/// <summary>A saved game in the store, as an older version has written it. The player owns a house.</summary>
public static class OlderSave
{
    // What each of these saves contains, besides its note and day.
    public const string PlayerName = "Ayu", Guid = "e-1", Place = "so_Scene - Cafe";
    public const int HusbandId = 7; // the id of a woman, so loading leaves it out

    public static Time Time { get; } = new(7, 30);
    public static Vector2 Position { get; } = new(3.5f, -2);
    public static DateTime SavedAt { get; } = new(2024, 4, 12, 19, 30, 0);

    public static Task Insert(string userId, string slot, string envelope) =>
        SaveStoreFixture.InsertDocument(
            "SaveData", new JsonObject { ["userId"] = userId, ["slot"] = slot, ["saveData"] = envelope }.ToJsonString());

    /// <summary>The text of a save as older versions wrote it.</summary>
    /// <param name="note">Name of the save, and data of its system Notebook.</param>
    /// <param name="date">Day in the game; by default the first.</param>
    public static string Envelope(string note, Date? date = null)
    {
        Date day = date ?? Date.DayOne;
        string savedAt = SavedAt.ToString("M/d/yyyy h:mm:ss tt", CultureInfo.InvariantCulture);
        string global = $$$"""
            {"lastSave":"{{{savedAt}}}","time":{"minutes":{{{Time.minutes}}},"hour":{{{Time.hour}}}},
            "date":{"date":{{{day.date}}},"month":{{{(int)day.month}}},"year":{{{day.year}}}},"perpusMember":true,
            "playerHouse":"so_Scene - Rumah","lastScene":"{{{Place}}}","facts":"{\"scope\":[]}","haveHouse":true,
            "weddingCutsceneID":0,"husbandId":{{{HusbandId}}},"playerPos":{"x":{{{Position.X}}},"y":{{{Position.Y}}}}}
            """;
        string systems = $$"""[{"systemName":"Notebook","systemData":"{{note}}"},{"systemName":"Bag","systemData":[1]}]""";
        return new JsonObject
        {
            ["ver"] = "4.0.0",
            ["id"] = Guid,
            ["global"] = global,
            ["name"] = note,
            ["playerName"] = PlayerName,
            ["systemData"] = systems,
        }.ToJsonString();
    }
}
