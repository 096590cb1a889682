using playthroughs;

namespace weddings;

/// <summary>The other half of <c>WholeGameTests</c>, in a project of its own so that both run in parallel.</summary>
public sealed class WeddingTests
{
    [Fact]
    public void Player_who_is_up_from_morning_to_evening_pays_the_debt_and_buys_a_house_and_marries()
    {
        using var game = new Playthrough { ActiveHours = ActiveHours.Default };
        game.PlayUntilWedding("Azril", debtDays: 24..30, houseDays: 45..52, lastWeddingDay: 70, maxDaysWithoutCutscene: 4);
    }

    [Fact]
    public void Player_who_is_up_from_noon_to_one_pays_the_debt_and_buys_a_house_and_marries()
    {
        using var game = new Playthrough { ActiveHours = ActiveHours.NoonUntilOne };
        game.PlayUntilWedding("Reza", debtDays: 30..38, houseDays: 45..52, lastWeddingDay: 70, maxDaysWithoutCutscene: 4);
    }
}
