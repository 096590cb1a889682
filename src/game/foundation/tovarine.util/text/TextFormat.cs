using System.Globalization;

namespace tovarine.util;

/// <summary>Formats numbers and rich text. For text that appears letter by letter, see <see cref="TypewriterText"/>.</summary>
public static class TextFormat
{
    private const float MegaByte = 1024 * 1024;

    private static readonly NumberFormatInfo Rupiah = new()
    {
        CurrencySymbol = "Rp",
        CurrencyGroupSeparator = ".",
        CurrencyDecimalSeparator = ",",
        CurrencyNegativePattern = 1,
    };

    /// <param name="text">Text to be coloured.</param>
    /// <param name="color">Name of the colour, or a code like #F4B440.</param>
    public static string Colorize(string text, string color) => $"<color={color}>{text}</color>";
    public static string Bold(string text) => $"<b>{text}</b>";

    /// <summary>
    /// Escapes text typed by the player, for use inside other texts. Inserts zero-width spaces, so that it isn't parsed as markup,
    /// as a [tag] or as the name of a voice.
    /// </summary>
    public static string EscapeMarkup(string text) =>
        text.Replace("<", "<\u200B").Replace("[", "[\u200B").Replace("#", TypewriterText.EscapedHash);

    public static string Signed(int number) => number < 0 ? $"{number}" : $"+{number}";
    /// <summary>Not used by the game.</summary>
    public static string FormatSignedColored(int number) => number switch
    {
        > 0 => Colorize(Signed(number), "green"),
        < 0 => Colorize(Signed(number), "red"),
        _ => "0",
    };

    /// <summary>Formats the size of a download. An unknown size counts as 100 Mb.</summary>
    public static string FormatByteSize(long bytes)
    {
        float megaBytes = bytes > 0 ? bytes / MegaByte : 100;
        return megaBytes < 1 ? $"{megaBytes * 1024:N1} Kb" : $"{megaBytes:N1} Mb";
    }

    public static string Multiplier(int number) => number == 1 ? "" : $"{number}x";

    /// <summary>Formats a number of items without a plural. For 1, returns just the name.</summary>
    public static string WithCount(string number, string name) => number == "1" ? name : $"{number}x {name}";

    /// <summary>Not used by the game.</summary>
    public static string Money(float amount) => amount.ToString("C0", Rupiah);

    /// <summary>
    /// Replaces the end of a text that has more than <paramref name="length"/> letters by four dots. One letter less than that remains.
    /// Not used by the game.
    /// </summary>
    public static string Truncate(string text, int length) => length < text.Length ? text[..(length - 1)] + "...." : text;

    public static string Symbol(IntComparison comparison) => comparison switch
    {
        IntComparison.Equal => "=",
        IntComparison.NotEqual => "!=",
        IntComparison.LessThan => "<",
        IntComparison.MoreThan => ">",
        IntComparison.LessOrEqual => "<=",
        IntComparison.MoreOrEqual => ">=",
        _ => "",
    };

    /// <summary>Not used by the game.</summary>
    public static string Symbol(IntOperation operation) => operation switch
    {
        IntOperation.Add => "+",
        IntOperation.Sub => "-",
        IntOperation.Div => "/",
        IntOperation.Mul => "*",
        IntOperation.Set => "set",
        _ => "",
    };
}
