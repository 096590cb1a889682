/*
 * Plays whole games with a simulated player and checks the course of love stories by the scenes
 * the player has seen and the days on which they came. PlayUntil plays on until a condition holds,
 * with a last day as its limit.
 */
using actor;
using core;
using cutscene;
using playthroughs;
using rules;
using time;

namespace bachelors;

/// <summary>Whole games in which the player likes several bachelors, or breaks up with one.</summary>
public sealed class BachelorTests : IDisposable
{
    private readonly Playthrough _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Player_who_likes_four_men_has_a_date_with_each_within_three_weeks()
    {
        _game.CreatePlayerWhoLikes("Azril", "Indra", "Angga", "Reza");
        _game.PlayUntil(() => _game.Bachelors.All(bachelor => _game.HasSeen($"{bachelor} Hangout1")), lastDay: 21);
    }

    [Fact]
    public void Another_bachelor_makes_a_last_try_before_the_wedding()
    {
        _game.CreatePlayerWhoLikes("Reza", "Indra");
        _game.PlayUntil(IsMarried, lastDay: 84);

        Assert.Contains(_game.Bachelors, bachelor => _game.HasSeen($"{bachelor} LasTry"));
        Assert.True(_game.HasSeen($"{GLOBAL.Husband!.name} Wedding LasTry"));
    }

    [Fact]
    public void Break_up_before_the_wedding_can_be_reconciled_after_a_week()
    {
        SimulatedPlayer player = _game.CreatePlayerWhoLikes("Indra");
        // Stops on a Saturday on which the wedding is planned but has not taken place.
        _game.PlayUntil(static () => GLOBAL.WeddingCutscene is not null && Date.Now.GetWeekday() == Weekday.Sat, lastDay: 70);
        BreakUp(player.Actions, "Indra");
        player.Actions.Sleep();
        // The night has passed without a wedding.
        Assert.Null(GLOBAL.Husband);

        _game.PlayUntil(IsMarried, lastDay: 91);
        // After a break-up on day 60, for example, day 67 is the earliest for the reconciliation.
        Assert.True(_game.DayOf("Indra BigRecon") >= _game.DayOf("Indra BigBreak") + 7);
    }

    private static bool IsMarried() => GLOBAL.Husband is not null;

    private static void BreakUp(PlayerActions player, string bachelor)
    {
        player.PreferredAnswers = ["Kita perlu bicara.", "Soal kita. Aku mau berhenti."];
        while (StoryFacts.WantsToBreakUp.IsZero) Assert.True(player.TalkTo(GameDriver.Villager(bachelor)));
        // Otherwise later talks would choose the break-up again.
        player.PreferredAnswers = [];
    }
}
