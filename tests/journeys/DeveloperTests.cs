/*
 * Types commands into the developer console as a player would, and judges them by the game values
 * they change and the lines they log. Most tests add the console to the persistent objects first
 * and then begin a game; one stays in the main menu to see the command refused. To find side
 * effects, a snapshot of many values is taken before and after a command and only the differences
 * are compared. Quick start is tested without the console, by adding its component while the main
 * menu is shown.
 */
using core;
using economy;
using flows;
using item;
using player;
using relation;
using time;
using userInterface;

namespace journeys;

/// <summary>Developer tools: console commands and quick start.</summary>
public sealed class DeveloperTests : IDisposable
{
    /// <summary>
    /// No game is begun here, unlike a driver followed by BeginGame, because some tests need the
    /// main menu and others add the console first.
    /// </summary>
    private readonly GameDriver _driver = new();
    private readonly List<string> _log = [];

    /// <summary>
    /// Subscribed before any test body runs, so that lines logged from then on are kept for the
    /// assertions.
    /// </summary>
    public DeveloperTests() => _driver.Stage.Log.Written += line => _log.Add(line.Text);

    public void Dispose() => _driver.Dispose();

    /// <summary>
    /// Each row allows exactly one difference. "NEXTHOUR 3" has to give "hour +3" alone; if the day
    /// changed too, a second entry would make the test fail.
    /// </summary>
    [Theory]
    [InlineData("ADDCOIN 250", "Money +250")]
    [InlineData("addkupon 3", "Ticket +3")]
    [InlineData("ADDITEM 51 2", "Mangga +2")]
    [InlineData("APELMANIAC", "Apel +10")]
    [InlineData("RELACTOR 9 20", "Bu Nina +20")]
    [InlineData("ADDREZA 5", "Reza +5")]
    [InlineData("EXPFISH 7", "Fishing +7")]
    [InlineData("EXPGARDEN 7", "Gardening +7")]
    [InlineData("EXPCOOKING 7", "Cooking +7")]
    [InlineData("EXPCRAFTING 7", "Crafting +7")]
    [InlineData("EXPBEAUTY 7", "Beauty +7")]
    [InlineData("EXPFIT 7", "Fitness +7")]
    [InlineData("EXPCOM 7", "Communication +7")]
    [InlineData("EXPINT 7", "Intelligence +7")]
    [InlineData("NEXTHOUR 3", "hour +3")]
    [InlineData("NEXTDAY", "day +1")]
    public void Console_command_changes_only_what_it_names(string line, string change) => Assert.Equal([change], RunAndGetChanges(line));

    [Theory]
    [InlineData("ADDITEM 9999 1", "Tidak ada item dg ID 9999")]
    [InlineData("RELACTOR 99 1", "Tidak ada actor dg ID 99")]
    [InlineData("GUIDE 99", "Tidak ada tempat dg ID 99")]
    [InlineData("ADDITEM 55", "Usage: ADDITEM id count")]
    [InlineData("ADDCOIN banyak", "Usage: ADDCOIN amount")]
    [InlineData("TERBANG", "There is no TERBANG, only ADDCOIN, ")]
    public void Invalid_console_command_logs_error_and_changes_nothing(string line, string error)
    {
        Assert.Empty(RunAndGetChanges(line));
        // Only the start is compared, as a message may go on: the one for TERBANG continues with
        // further command names.
        Assert.Contains(_log, logLine => logLine.StartsWith(error));
    }

    [Theory]
    [InlineData("TESTSAVE")]
    [InlineData("TESTINSERTONE")]
    [InlineData("TESTUPDATE")]
    [InlineData("TESTGETSAVE", "no save")]
    [InlineData("TESTFINDONE", "Bu Nina ketawa ")]
    public void Console_commands_test_save_service(string line, string expectedLog = "success")
    {
        AddConsole();
        // The result is awaited in the log instead of being read at once, and "success" is
        // expected unless the row names another text.
        _driver.BeginGame().PressKeys(Key.F1).Type(line).PressKeys(Key.Enter)
            .WaitUntil(() => _log.Exists(logLine => logLine.Contains(expectedLog)));
    }

    [Fact]
    public void Console_command_shows_recent_log_lines()
    {
        AddConsole();
        _driver.BeginGame();
        // The first two commands fail and leave an error each; the third opens the list. The
        // newest line comes first, so "GUIDE 99" is found at index 0 and TERBANG at index 1.
        foreach (string line in (string[])["TERBANG", "GUIDE 99", "CONSOLE"])
        {
            _driver.PressKeys(Key.F1).Type(line).PressKeys(Key.Enter).Wait(seconds: 0.1f);
        }

        string[] lines = ((Label)_driver.Stage.Canvases.Find("lines")!).Text.Split('\n');
        Assert.Equal("Tidak ada tempat dg ID 99", lines[0]);
        Assert.StartsWith("There is no TERBANG", lines[1]);
        _driver.Tap("close").WaitForVillage();
    }

    [Fact]
    public void Console_command_in_main_menu_is_refused()
    {
        AddConsole();
        _driver.WaitFor<Widget>("newGame");
        _driver.PressKeys(Key.F1).Type("NEXTDAY").PressKeys(Key.Enter).Wait(seconds: 2);

        Assert.Contains("Start a game first.", _log);
        // The button still being usable shows that the refused command did not leave the menu.
        Assert.True(_driver.CanUse("newGame"));
    }

    [Theory]
    [InlineData("Warteg", "Warteg")]
    [InlineData("Gang Kenanga", "Area 1")] // the name shown in the game
    public void Quick_start_begins_game_at_given_place_and_hour(string name, string place)
    {
        _driver.WaitFor<Widget>("newGame");
        // A place can be given by its content name or by the name shown to players: "Gang Kenanga"
        // has to lead to "Area 1".
        _driver.Stage.Persistent.Add("Quick start").Add(new QuickStart(name, new Time(18, 0)));
        _driver.WaitForArrival(place);

        Assert.Equal(18, Time.Now.hour);
    }

    /// <summary>Runs a command in a new game. Returns the values that it has changed, such as "Apel +10".</summary>
    private IEnumerable<string> RunAndGetChanges(string line)
    {
        AddConsole();
        _driver.BeginGame();
        Dictionary<string, int> before = ReadValues();
        _driver.PressKeys(Key.F1).Type(line).PressKeys(Key.Enter).Wait(seconds: 5);
        // Both snapshots need the same keys, or the lookup in the first one throws. The plus sign
        // is fixed text, so a loss of 5 would read "+-5" and match no row.
        return
            from entry in ReadValues()
            where entry.Value != before[entry.Key]
            select $"{entry.Key} +{entry.Value - before[entry.Key]}";
    }

    /// <summary>All values that a command may change, by their names.</summary>
    private static Dictionary<string, int> ReadValues()
    {
        var values = new Dictionary<string, int> { ["hour"] = Time.Now.hour, ["day"] = Date.Now.date };
        // Overflow is included, so added items count even where they did not go into the bag.
        var slots = SystemLocator.InventorySystem.BagSlots.Concat(SystemLocator.InventorySystem.Overflow.Slots);
        IItem[] items = [.. slots.SelectMany(slot => slot.Items)];
        // Only these two items are counted. A row that adds another item needs its name here, or
        // the change goes unseen.
        foreach (string itemName in (string[])["Apel", "Mangga"]) values[itemName] = items.Count(item => item.Data.name == itemName);
        foreach (Currency currency in Enum.GetValues<Currency>()) values[$"{currency}"] = SystemLocator.EconomySystem.GetCurrency(currency);
        foreach (ActorRelation villager in SystemLocator.RelationSystem.Records.Values) values[villager.Actor.Name] = villager.Relation;
        foreach (SkillType skill in Enum.GetValues<SkillType>()) values[$"{skill}"] = SystemLocator.SkillSystem.GetLevel(skill).exp;
        foreach (StatType stat in Enum.GetValues<StatType>()) values[$"{stat}"] = SystemLocator.StatSystem.GetLevel(stat).exp;
        return values;
    }

    private void AddConsole() => _driver.Stage.Persistent.Add("Console").Add(new DeveloperConsole(new UITheme(_driver.Stage)));
}
