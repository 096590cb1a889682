/*
 * Checks how her stats grow, how levels and energy follow from them, and what a save restores. The
 * constructor begins a new game before each test, so the static systems start afresh. Tests
 * subscribe to events or read the label over her head, collect what they are told in one list, and
 * compare it in order.
 */
using System.Text.Json;
using actor;
using core;
using rules.tests;

namespace player.tests;

/// <summary>A new game has just begun: she is untrained and rested.</summary>
public sealed class StatSystemTests : IClassFixture<Village>
{
    private readonly Village _village;
    private readonly List<string> _told = [];

    public StatSystemTests(Village village)
    {
        _village = village;
        Village.Begin();
    }

    private static StatSystem Stats => SystemLocator.StatSystem;

    /// <summary>
    /// 90 + 10 reaches level 1 at 100. A leap of 700 passes several levels but is told as one, a
    /// loss that drops a level is told only as a loss, and adding 0 is not told.
    /// </summary>
    [Theory]
    [InlineData(90, 10, 1, "Beauty +10, Beauty up")]
    [InlineData(0, 700, 3, "Beauty +700, Beauty up")]
    [InlineData(120, -50, 0, "Beauty -50")]
    [InlineData(2100, 50, 5, "Beauty +50")]
    [InlineData(120, 0, 1, "")]
    public void She_hears_of_each_gain_and_once_of_a_new_level(int before, int amount, int level, string told)
    {
        // Added before the handlers are attached, so that this first gain is not told.
        Stats.AddStat(StatType.Beauty, before);
        Stats.StatAdded += (stat, added) => _told.Add($"{stat} {added:+0;-0}");
        Stats.StatLevelUp += stat => _told.Add($"{stat} up");

        Stats.AddStat(StatType.Beauty, amount);

        Assert.Equal(told, string.Join(", ", _told));
        Assert.Equal(level, GLOBAL.Player.GetStatLevel(StatType.Beauty).level);
    }

    [Fact]
    public void What_she_gains_rises_over_her_head()
    {
        GLOBAL.Player.Spawn();
        FloatingSpawner news = GLOBAL.Player.SceneObject!.Children.Single(child => child.Name == "News").Get<FloatingSpawner>()!;
        var words = (Label)news.Children[0];

        // 100 points cause two messages, and the second replaces the first only after a while.
        Stats.AddStat(StatType.Beauty, 100);
        _told.Add(words.Text);
        _village.Play(seconds: 2);
        _told.Add(words.Text);

        Assert.Equal(["<sprite=0>Kecantikan +100", "<sprite=0>Kecantikan UP!"], _told);
    }

    [Fact]
    public void The_fitter_she_is_the_more_energy_a_night_gives_her()
    {
        Stats.EnergyChanged += energy => _told.Add($"{energy}");
        Assert.Equal(80, GLOBAL.Player.Energy);

        Stats.AddStat(StatType.Fitness, 300);
        GLOBAL.Player.Energy -= 90;
        GLOBAL.Player.Energy += 500;
        GLOBAL.Player.Energy -= 30;
        // 80 - 90 stops at 0, + 500 stops at 100, - 30 leaves 70. The new day fills her up to 100
        // without raising the event.
        GameEvents.RaiseDayStarted();

        Assert.Equal(100, GLOBAL.Player.Energy);
        Assert.Equal(["0", "100", "70"], _told);
    }

    [Theory]
    [InlineData("""{"version":1,"beauty":5,"fitness":700,"communication":0,"intelligence":-3,"stamina":42}""", 42)]
    [InlineData("""{"version":1,"beauty":0,"fitness":0,"communication":0,"intelligence":0,"stamina":150}""", 150)] // until she eats or sleeps
    [InlineData("""{"beauty":5,"fitness":700,"stamina":3}""", 110)] // from before saves knew it
    public void A_save_brings_back_what_she_has_learnt_and_her_energy(string saved, int energy)
    {
        // With a version, stamina is taken as it stands, even 150. Without one, the 3 is ignored
        // and 700 fitness gives 110.
        Stats.Load(saved);

        Assert.Equal(energy, Stats.Energy);
        if (saved.Contains("version")) Assert.Equal(saved, JsonSerializer.Serialize(Stats.Save()));
    }
}
