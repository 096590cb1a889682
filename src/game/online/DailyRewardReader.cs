using System.Globalization;
using System.Text.Json.Nodes;
using item;

namespace online;

/// <summary>Reads the daily rewards from the server's documents.</summary>
internal static class DailyRewardReader
{
    /// <summary>All rewards in the order of their days, or null if one of them is invalid.</summary>
    public static RewardSpec[]? ReadAll(IEnumerable<JsonNode?> documents)
    {
        try
        {
            return [.. documents.Select(Read).OrderBy(static reward => reward.dayIndex)];
        }
        catch (Exception error) when (error is InvalidOperationException or FormatException or OverflowException)
        {
            return null;
        }
    }

    private static RewardSpec Read(JsonNode? document)
    {
        var kind = (RewardKind)(ReadNumber("rewardType") + 1); // the server begins with 0 for an item
        int amount = kind switch
        {
            RewardKind.Item => ReadNumber("amount"),
            RewardKind.Money => ReadNumber("moneyAmount"),
            RewardKind.Ticket => ReadNumber("ticketAmount"),
            _ => 1, // a kind that this version doesn't know
        };
        // Some servers send the day as a string.
        bool hasDay = int.TryParse($"{document!["dayIndex"]}", NumberStyles.Integer, CultureInfo.InvariantCulture, out int day);
        return new RewardSpec(kind, ItemDatabase.GetItemData(ReadNumber("rewardItemId")), amount, hasDay ? day : 0);

        int ReadNumber(string member) =>
            (document as JsonObject)?[member]?.GetValue<int>() ?? throw new FormatException($"{member} is missing.");
    }
}
