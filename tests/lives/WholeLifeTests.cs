namespace lives;

/// <summary>
/// Whole lives, from the first door to a wedding, by what a player can do. Two more are in <c>weddings/</c>, to run beside these.
/// </summary>
public sealed class WholeLifeTests
{
    [Fact]
    public void Who_goes_to_bed_when_she_is_tired_pays_the_debt_buys_a_house_and_marries()
    {
        using var life = new Life { Habit = Habit.UntilTired };
        life.LiveToWeddingWith("Indra", debt: 24..29, house: 45..52, wedding: 70, silence: 4);
    }

    /// <summary>
    /// She earns less a day, and sees less. But work passes in a moment: such a day takes her a minute or two, and three weeks without
    /// anything new no longer than half an hour.
    /// </summary>
    [Fact]
    public void Who_is_up_for_three_hours_a_day_pays_the_debt_buys_a_house_and_marries()
    {
        using var life = new Life { Habit = Habit.ThreeHours };
        life.LiveToWeddingWith("Angga", debt: 60..75, house: 100..120, wedding: 154, silence: 21);
    }

    /// <summary>However busy the computer is, and however long she waits before she begins: so a fault can be found again.</summary>
    [Fact]
    public void The_same_chance_makes_the_same_life() => Assert.Equal(Live(menuSeconds: 0), Live(menuSeconds: 1.05f));

    [Fact]
    public void Nothing_of_one_life_is_left_in_the_next() => Assert.Equal(Live(), Live(isFirst: false));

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
