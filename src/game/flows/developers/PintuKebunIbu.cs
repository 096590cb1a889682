/*
 * Runs typed command lines that change the current game or test the network. Run splits a line at
 * spaces, finds the first token in s_commands and hands the rest to Command.TryRun, which turns
 * them into whole numbers and calls the entry's delegate only if they fit its parameter names.
 * Helpers that look up an id log a message when nothing has it. The network tests return tasks,
 * whose text LogResult writes to the log later.
 */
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
    // Ids in the content.
    private const int Apple = 55;
    private const int Indra = 1, Angga = 2, Azril = 3, Reza = 4;

    /// <summary>
    /// Names are found in any case, so "additem 55 10" works too. The first string of an entry is
    /// more than help text: TryRun counts its words to decide how many arguments to accept. "id
    /// count" demands two and "" none, so a delegate may only index as many arguments as its string
    /// has words.
    /// </summary>
    private static readonly Dictionary<string, Command> s_commands = new(StringComparer.OrdinalIgnoreCase)
    {
        ["ADDCOIN"] = new("amount", static args => SystemLocator.EconomySystem.AddCurrency(Currency.Money, args[0])),
        ["ADDKUPON"] = new("amount", static args => SystemLocator.EconomySystem.AddCurrency(Currency.Ticket, args[0])),
        ["ADDITEM"] = new("id count", static args => AddItem(args[0], args[1])),
        ["APELMANIAC"] = new("", static _ => AddItem(Apple, 10)),
        ["RELACTOR"] = new("id points", static args => AddRelation(args[0], args[1])),
        ["ADDINDRA"] = new("points", static args => AddRelation(Indra, args[0])),
        ["ADDANGGA"] = new("points", static args => AddRelation(Angga, args[0])),
        ["ADDAZRIL"] = new("points", static args => AddRelation(Azril, args[0])),
        ["ADDREZA"] = new("points", static args => AddRelation(Reza, args[0])),
        ["EXPFISH"] = new("amount", static args => SystemLocator.SkillSystem.AddExp(SkillType.Fishing, args[0])),
        ["EXPGARDEN"] = new("amount", static args => SystemLocator.SkillSystem.AddExp(SkillType.Gardening, args[0])),
        ["EXPCOOKING"] = new("amount", static args => SystemLocator.SkillSystem.AddExp(SkillType.Cooking, args[0])),
        ["EXPCRAFTING"] = new("amount", static args => SystemLocator.SkillSystem.AddExp(SkillType.Crafting, args[0])),
        ["EXPBEAUTY"] = new("amount", static args => SystemLocator.StatSystem.AddStat(StatType.Beauty, args[0])),
        ["EXPFIT"] = new("amount", static args => SystemLocator.StatSystem.AddStat(StatType.Fitness, args[0])),
        ["EXPCOM"] = new("amount", static args => SystemLocator.StatSystem.AddStat(StatType.Communication, args[0])),
        ["EXPINT"] = new("amount", static args => SystemLocator.StatSystem.AddStat(StatType.Intelligence, args[0])),
        ["UNLOCK"] = new("id", static args => Unlock(args[0])),
        ["FORCEOWNHOUSE"] = new("", static _ => OwnHouse.MoveIn()),
        ["GUIDE"] = new("place", static args => Guide(args[0])),
        ["NEXTHOUR"] = new("hours", static args => GLOBAL.App.ForwardTime(args[0] * 60, $"Editor Forward {args[0]} hr")),
        ["NEXTDAY"] = new("", static _ => GLOBAL.App.ToNextDay()),
        ["CONSOLE"] = new("", static _ => new OpenPanelInvoker(typeof(ConsolePanel)).Invoke()),
        ["CEKASSET"] = new("", static _ => GameLog.Log($"{SystemLocator.AssetHubSystem.SpriteCache.GetReport()}-----------------")),
        ["TESTSAVE"] = new("", static _ => LogResult(NetworkTester.TestSave())),
        ["TESTINSERTONE"] = new("", static _ => LogResult(NetworkTester.TestInsertOne())),
        ["TESTUPDATE"] = new("", static _ => LogResult(NetworkTester.TestUpdate())),
        ["TESTGETSAVE"] = new("", static _ => LogResult(NetworkTester.TestGetSave())),
        ["TESTFINDONE"] = new("", static _ => LogResult(NetworkTester.TestFindOne())),
    };

    /// <summary>Runs a command line. Mistakes in it are written to the log.</summary>
    public static void Run(string line)
    {
        // Repeated spaces leave no empty tokens, so they don't count as arguments. A blank line
        // gives no tokens at all and is ignored without a message.
        string[] tokens = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (tokens.Length == 0) return;

        string commandNames = string.Join(", ", s_commands.Keys);
        // The order matters. An unknown name is reported even before a game has started, the
        // second check keeps commands from reaching into systems that aren't ready, and TryRun
        // comes last because it carries out the command as well as checking its arguments.
        if (!s_commands.TryGetValue(tokens[0], out Command? command)) GameLog.Log($"There is no {tokens[0]}, only {commandNames}");
        else if (!SystemLocator.IsReady || GLOBAL.InMainMenu) GameLog.Log("Start a game first.");
        else if (!command.TryRun(tokens[1..])) GameLog.Log($"Usage: {tokens[0]} {command.ParameterNames}");
    }

    private static void AddItem(int id, int count)
    {
        // The items get the quality Biasa, whichever command asks for them.
        if (ItemDatabase.GetItemData(id) is { } item) SystemLocator.InventorySystem.AddItem(item, ItemQuality.Biasa, count);
        else GameLog.Log($"Tidak ada item dg ID {id}");
    }

    private static void AddRelation(int id, int points)
    {
        // Shared by RELACTOR, which takes the id from the command line, and the four commands with
        // a fixed id. Points may be negative, as ToNumber accepts a sign.
        if (SystemLocator.ActorSystem.TryGetActor(id, out IActor? villager)) villager.AddRelation(points);
        else GameLog.Log($"Tidak ada actor dg ID {id}");
    }

    private static void Unlock(int id)
    {
        // The typed id only serves to find the villager; UnlockActor needs the data behind it.
        if (SystemLocator.ActorSystem.TryGetActor(id, out IActor? villager)) SystemLocator.ActorSystem.UnlockActor(villager.Data);
        else GameLog.Log($"Tidak ada actor dg ID {id}");
    }

    private static void Guide(int id)
    {
        // Takes the first scene with this id, and null leads to the message below.
        if (SystemLocator.EnvironmentSystem.AllScenes.FirstOrDefault(place => place.id == id) is { } place)
        {
            DirectionGuidePool.Set(place, releaseOnArrival: true);
        }
        else GameLog.Log($"Tidak ada tempat dg ID {id}");
    }

    private static void LogResult(Task<string> task)
    {
        // The caller has already started the task. The routine only waits for it, so Run returns
        // at once and the text is logged later.
        RoutineRunner.Run(LogWhenDone(task), "Network test");

        static IEnumerator LogWhenDone(WaitTask<string> task)
        {
            // The result is read only after this yield, when the task has ended.
            yield return task;
            GameLog.Log(task.Result);
        }
    }

    /// <param name="ParameterNames">Names of the arguments, separated by spaces.</param>
    /// <param name="Execute">Called with exactly as many arguments.</param>
    private sealed record Command(string ParameterNames, Action<int[]> Execute)
    {
        /// <summary>Runs the command. False if the arguments don't fit.</summary>
        public bool TryRun(string[] texts)
        {
            // A text that is no whole number becomes null, and OfType drops it, which leaves fewer
            // numbers than texts.
            int[] args = [.. texts.Select(ToNumber).OfType<int>()];
            int parameterCount = ParameterNames.Split(' ', StringSplitOptions.RemoveEmptyEntries).Length;
            // Both comparisons are needed. "ADDCOIN 5 x" leaves one number, as many as ADDCOIN
            // wants, and only the comparison with the two texts rejects it.
            bool fits = args.Length == texts.Length && args.Length == parameterCount;
            if (fits) Execute(args);
            // True means that the arguments fitted, not that the command achieved anything: an
            // unknown id is logged by the helper, and no usage line follows.
            return fits;
        }

        /// <summary>
        /// Accepts digits with an optional sign: "-5" gives -5, but "1.5", "1,000" and 3000000000,
        /// which is too large for an int, give null.
        /// </summary>
        private static int? ToNumber(string text) =>
            int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number) ? number : null;
    }
}
