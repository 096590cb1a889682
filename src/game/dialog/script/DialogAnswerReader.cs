/*
 * Turns a script line into a ChoiceEntry and hands back the nested lines that form the reply. Read
 * strips the prices from the text, leaves the wording to BilingualTextReader, and splits the
 * nested lines into translation, leading conditions and reply. GetTimeLimit tells a timeout line
 * from an answer, which Read itself doesn't do. Check judges the collected answers of one question
 * and reports to the script.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace dialog;

/// <summary>Parses an answer and its price.</summary>
internal static partial class DialogAnswerReader
{
    /// <summary>Returns the answer, and the lines that follow it.</summary>
    public static (ChoiceEntry Answer, ScriptLine[] Reply) Read(ScriptLine line, ContentScript script)
    {
        var price = new ChoicePrice();
        // Drops the leading marker, then cuts out each price while collecting it: "* Buy it [coin
        // 10]" leaves "Buy it" and a coin price of 10. If a kind is repeated, the last one counts.
        // A price of seven digits doesn't match, stays in the text and is reported as an unknown
        // tag.
        string text = Price.Replace(line.Text[1..], match =>
        {
            price = Add(match, price);
            return "";
        });
        ScriptLine? english = line.Lines.Find(BilingualTextReader.IsEnglish);
        var answer = new ChoiceEntry
        {
            Texts = new BilingualTextReader(script).ReadAnswer(line with { Text = text.Trim() }, english),
            Price = price,
        };
        english?.RejectLinesBelow(script);
        ScriptLine[] nestedLines = [.. line.Lines.Where(nested => nested != english)];
        // Conditions must come first, since the first line that isn't one begins the reply. The
        // array makes ReadRules run once per line, although the result is used twice below.
        ScriptLine[] conditions = [.. nestedLines.TakeWhile(nested => DialogPart.ReadRules(nested, answer.Rules, script))];
        foreach (ScriptLine condition in conditions) condition.RejectLinesBelow(script);
        return (answer, nestedLines[conditions.Length..]);
    }

    /// <summary>The time limit, if the line says what follows when it runs out. 0 if the line is an answer.</summary>
    public static float GetTimeLimit(ScriptLine line) =>
        TimeLimit.Match(line.Text) is { Success: true } match
            ? float.Parse(match.Groups["seconds"].Value, CultureInfo.InvariantCulture)
            : 0;

    /// <summary>Reports questions that the player couldn't answer.</summary>
    public static void Check(int question, IReadOnlyList<ChoiceEntry> answers, ContentScript script)
    {
        if (answers.Count == 1)
        {
            script.AddFault(question, "has a single answer, which is given without asking. Write it as a line of Player instead");
        }
        else if (!answers.Any(static answer => answer.Rules.Count == 0 && answer.Price == default))
        {
            // Also reached when there are no answers at all.
            script.AddFault(question, "has no answer that the player can always give. One must have no price and no \"when\"");
        }
        if (answers.Count > Answers.MaxAnswers)
        {
            script.AddFault(question, $"has {answers.Count} answers. There is room for {Answers.MaxAnswers}");
        }
    }

    private static ChoicePrice Add(Match match, ChoicePrice price)
    {
        // [ads] has no count and gets 0. Six digits at most always fit an int.
        int count = match.Groups["count"] is { Success: true, Value: var digits } ? int.Parse(digits, CultureInfo.InvariantCulture) : 0;
        return match.Groups["what"].Value switch
        {
            "coin" => price with { coin = count },
            "kupon" => price with { kupon = count },
            "beauty" => price with { beauty = count },
            "fitness" => price with { fitness = count },
            "communication" => price with { communication = count },
            "intelligence" => price with { intelligence = count },
            _ => price with { ads = true },
        };
    }

    /// <summary>Matches a price, such as [coin 10].</summary>
    [GeneratedRegex(
        @"\[((?<what>coin|kupon|beauty|fitness|communication|intelligence) (?<count>\d{1,6})|ads)\]", RegexOptions.ExplicitCapture)]
    private static partial Regex Price { get; }

    /// <summary>Matches a time limit, such as * after 8 seconds.</summary>
    [GeneratedRegex(@"^\* *after (?<seconds>\d+(\.\d+)?) seconds?$", RegexOptions.ExplicitCapture)]
    private static partial Regex TimeLimit { get; }
}
