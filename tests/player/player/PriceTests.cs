/*
 * Checks the arithmetic of prices and the walk over currency amounts.
 */
namespace economy.tests;

public sealed class PriceTests
{
    /// <summary>
    /// Halving 7 coins gives 4 and 3 tickets give 2, but a negative amount is kept whole: -5 stays
    /// -5.
    /// </summary>
    [Theory]
    [InlineData(7, 0, 4, 0)]
    [InlineData(-5, 3, -5, 2)]
    public void Divided_price_is_rounded_up(int coins, int tickets, int coinsEach, int ticketsEach) =>
        Assert.Equal(new Price(coinsEach, ticketsEach), Price.Divide(new Price(coins, tickets), 2));

    [Fact]
    public void ForEach_visits_every_currency_even_if_its_amount_is_zero()
    {
        List<(Currency, int)> visited = [];

        new CurrencyAmounts(Ticket: 3).ForEach((currency, amount) => visited.Add((currency, amount)));

        Assert.Equal([(Currency.Money, 0), (Currency.Ticket, 3)], visited);
    }
}
