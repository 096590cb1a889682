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
    private readonly Play _play = new();
    private readonly List<string> _log = [];

    public DeveloperTests() => _play.Stage.Log.Written += line => _log.Add(line.Text);

    public void Dispose() => _play.Dispose();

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
    [InlineData("ADDITEM 9999 1", "", "Tidak ada item dg ID 9999")]
    [InlineData("RELACTOR 99 1", "", "Tidak ada actor dg ID 99")]
    [InlineData("GUIDE 99", "", "Tidak ada tempat dg ID 99")]
    [InlineData("ADDITEM 55", "", "Usage: ADDITEM id count")]
    [InlineData("ADDCOIN banyak", "", "Usage: ADDCOIN amount")]
    [InlineData("TERBANG", "", "There is no TERBANG, only ADDCOIN, ")]
    public void Console_command_changes_only_what_it_names_or_logs_error(string line, string change, string answer = "")
    {
        OpenConsole();
        _play.BeginGame();
        Dictionary<string, int> before = Count();

        _play.Strike(Key.F1).Type(line).Strike(Key.Enter).Wait(seconds: 5);

        Assert.Equal(change,
            string.Join(", ", from now in Count() where now.Value != before[now.Key] select $"{now.Key} +{now.Value - before[now.Key]}"));
        Assert.Contains(_log, said => said.StartsWith(answer));
    }

    [Theory]
    [InlineData("TESTSAVE")]
    [InlineData("TESTINSERTONE")]
    [InlineData("TESTUPDATE")]
    [InlineData("TESTGETSAVE", "no save")]
    [InlineData("TESTFINDONE", "Bu Nina ketawa ")]
    public void Console_commands_test_save_service(string line, string answer = "success")
    {
        OpenConsole();
        _play.BeginGame().Strike(Key.F1).Type(line).Strike(Key.Enter).WaitUntil(() => _log.Exists(said => said.Contains(answer)));
    }

    [Fact]
    public void Console_command_shows_recent_log_lines()
    {
        OpenConsole();
        _play.BeginGame();
        foreach (string line in (string[])["TERBANG", "GUIDE 99", "CONSOLE"])
        {
            _play.Strike(Key.F1).Type(line).Strike(Key.Enter).Wait(seconds: 0.1f);
        }

        string[] lines = ((Label)_play.Stage.Canvases.Find("lines")!).Text.Split('\n');
        Assert.Equal("Tidak ada tempat dg ID 99", lines[0]);
        Assert.StartsWith("There is no TERBANG", lines[1]);
        _play.Tap("close").See<Widget>("phone");
    }

    [Fact]
    public void Console_command_in_main_menu_is_refused()
    {
        OpenConsole();
        _play.See<Widget>("newGame");
        _play.Strike(Key.F1).Type("NEXTDAY").Strike(Key.Enter).Wait(seconds: 2);

        Assert.Contains("Start a game first.", _log);
        Assert.True(_play.Has("newGame"));
    }

    [Theory]
    [InlineData("Warteg", "Warteg")]
    [InlineData("Gang Kenanga", "Area 1")] // the name shown in the game
    public void Quick_start_begins_game_at_given_place_and_hour(string name, string place)
    {
        _play.See<Widget>("newGame");
        _play.Stage.Persistent.Add("Quick start").Add(new QuickStart(name, new Time(18, 0)));
        _play.Arrive(place);

        Assert.Equal(18, Time.Now.hour);
    }

    private static Dictionary<string, int> Count()
    {
        var counts = new Dictionary<string, int> { ["hour"] = Time.Now.hour, ["day"] = Date.Now.date };
        var slots = SystemLocator.InventorySystem.BagSlots.Concat(SystemLocator.InventorySystem.Overflow.Slots);
        IItem[] things = [.. slots.SelectMany(slot => slot.Items)];
        foreach (string thing in (string[])["Apel", "Mangga"]) counts[thing] = things.Count(item => item.Data.name == thing);
        foreach (Currency currency in Enum.GetValues<Currency>()) counts[$"{currency}"] = SystemLocator.EconomySystem.GetCurrency(currency);
        foreach (ActorRelation villager in SystemLocator.RelationSystem.Records.Values) counts[villager.Actor.Name] = villager.Relation;
        foreach (SkillType skill in Enum.GetValues<SkillType>()) counts[$"{skill}"] = SystemLocator.SkillSystem.GetLevel(skill).exp;
        foreach (StatType stat in Enum.GetValues<StatType>()) counts[$"{stat}"] = SystemLocator.StatSystem.GetLevel(stat).exp;
        return counts;
    }

    private void OpenConsole() => _play.Stage.Persistent.Add("Console").Add(new DeveloperConsole(new UITheme(_play.Stage)));
}
