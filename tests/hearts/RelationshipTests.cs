/*
 * Simulates games day by day with Life: a test begins with the bachelors she likes, lives until a
 * condition on the game holds, and then looks up scenes by name, such as "Reza Hangout1".
 */
using actor;
using core;
using cutscene;
using journeys;
using playthroughs;
using rules;
using time;

namespace hearts;

/// <summary>Whole games in which the player likes several bachelors, or breaks up with one.</summary>
public sealed class HeartsTests : IDisposable
{
    private readonly Life _life = new();

    private static Func<bool> IsMarried { get; } = static () => GLOBAL.Husband is not null;

    public void Dispose() => _life.Dispose();

    [Fact]
    public void Player_who_likes_four_men_has_a_date_with_each_within_three_weeks()
    {
        _life.Begin("Azril", "Indra", "Angga", "Reza");
        _life.LiveUntil(() => _life.Men.All(man => _life.HasSeen($"{man} Hangout1")), lastDay: 21);
    }

    [Fact]
    public void Another_bachelor_makes_a_last_try_before_the_wedding()
    {
        _life.Begin("Reza", "Indra");
        _life.LiveUntil(IsMarried, lastDay: 84);

        Assert.Contains(_life.Men, man => _life.HasSeen($"{man} LasTry"));
        // The husband can be either man, so the name of the wedding scene is built from whoever it
        // turned out to be.
        Assert.True(_life.HasSeen($"{GLOBAL.Husband!.name} Wedding LasTry"));
    }

    [Fact]
    public void Break_up_before_the_wedding_can_be_reconciled_after_a_week()
    {
        Newcomer she = _life.Begin("Indra");
        // Stops on a Saturday with the wedding already set, so that the break-up comes before the
        // marriage.
        _life.LiveUntil(static () => GLOBAL.WeddingCutscene is not null && Date.Now.GetWeekday() == Weekday.Sat, lastDay: 70);
        she.Errands.OnHerMind = ["Kita perlu bicara.", "Soal kita. Aku mau berhenti."];
        while (GLOBAL.AppBlackboard["Minta Putus"]!.IsZero) Assert.True(she.Errands.TalkTo(Play.Villager("Indra")));
        she.Errands.OnHerMind = [];
        she.Errands.Sleep();
        // If she were married here, the condition of the next LiveUntil would hold at once and
        // prove nothing.
        Assert.Null(GLOBAL.Husband);

        _life.LiveUntil(IsMarried, lastDay: 91);
        Assert.True(_life.DayOf("Indra BigRecon") >= _life.DayOf("Indra BigBreak") + 7);
    }
}
