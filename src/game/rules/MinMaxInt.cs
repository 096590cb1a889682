using System.Globalization;

namespace rules;

/// <summary>How much of something there is: always the same, or by chance between two numbers, both included.</summary>
public readonly record struct MinMaxInt(int minValue, int maxValue)
{
    /// <summary>Draws it, anew each time.</summary>
    public int Get() => Stage.Current.Chance.Range(minValue, maxValue + 1);

    /// <summary>Reads it as authors write it: 3, or 2-4.</summary>
    public static MinMaxInt Parse(string text)
    {
        int dash = text.LastIndexOf('-'); // one at the beginning is a minus
        (string from, string to) = dash > 0 ? (text[..dash], text[(dash + 1)..]) : (text, text);
        bool isAmount = Read(from, out int least) & Read(to, out int most) && least <= most;
        return isAmount ? new MinMaxInt(least, most) : throw new FormatException($"\"{text}\" is not an amount like 3 or 2-4");
    }

    public override string ToString() => minValue == maxValue ? $"{minValue}" : $"{minValue} - {maxValue}";

    private static bool Read(string number, out int value) => int.TryParse(number, CultureInfo.InvariantCulture, out value);
}
