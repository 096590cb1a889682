/*
 * Pins down the exact strings TextFormat makes from sizes, gains, multipliers, money and long
 * names, by comparing the whole result for each value.
 */
namespace tovarine.util.tests;

public sealed class TextFormatTests
{
    /// <summary>
    /// Mb is the largest unit used here: 3 * 1024 Mb stays 3,072.0 Mb, with a comma between the
    /// thousands.
    /// </summary>
    [Theory]
    [InlineData(1536, "1.5 Kb")]
    [InlineData(1024 * 1024, "1.0 Mb")]
    [InlineData(3L * 1024 * 1024 * 1024, "3,072.0 Mb")]
    [InlineData(0, "100.0 Mb")]
    public void Byte_size_is_formatted_in_Kb_or_Mb(long bytes, string size) => Assert.Equal(size, TextFormat.FormatByteSize(bytes));

    [Theory]
    [InlineData(3, "<color=green>+3</color>")]
    [InlineData(0, "0")]
    [InlineData(-2, "<color=red>-2</color>")]
    public void Gain_is_green_and_loss_is_red(int number, string expected) =>
        Assert.Equal(expected, TextFormat.FormatSignedColored(number));

    [Theory]
    [InlineData(3, "+3")]
    [InlineData(0, "+0")]
    [InlineData(-5, "-5")]
    public void Number_can_have_its_sign(int number, string expected) => Assert.Equal(expected, TextFormat.Signed(number));

    [Theory]
    [InlineData(3, "3x")]
    [InlineData(1, "")]
    public void Multiplier_of_one_is_not_shown(int number, string expected) => Assert.Equal(expected, TextFormat.Multiplier(number));

    /// <summary>
    /// Dots part the thousands, and the minus sign goes before Rp.
    /// </summary>
    [Theory]
    [InlineData(1250000, "Rp1.250.000")]
    [InlineData(-500, "-Rp500")]
    public void Money_is_written_as_in_Indonesia(float amount, string expected) => Assert.Equal(expected, TextFormat.Money(amount));

    /// <summary>
    /// "Toko Lia" has exactly 8 characters and stays whole; the longer name keeps 7 of its
    /// characters and gets four dots.
    /// </summary>
    [Theory]
    [InlineData("Toko Lia", "Toko Lia")]
    [InlineData("Toko Lia Jaya", "Toko Li....")]
    public void Long_text_is_truncated(string text, string expected) => Assert.Equal(expected, TextFormat.Truncate(text, length: 8));
}
