namespace tovarine.util.tests;

public sealed class TextFormatTests
{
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

    [Fact]
    public void Numbers_and_names_are_formatted_for_display()
    {
        Assert.Equal(["+3", "+0", "-5"], [TextFormat.Signed(3), TextFormat.Signed(0), TextFormat.Signed(-5)]);
        Assert.Equal(["3x", ""], [TextFormat.Multiplier(3), TextFormat.Multiplier(1)]);
        Assert.Equal(["Rp1.250.000", "-Rp500"], [TextFormat.Money(1250000), TextFormat.Money(-500)]);
        Assert.Equal(["Toko Lia", "Toko Li...."], [TextFormat.Truncate("Toko Lia", 8), TextFormat.Truncate("Toko Lia Jaya", 8)]);
    }
}
