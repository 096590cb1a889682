/*
 * Checks how a price is shared out and how amounts are told currency by currency.
 */
namespace economy.tests;

public sealed class PriceTests
{
    /// <summary>
    /// Halved, 7 coins become 4 and 3 tickets 2, but -5 coins stay -5, undivided.
    /// </summary>
    [Theory]
    [InlineData(7, 0, 4, 0)]
    [InlineData(-5, 3, -5, 2)]
    public void A_shared_price_is_rounded_up(int coins, int tickets, int coinsEach, int ticketsEach) =>
        Assert.Equal(new Price(coinsEach, ticketsEach), Price.Divide(new Price(coins, tickets), 2));

    [Fact]
    public void Each_currency_is_told_also_one_of_which_there_is_nothing()
    {
        List<(Currency, int)> told = [];

        new CurrencyAmounts(Ticket: 3).ForEach((currency, amount) => told.Add((currency, amount)));

        Assert.Equal([(Currency.Money, 0), (Currency.Ticket, 3)], told);
    }
}
