/*
 * Plays whole lives through Life: Begin names the men she is fond of, LiveUntil lets days pass
 * until a condition holds, and HasSeen and DayOf tell which scenes came and when. The conditions
 * read the husband and the wedding from GLOBAL.
 */
using actor;
using core;
using cutscene;
using journeys;
using lives;
using rules;
using time;

namespace hearts;

/// <summary>She is fond of several men, or changes her mind.</summary>
public sealed class HeartsTests : IDisposable
{
    private readonly Life _life = new();

    private static Func<bool> IsMarried { get; } = static () => GLOBAL.Husband is not null;

    public void Dispose() => _life.Dispose();

    [Fact]
    public void Who_is_fond_of_all_four_has_time_for_each_of_them()
    {
        _life.Begin("Azril", "Indra", "Angga", "Reza");
        // No assertion follows, so only LiveUntil can fail this test when a hangout is still
        // missing on day 21.
        _life.LiveUntil(() => _life.Men.All(man => _life.HasSeen($"{man} Hangout1")), lastDay: 21);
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
        // She talks to Indra with these two lines in mind until "Minta Putus" is no longer zero;
        // the list is emptied before she sleeps.
        she.Errands.OnHerMind = ["Kita perlu bicara.", "Soal kita. Aku mau berhenti."];
        while (GLOBAL.AppBlackboard["Minta Putus"]!.IsZero) Assert.True(she.Errands.TalkTo(Play.Villager("Indra")));
        she.Errands.OnHerMind = [];
        she.Errands.Sleep();
        Assert.Null(GLOBAL.Husband);

        _life.LiveUntil(IsMarried, lastDay: 91);
        Assert.True(_life.DayOf("Indra BigRecon") >= _life.DayOf("Indra BigBreak") + 7);
    }
}
