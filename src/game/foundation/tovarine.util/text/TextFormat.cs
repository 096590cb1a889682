using System.Globalization;

namespace tovarine.util;

/// <summary>Small pieces of rich text. A text that appears letter by letter is a <see cref="TypewriterText"/>.</summary>
public static class TextFormat
{
    private static readonly NumberFormatInfo Rupiah = new()
    {
        CurrencySymbol = "Rp",
        CurrencyGroupSeparator = ".",
        CurrencyDecimalSeparator = ",",
        CurrencyNegativePattern = 1,
    };

    /// <param name="text">What is written in the colour.</param>
    /// <param name="color">A name, or a code like #F4B440.</param>
    public static string Colorize(string text, string color) => $"<color={color}>{text}</color>";
    public static string Bold(string text) => $"<b>{text}</b>";

    public static string Signed(int number) => number < 0 ? $"{number}" : $"+{number}";
    public static string Multiplier(int number) => number == 1 ? "" : $"{number}x";
    public static string Money(float amount) => amount.ToString("C0", Rupiah);

    /// <summary>Shortens a text of more than <paramref name="length"/> letters.</summary>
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
