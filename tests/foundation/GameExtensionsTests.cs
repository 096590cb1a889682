using System.Numerics;
using System.Text.Json.Nodes;
using actor;
using item;
using pawn;
using player;
using tovarine.util;

namespace core.tests;

public sealed class GameExtensionsTests
{
    /// <summary>
    /// The thresholds are totals, while the progress shown counts from the start of the level: 59
    /// is 29 past 30, out of the 30 needed to reach 60. At the last threshold there is no next
    /// level, so 60/60 is shown and the total is capped. Negative experience is not raised to zero.
    /// </summary>
    [Theory]
    [InlineData(-10, "level 0/3 | Exp -10/10 | total Exp -10")]
    [InlineData(9, "level 0/3 | Exp 9/10 | total Exp 9")]
    [InlineData(10, "level 1/3 | Exp 0/20 | total Exp 10")]
    [InlineData(59, "level 2/3 | Exp 29/30 | total Exp 59")]
    [InlineData(60, "level 3/3 | Exp 60/60 | total Exp 60")]
    [InlineData(100, "level 3/3 | Exp 60/60 | total Exp 60")]
    public void Level_begins_exactly_at_its_experience_threshold(int total, string progress) =>
        Assert.Equal(progress, LevelProgress.At(total, [10, 30, 60]).ToString());

    /// <summary>
    /// 1536 / 1024 gives 1.5 Kb. Mb is the largest unit, so 3 * 1024 Mb is written with a thousands
    /// separator.
    /// </summary>
    [Theory]
    [InlineData(1536, "1.5 Kb")]
    [InlineData(1024 * 1024, "1.0 Mb")]
    [InlineData(3L * 1024 * 1024 * 1024, "3,072.0 Mb")]
    [InlineData(0, "100.0 Mb")]
    public void Byte_size_is_formatted_in_Kb_or_Mb(long bytes, string size) => Assert.Equal(size, TextFormat.FormatByteSize(bytes));

    [Fact]
    public void A_gain_is_green_and_a_loss_red() => Assert.Equal(
        ["<color=green>+3</color>", "0", "<color=red>-2</color>"],
        [TextFormat.FormatSignedColored(3), TextFormat.FormatSignedColored(0), TextFormat.FormatSignedColored(-2)]);

    [Theory]
    [InlineData(5, FaceDirection.Right)]
    [InlineData(-5, FaceDirection.Left)]
    [InlineData(0, FaceDirection.Left)]    // right above: the direction stays
    public void FaceToward_turns_left_or_right_to_the_target(float x, FaceDirection expected)
    {
        // The position stays at zero, so x is also the horizontal distance to the target. The
        // height of 9 must not influence the result. Starting with Left shows in the last case
        // that the direction is kept.
        var testLocomotion = new TestLocomotion { FaceDirection = FaceDirection.Left };

        testLocomotion.FaceToward(new Vector2(x, 9));

        Assert.Equal(expected, testLocomotion.FaceDirection);
        Assert.Equal(expected, expected.Opposite().Opposite());
    }

    [Fact]
    public void Items_are_the_same_if_kind_and_quality_match()
    {
        IItem apple = new StubItem(1, ItemQuality.Biasa), better = new StubItem(1, ItemQuality.Bagus),
        pear = new StubItem(2, ItemQuality.Biasa);

        Assert.True(IItem.IsSameItem(apple, new StubItem(1, ItemQuality.Biasa)) && IItem.IsSameItem(null, null));
        // Another quality, another kind and a missing item must all differ from the apple, whereas
        // two missing items count as the same.
        Assert.DoesNotContain(true, new[] { better, pear, null }.Select(other => IItem.IsSameItem(apple, other)));
    }

    [Theory]
    [InlineData("""{"version": "1.2.0"}""", "1.2.0")]
    [InlineData("""{"version": null}""", "?")]
    [InlineData("{}", "?")]
    [InlineData("null", "?")]
    public void Missing_Json_value_returns_the_default(string document, string version) =>
        Assert.Equal(version, JsonNode.Parse(document).ValueOrDefault("version", "?"));

    /// <summary>
    /// Id is equal for all stubs and Data is null, so the comparison can rest on neither: it would
    /// find the same items everywhere or fail.
    /// </summary>
    private sealed record StubItem(int DataId, ItemQuality Quality) : IItem
    {
        public int Id => 0;
        public ItemData Data => null!;
        public ItemType ItemType => ItemType.None;
        public int MaxStack => 1;

        /// <summary>
        /// Empty accessors satisfy the interface without storing handlers.
        /// </summary>
        public event Action<IItem>? Released { add { } remove { } }
    }

    /// <summary>
    /// FaceToward is an extension method that works on the interface. Only the properties hold
    /// state; the movement methods do nothing.
    /// </summary>
    private sealed class TestLocomotion : ILocomotion
    {
        public Vector2 Position { get; set; }
        public FaceDirection FaceDirection { get; set; }
        public Vector2 Velocity => Vector2.Zero;
        public bool IsWalkingPath => false;
        public float Speed { get; set; }

        public void Freeze() { }
        public void Unfreeze() { }
        public void Stop() { }
        public void MoveTo(Vector2 target, bool canInterrupted, Action? onReachDestination, Action? onInterrupted) { }
        public void Move(Vector2 direction) { }
    }
}
