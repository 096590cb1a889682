using actor;
using core;
using cutscene;
using journeys;
using rules;
using time;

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

    [Fact]
    public void When_somebody_else_is_fond_of_her_he_asks_once_more_before_she_marries()
    {
        _life.Begin("Reza", "Indra");
        _life.LiveUntil(IsMarried, lastDay: 84);

        Assert.Contains(_life.Men, man => _life.HasSeen($"{man} LasTry"));
        Assert.True(_life.HasSeen($"{GLOBAL.Husband!.name} Wedding LasTry"));
    }

    [Fact]
    public void On_the_eve_of_her_wedding_she_breaks_up_and_a_week_later_she_is_sorry()
    {
        Newcomer she = _life.Begin("Indra");
        _life.LiveUntil(static () => GLOBAL.WeddingCutscene is not null && Date.Now.GetWeekday() == Weekday.Sat, lastDay: 70);
        she.Errands.OnHerMind = ["Kita perlu bicara.", "Soal kita. Aku mau berhenti."];
        while (GLOBAL.AppBlackboard["Minta Putus"]!.IsZero) Assert.True(she.Errands.TalkTo(Play.Villager("Indra")));
        she.Errands.OnHerMind = [];
        she.Errands.Sleep();
        Assert.Null(GLOBAL.Husband);

        _life.LiveUntil(IsMarried, lastDay: 91);
        Assert.True(_life.DayOf("Indra BigRecon") >= _life.DayOf("Indra BigBreak") + 7);
    }
}
