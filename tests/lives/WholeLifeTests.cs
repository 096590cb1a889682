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

    /// <summary>However busy the computer is, and however long she waits before she begins: so a fault can be found again.</summary>
    [Fact]
    public void The_same_chance_makes_the_same_life()
    {
        Assert.Equal(Live(menuSeconds: 0), Live(menuSeconds: 1.05f));

        static (int Fate, int Coins) Live(float menuSeconds)
        {
            using var life = new Life(menuSeconds: menuSeconds);
            life.Begin("Indra");
            life.LiveUntil(() => life.HasSeen("Telur Dadar"), lastDay: 9);
            return (life.Fate, Errands.Coins);
        }
    }
}
