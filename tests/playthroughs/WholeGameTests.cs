namespace playthroughs;

/// <summary>
/// Whole games, from the start to the wedding, played as a player would. Two more are in <c>weddings/</c>, so that they run in
/// parallel.
/// </summary>
public sealed class WholeLifeTests
{
    [Fact]
    public void Player_who_sleeps_when_tired_pays_the_debt_and_buys_a_house_and_marries()
    {
        using var life = new Life { Habit = Habit.UntilTired };
        life.LiveToWeddingWith("Indra", debt: 24..29, house: 45..52, wedding: 70, silence: 4);
    }

    /// <summary>
    /// On such short days the player earns less, and up to three weeks pass without a new cutscene. They take half an hour at
    /// most, because a day of work takes only a minute or two.
    /// </summary>
    [Fact]
    public void Player_with_three_hours_a_day_pays_the_debt_and_buys_a_house_and_marries()
    {
        using var life = new Life { Habit = Habit.ThreeHours };
        life.LiveToWeddingWith("Angga", debt: 60..75, house: 100..120, wedding: 154, silence: 21);
    }

    /// <summary>The load of the computer and the time spent in the main menu must not matter, so that failures can be reproduced.</summary>
    [Fact]
    public void Same_seed_gives_the_same_game() => Assert.Equal(Live(menuSeconds: 0), Live(menuSeconds: 1.05f));

    [Fact]
    public void New_game_is_the_same_with_or_without_a_game_before() => Assert.Equal(Live(), Live(isFirst: false));

    private static string Live(float menuSeconds = 0, bool isFirst = true)
    {
        using var life = new Life(menuSeconds: menuSeconds);
        if (!isFirst)
        {
            life.Begin("Reza", "Azril");
            life.LiveUntil(() => life.HasSeen("Cermin"), lastDay: 20);
            life.BeginAnew();
        }
        life.Begin("Indra");
        life.LiveUntil(() => life.HasSeen("Telur Dadar"), lastDay: 9);
        return life.Fate;
    }
}
