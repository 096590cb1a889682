using System.Text.Json.Nodes;
using time;

namespace shared;

/// <summary>A saved game in the store, as an older version has written it.</summary>
public static class OlderSave
{
    public static Task Insert(string userId, string slot, string envelope) =>
        SaveStoreFixture.InsertDocument(
            "SaveData", new JsonObject { ["userId"] = userId, ["slot"] = slot, ["saveData"] = envelope }.ToJsonString());

    /// <summary>The text of a save as older versions wrote it.</summary>
    /// <param name="note">Name of the save, and data of its system Notebook.</param>
    /// <param name="date">Day in the game; by default the first.</param>
    public static string Envelope(string note, Date? date = null)
    {
        Date day = date ?? Date.DayOne;
        string global = $$$"""
            {"lastSave":"4/12/2024 7:30:00 PM","time":{"minutes":30,"hour":7},"date":{"date":{{{day.date}}},"month":{{{(int)day.month}}},"year":{{{day.year}}}},"perpusMember":true,
            "playerHouse":"so_Scene - Rumah","lastScene":"so_Scene - Cafe","facts":"{\"scope\":[]}","haveHouse":true,"weddingCutsceneID":0,"husbandId":7,"playerPos":{"x":3.5,"y":-2.0}}
            """;
        string systems = $$"""[{"systemName":"Notebook","systemData":"{{note}}"},{"systemName":"Bag","systemData":[1]}]""";
        return new JsonObject
        {
            ["ver"] = "4.0.0",
            ["id"] = "e-1",
            ["global"] = global,
            ["name"] = note,
            ["playerName"] = "Ayu",
            ["systemData"] = systems,
        }.ToJsonString();
    }
}
