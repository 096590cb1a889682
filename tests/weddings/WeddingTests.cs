using lives;

namespace weddings;

/// <summary>The other half of <c>WholeLifeTests</c>, which runs beside it: a life takes its time.</summary>
public sealed class WeddingTests
{
    [Theory]
    [InlineData("Azril")]
    [InlineData("Reza")]
    public void She_pays_the_debt_buys_a_house_and_marries(string man)
    {
        using var life = new Life();
        life.LiveToWeddingWith(man);
    }
}
