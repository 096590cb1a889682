using playthroughs;

namespace weddings;

/// <summary>The other half of <c>WholeLifeTests</c>, in a project of its own so that both run in parallel.</summary>
public sealed class WeddingTests
{
    [Fact]
    public void Player_who_is_up_from_morning_to_evening_pays_the_debt_and_buys_a_house_and_marries()
    {
        using var life = new Life { Habit = Habit.Usual };
        life.LiveToWeddingWith("Azril", debt: 24..30, house: 45..52, wedding: 70, silence: 4);
    }

    [Fact]
    public void Player_who_is_up_from_noon_to_one_pays_the_debt_and_buys_a_house_and_marries()
    {
        using var life = new Life { Habit = Habit.NoonUntilOne };
        life.LiveToWeddingWith("Reza", debt: 30..38, house: 45..52, wedding: 70, silence: 4);
    }
}
