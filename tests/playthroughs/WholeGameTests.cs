namespace playthroughs;

/// <summary>
/// Whole games, from the start to the wedding, played as a player would. Two more are in <c>weddings/</c>, so that they run in
/// parallel.
/// </summary>
public sealed class WholeGameTests
{
    [Fact]
    public void Player_who_sleeps_when_tired_pays_the_debt_and_buys_a_house_and_marries()
    {
        using var game = new Playthrough { ActiveHours = ActiveHours.UntilTired };
        game.PlayUntilWedding("Indra", debtDays: 24..29, houseDays: 45..52, lastWeddingDay: 70, maxDaysWithoutCutscene: 4);
    }

    /// <summary>
    /// On such short days the player earns less, and up to three weeks pass without a new cutscene. Three weeks take half an hour
    /// at most, because a day of work takes only a minute or two.
    /// </summary>
    [Fact]
    public void Player_with_three_hours_a_day_pays_the_debt_and_buys_a_house_and_marries()
    {
        using var game = new Playthrough { ActiveHours = ActiveHours.ThreeHours };
        game.PlayUntilWedding("Angga", debtDays: 60..75, houseDays: 100..120, lastWeddingDay: 154, maxDaysWithoutCutscene: 21);
    }

    /// <summary>
    /// The load of the computer and the time spent in the main menu must not matter, or failures could not be reproduced.
    /// </summary>
    [Fact]
    public void Same_seed_gives_the_same_game() =>
        Assert.Equal(StateAfterFirstDays(menuSeconds: 0), StateAfterFirstDays(menuSeconds: 1.05f));

    [Fact]
    public void New_game_is_the_same_with_or_without_a_game_before() =>
        Assert.Equal(StateAfterFirstDays(), StateAfterFirstDays(isFirst: false));

    private static string StateAfterFirstDays(float menuSeconds = 0, bool isFirst = true)
    {
        using var game = new Playthrough(menuSeconds: menuSeconds);
        if (!isFirst)
        {
            game.CreatePlayerWhoLikes("Reza", "Azril"); // other men than in the next game
            game.PlayUntil(() => game.HasSeen("Cermin"), lastDay: 20);
            game.StartOver();
        }
        game.CreatePlayerWhoLikes("Indra");
        game.PlayUntil(() => game.HasSeen("Telur Dadar"), lastDay: 9);
        return game.TakeStateSnapshot();
    }
}
