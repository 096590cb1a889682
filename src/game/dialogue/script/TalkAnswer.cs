using System.Globalization;
using System.Text.RegularExpressions;

namespace dialog;

/// <summary>Reads one of the answers that she can give, and what it asks of her.</summary>
internal static partial class TalkAnswer
{
    /// <summary>The answer, and the lines that follow it.</summary>
    public static (ChoiceEntry Answer, TalkLine[] Reply) Read(TalkLine line, ContentScript script)
    {
        var prize = new ChoicePrize();
        string words = Price.Replace(line.Text[1..], price =>
        {
            prize = Add(price, prize);
            return "";
        });
        TalkLine? english = line.Lines.Find(WordingReader.IsEnglish);
        var answer = new ChoiceEntry { Texts = new WordingReader(script).ReadAnswer(line with { Text = words.Trim() }, english), Prize = prize };
        TalkLine[] reply = [.. line.Lines.Where(under => under != english).SkipWhile(under => TalkPart.ReadRules(under, answer.Rules, script))];
        return (answer, reply);
    }

    /// <summary>How long she may think, where the line says what follows her silence; 0 for an answer.</summary>
    public static float SecondsIn(TalkLine line) =>
        Silence.Match(line.Text) is { Success: true } silence ? float.Parse(silence.Groups["seconds"].Value, CultureInfo.InvariantCulture) : 0;

    private static ChoicePrize Add(Match price, ChoicePrize prize)
    {
        int count = price.Groups["count"] is { Success: true, Value: var digits } ? int.Parse(digits, CultureInfo.InvariantCulture) : 0;
        return price.Groups["what"].Value switch
        {
            "coin" => prize with { coin = count },
            "kupon" => prize with { kupon = count },
            "beauty" => prize with { beauty = count },
            "fitness" => prize with { fitness = count },
            "communication" => prize with { communication = count },
            "intelligence" => prize with { intelligence = count },
            _ => prize with { ads = true },
        };
    }

    /// <summary>[coin 10]</summary>
    [GeneratedRegex(@"\[((?<what>coin|kupon|beauty|fitness|communication|intelligence) (?<count>\d{1,6})|ads)\]", RegexOptions.ExplicitCapture)]
    private static partial Regex Price { get; }

    /// <summary>* after 8 seconds</summary>
    [GeneratedRegex(@"^\* *after (?<seconds>\d+(\.\d+)?) seconds?$", RegexOptions.ExplicitCapture)]
    private static partial Regex Silence { get; }
}
