using System.Text.Json.Nodes;

namespace save.tests;

/// <summary>A saved game in the store, as an older version has written it.</summary>
public static class OlderSave
{
    public static Task Insert(string userId, string slot, string envelope) =>
        SaveStoreFixture.InsertDocument(
            "SaveData", new JsonObject { ["userId"] = userId, ["slot"] = slot, ["saveData"] = envelope }.ToJsonString());

    /// <summary>The document of an older version. The date consists of day, month (from 0) and year.</summary>
    public static string Envelope(string note, string date)
    {
        string[] dateParts = date.Split('/');
        string global = $$$"""
            {"lastSave":"4/12/2024 7:30:00 PM","time":{"minutes":30,"hour":7},"date":{"date":{{{dateParts[0]}}},"month":{{{dateParts[1]}}},"year":{{{dateParts[2]}}}},"perpusMember":true,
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
