using System.Globalization;

namespace rules;

/// <summary>An amount: a fixed number, or a random one between two numbers, both included.</summary>
public readonly record struct MinMaxInt(int minValue, int maxValue)
{
    /// <summary>Returns the amount. A random one is chosen anew at each call.</summary>
    public int Get() => Stage.Current.Random.Range(minValue, maxValue + 1);

    /// <summary>Parses the form used in content: 3, or 2-4.</summary>
    public static MinMaxInt Parse(string text)
    {
        int dash = text.LastIndexOf('-'); // a leading dash is a minus sign
        (string from, string to) = dash > 0 ? (text[..dash], text[(dash + 1)..]) : (text, text);
        return Read(from, out int min) && Read(to, out int max) && min <= max
            ? new MinMaxInt(min, max)
            : throw new FormatException($"\"{text}\" is not an amount like 3 or 2-4");
    }

    public override string ToString() => minValue == maxValue ? $"{minValue}" : $"{minValue} - {maxValue}";

    private static bool Read(string number, out int value) => int.TryParse(number, CultureInfo.InvariantCulture, out value);
}
