using actor;
using core;

namespace lives;

/// <summary>Whole lives, from the first door to a wedding, by what a player can do.</summary>
public sealed class WholeLifeTests : IDisposable
{
    private readonly Life _life = new();

    private static Func<bool> IsMarried { get; } = static () => GLOBAL.Husband is not null;

    public void Dispose() => _life.Dispose();

    // Days are those of her story: the first Sunday is the seventh.
    [Theory]
    [InlineData("Indra")]
    [InlineData("Angga")]
    [InlineData("Azril")]
    [InlineData("Reza")]
    public void She_pays_the_debt_buys_a_house_and_marries(string man)
    {
        _life.Begin(man);
        _life.LiveUntil(IsMarried, lastDay: 70);

        Assert.Equal(man, GLOBAL.Husband?.name);
        Assert.InRange(_life.DayOf("Lunas"), 22, 33);
        Assert.InRange(_life.DayOf("Kunci Biru"), 38, 52);
    }
}
