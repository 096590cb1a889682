/*
 * Checks the stat system: experience and levels of stats, the energy that depends on fitness, the
 * notices above the player character, and saving. The constructor resets the shared systems, so
 * each case begins as a new game. Tests change state through Stats or GLOBAL.Player, which act on
 * the same values, and subscribe to events only after the setup whose reports they don't want to
 * record.
 */
using System.Text.Json;
using actor;
using core;

namespace player.tests;

/// <summary>Stats and energy in a new game: no experience, full energy.</summary>
public sealed class StatSystemTests : IClassFixture<GameFixture>
{
    // The energy of a new game, and how much each level of fitness adds.
    private const int MaxEnergy = 80, EnergyPerLevel = 10;

    private readonly GameFixture _game;
    private readonly List<string> _events = [];

    public StatSystemTests(GameFixture game)
    {
        _game = game;
        GameFixture.ResetSystems();
    }

    private static StatSystem Stats => SystemLocator.StatSystem;

    [Theory]
    [InlineData(90, 10, 1, "Beauty +10, Beauty up")]
    [InlineData(0, 700, 3, "Beauty +700, Beauty up")] // one report for three levels
    [InlineData(120, -50, 0, "Beauty -50")]
    [InlineData(2100, 50, 5, "Beauty +50")] // the highest level
    [InlineData(120, 0, 1, "")]
    public void Change_of_a_stat_and_rise_in_level_are_each_reported_once(int before, int amount, int level, string expected)
    {
        // Added before the handlers are attached, so only the second change is recorded.
        Stats.AddStat(StatType.Beauty, before);
        // The format writes a plus sign before gains and a minus before losses, such as +10 and
        // -50.
        Stats.StatAdded += (stat, added) => _events.Add($"{stat} {added:+0;-0}");
        Stats.StatLevelUp += stat => _events.Add($"{stat} up");

        Stats.AddStat(StatType.Beauty, amount);

        Assert.Equal(expected, string.Join(", ", _events));
        // From 120, a loss of 50 leaves 70, which is below the first threshold of 100: the level
        // falls to 0 without a report of its own.
        Assert.Equal(level, GLOBAL.Player.GetStatLevel(StatType.Beauty).level);
    }

    [Fact]
    public void Stat_gain_and_level_up_are_shown_above_the_player_character()
    {
        const string beauty = "<sprite=0>Kecantikan"; // with its icon
        GLOBAL.Player.Spawn();
        var label = (Label)_game.Stage.Canvases.Find("overHead")!;

        // 100 is just enough for the first level, so one call causes both notices. The gain
        // appears at once, and the level replaces it within two seconds.
        Stats.AddStat(StatType.Beauty, 100);
        _events.Add(label.Text);
        _game.Play(seconds: 2);
        _events.Add(label.Text);

        Assert.Equal([$"{beauty} +100", $"{beauty} UP!"], _events);
    }

    [Fact]
    public void Higher_fitness_raises_the_energy_that_a_night_restores()
    {
        Assert.Equal(MaxEnergy, GLOBAL.Player.Energy);
        // Thresholds are totals counted from zero, so the one at index 1 leads straight to level
        // 2.
        int twoLevels = LevelProgress.LevelThresholds[1];
        Stats.AddStat(StatType.Fitness, twoLevels);
        Assert.Equal(MaxEnergy, GLOBAL.Player.Energy);

        GameEvents.RaiseDayStarted();
        // The higher maximum takes effect with the new day: 80 + 2 * 10 = 100. Until then the
        // energy stays at 80.
        Assert.Equal(MaxEnergy + 2 * EnergyPerLevel, GLOBAL.Player.Energy);
    }

    [Fact]
    public void Energy_stays_between_zero_and_its_maximum()
    {
        Stats.EnergyChanged += energy => _events.Add($"{energy}");
        // 80 - 90 would be -10 and is held at 0; adding 90 then would give 90 and is held at 80.
        // The event carries the limited value.
        GLOBAL.Player.Energy -= MaxEnergy + 10;
        GLOBAL.Player.Energy += MaxEnergy + 10;
        Assert.Equal(["0", $"{MaxEnergy}"], _events);
    }

    [Fact]
    public void Night_restores_the_energy_without_reporting_a_change()
    {
        GLOBAL.Player.Energy -= 30;
        // Attached after the 30 points are spent, so only the night could add a line.
        Stats.EnergyChanged += energy => _events.Add($"{energy}");
        GameEvents.RaiseDayStarted();
        Assert.Equal(MaxEnergy, GLOBAL.Player.Energy);
        Assert.Empty(_events);
    }

    [Theory]
    [InlineData("""{"version":1,"beauty":5,"fitness":700,"communication":0,"intelligence":-3,"stamina":42}""", 42)]
    [InlineData("""{"version":1,"beauty":0,"fitness":0,"communication":0,"intelligence":0,"stamina":150}""", 150)] // above the maximum
    public void Save_restores_stats_and_energy(string saved, int energy)
    {
        // With a version, the stamina is taken as it is, even 150 where the maximum is 80, and a
        // negative stat survives as well.
        Stats.Load(saved);

        Assert.Equal(energy, Stats.Energy);
        Assert.Equal(saved, JsonSerializer.Serialize(Stats.Save()));
    }

    [Fact]
    public void Save_without_a_version_restores_stats_and_refills_the_energy()
    {
        // Without a version, the saved stamina of 3 is ignored and the energy is filled to the
        // maximum for the loaded fitness: 700 gives level 3, hence 80 + 3 * 10 = 110.
        Stats.Load("""{"beauty":5,"fitness":700,"stamina":3}""");

        int fitnessLevel = GLOBAL.Player.GetStatLevel(StatType.Fitness).level;
        Assert.Equal(3, fitnessLevel);
        Assert.Equal(MaxEnergy + fitnessLevel * EnergyPerLevel, Stats.Energy);
    }
}
