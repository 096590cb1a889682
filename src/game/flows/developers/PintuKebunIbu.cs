using System.Collections;
using System.Globalization;
using actor;
using asset;
using core;
using economy;
using environment;
using item;
using online;
using player;
using relation;
using tovarine.util;
using userInterface;

namespace flows;

/// <summary>
/// Commands for developers (cheats). They add coins, items, relation points or skills, or skip time. For example, <c>ADDITEM 55
/// 10</c> adds ten pieces of item 55. The name means the back door of Mother's house.
/// </summary>
public static class PintuKebunIbu
{
    private const int Apple = 55;

    private static readonly Dictionary<string, Command> s_commands = new(StringComparer.OrdinalIgnoreCase)
    {
        ["ADDCOIN"] = new("amount", static given => SystemLocator.EconomySystem.AddCurrency(Currency.Money, given[0])),
        ["ADDKUPON"] = new("amount", static given => SystemLocator.EconomySystem.AddCurrency(Currency.Ticket, given[0])),
        ["ADDITEM"] = new("id count", static given => AddItem(given[0], given[1])),
        ["APELMANIAC"] = new("", static _ => AddItem(Apple, 10)),
        ["RELACTOR"] = new("id points", static given => AddRelation(given[0], given[1])),
        ["ADDINDRA"] = new("points", static given => AddRelation(1, given[0])),
        ["ADDANGGA"] = new("points", static given => AddRelation(2, given[0])),
        ["ADDAZRIL"] = new("points", static given => AddRelation(3, given[0])),
        ["ADDREZA"] = new("points", static given => AddRelation(4, given[0])),
        ["EXPFISH"] = new("amount", static given => SystemLocator.SkillSystem.AddExp(SkillType.Fishing, given[0])),
        ["EXPGARDEN"] = new("amount", static given => SystemLocator.SkillSystem.AddExp(SkillType.Gardening, given[0])),
        ["EXPCOOKING"] = new("amount", static given => SystemLocator.SkillSystem.AddExp(SkillType.Cooking, given[0])),
        ["EXPCRAFTING"] = new("amount", static given => SystemLocator.SkillSystem.AddExp(SkillType.Crafting, given[0])),
        ["EXPBEAUTY"] = new("amount", static given => SystemLocator.StatSystem.AddStat(StatType.Beauty, given[0])),
        ["EXPFIT"] = new("amount", static given => SystemLocator.StatSystem.AddStat(StatType.Fitness, given[0])),
        ["EXPCOM"] = new("amount", static given => SystemLocator.StatSystem.AddStat(StatType.Communication, given[0])),
        ["EXPINT"] = new("amount", static given => SystemLocator.StatSystem.AddStat(StatType.Intelligence, given[0])),
        ["UNLOCK"] = new("id", static given => Unlock(given[0])),
        ["FORCEOWNHOUSE"] = new("", static _ => OwnHouse.MoveIn()),
        ["GUIDE"] = new("place", static given => Guide(given[0])),
        ["NEXTHOUR"] = new("hours", static given => GLOBAL.App.ForwardTime(given[0] * 60, $"Editor Forward {given[0]} hr")),
        ["NEXTDAY"] = new("", static _ => GLOBAL.App.ToNextDay()),
        ["CONSOLE"] = new("", static _ => new OpenPanelInvoker(typeof(ConsolePanel)).Invoke()),
        ["CEKASSET"] = new("", static _ => GameLog.Log($"{SystemLocator.AssetHubSystem.SpriteCache.GetReport()}-----------------")),
        ["TESTSAVE"] = new("", static _ => Say(NetworkTester.TestSave())),
        ["TESTINSERTONE"] = new("", static _ => Say(NetworkTester.TestInsertOne())),
        ["TESTUPDATE"] = new("", static _ => Say(NetworkTester.TestUpdate())),
        ["TESTGETSAVE"] = new("", static _ => Say(NetworkTester.TestGetSave())),
        ["TESTFINDONE"] = new("", static _ => Say(NetworkTester.TestFindOne())),
    };

    /// <summary>Runs a command line. Mistakes in it are written to the log.</summary>
    public static void Run(string line)
    {
        string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length == 0) return;

        string known = string.Join(", ", s_commands.Keys);
        if (!s_commands.TryGetValue(words[0], out Command? command)) GameLog.Log($"There is no {words[0]}, only {known}");
        else if (!SystemLocator.IsReady || GLOBAL.InMainMenu) GameLog.Log("Start a game first.");
        else if (!command.TryRun(words[1..])) GameLog.Log($"Usage: {words[0]} {command.Numbers}");
    }

    private static void AddItem(int id, int count)
    {
        if (ItemDatabase.GetItemData(id) is { } item) SystemLocator.InventorySystem.AddItem(item, ItemQuality.Biasa, count);
        else GameLog.Log($"Tidak ada item dg ID {id}");
    }

    private static void AddRelation(int id, int points)
    {
        if (SystemLocator.ActorSystem.TryGetActor(id, out IActor? villager)) villager.AddRelation(points);
        else GameLog.Log($"Tidak ada actor dg ID {id}");
    }

    private static void Unlock(int id)
    {
        if (SystemLocator.ActorSystem.TryGetActor(id, out IActor? villager)) SystemLocator.ActorSystem.UnlockActor(villager.Data);
        else GameLog.Log($"Tidak ada actor dg ID {id}");
    }

    private static void Guide(int id)
    {
        if (SystemLocator.EnvironmentSystem.AllScenes.FirstOrDefault(place => place.id == id) is { } place)
        {
            DirectionGuidePool.Set(place, releaseOnArrival: true);
        }
        else GameLog.Log($"Tidak ada tempat dg ID {id}");
    }

    private static void Say(Task<string> answer)
    {
        RoutineRunner.Run(SayLater(answer), "Network test");

        static IEnumerator SayLater(WaitTask<string> answer)
        {
            yield return answer;
            GameLog.Log(answer.Result);
        }
    }

    /// <param name="Numbers">Names of the arguments, separated by spaces.</param>
    /// <param name="Do">Called with exactly as many arguments.</param>
    private sealed record Command(string Numbers, Action<int[]> Do)
    {
        /// <summary>Runs the command. False if the arguments don't fit.</summary>
        public bool TryRun(string[] words)
        {
            int[] given = [.. words.Select(ToNumber).OfType<int>()];
            bool fits = given.Length == words.Length && given.Length == Numbers.Split(' ', StringSplitOptions.RemoveEmptyEntries).Length;
            if (fits) Do(given);
            return fits;
        }

        private static int? ToNumber(string word) =>
            int.TryParse(word, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number) ? number : null;
    }
}
