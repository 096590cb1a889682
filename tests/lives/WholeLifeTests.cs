namespace lives;

/// <summary>
/// Whole lives, from the first door to a wedding, by what a player can do. Two more are in <c>weddings/</c>, to run beside these.
/// </summary>
public sealed class WholeLifeTests
{
    [Theory]
    [InlineData("Indra")]
    [InlineData("Angga")]
    public void She_pays_the_debt_buys_a_house_and_marries(string man)
    {
        using var life = new Life();
        life.LiveToWeddingWith(man);
    }
}
