/*
 * Plays two turns of the crafting game, repeating the shown order of tools, to check that the time
 * of the answer doesn't matter.
 */
namespace minigame.tests;

public sealed class CraftingTests
{
    [Theory]
    [InlineData(0.5f)]
    [InlineData(9.5f)] // just before the order disappears
    [InlineData(20)] // the order has disappeared by itself
    public void Right_tools_in_the_right_order_succeed_at_any_time(float secondsBeforeAnswer)
    {
        var game = new CraftingGameplay(new CraftingData.Setting { totalPlay = 2, time = 10, countMain = 3 }, new RandomSource(seed: 1));
        for (int turn = 1; turn <= 2; turn++)
        {
            game.StartTurn();
            Wait(secondsBeforeAnswer);
            // After 20 s the order, shown for 10 s, has run out and Wait has already begun the
            // answer, so it must not be begun again.
            if (!game.IsAnswering) game.PlayGame();
            foreach (int tool in game.Sequence.ToArray()) game.Input(tool);
            Wait(seconds: 2); // while the result is shown

            Assert.True(game.IsCorrect);
            Assert.Equal(turn, game.CurrentPlay);
            Assert.Equal(turn == 2, game.IsLastTurn);
        }

        void Wait(float seconds)
        {
            for (; seconds > 0; seconds -= Stage.FixedSeconds)
            {
                // Advance returns true when the order has run out, and the caller then has to
                // begin the answer.
                if (game.Advance(Stage.FixedSeconds)) game.PlayGame();
            }
        }
    }
}
