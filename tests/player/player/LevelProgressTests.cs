/*
 * Checks how a total of experience is turned into a level and the progress within it, using the
 * text form of the result.
 */
namespace player.tests;

public sealed class LevelProgressTests
{
    /// <summary>
    /// The level is the number of thresholds reached. A total of 59 passes 10 and 30, so it is
    /// level 2 with 59 - 30 = 29 of 60 - 30 = 30.
    /// </summary>
    [Theory]
    [InlineData(-10, "level 0/3 | Exp -10/10 | total Exp -10")]
    [InlineData(9, "level 0/3 | Exp 9/10 | total Exp 9")]
    [InlineData(10, "level 1/3 | Exp 0/20 | total Exp 10")]
    [InlineData(59, "level 2/3 | Exp 29/30 | total Exp 59")]
    [InlineData(60, "level 3/3 | Exp 60/60 | total Exp 60")] // the highest level shows the total
    [InlineData(100, "level 3/3 | Exp 60/60 | total Exp 60")]
    public void Level_begins_exactly_at_its_experience_threshold(int total, string progress) =>
        Assert.Equal(progress, LevelProgress.At(total, [10, 30, 60]).ToString());
}
