using System.Collections;
using System.Text.RegularExpressions;

namespace tovarine.util;

/// <summary>
/// Writes a text letter by letter, one text at a time. What stands between two # is never shown: the tag handler gets
/// it when the writing comes to that place, as the voice that speaks the next words.
/// </summary>
public sealed partial class TypewriterText(float secondsPerCharacter, Action<string>? onTag = null)
{
    /// <summary>A # that is meant as it is: a letter without width follows it.</summary>
    public const string Hash = "#\u200B";

    private readonly SkippableWait _wait = new(secondsPerCharacter);
    private string _text = "";
    private Action<string>? _onDone;
    private int _run;

    public float SecondsPerCharacter { get; set; } = secondsPerCharacter;
    public bool IsTyping { get; private set; }

    /// <summary>A routine that hands out what is written so far after each letter, and all of it at the end.</summary>
    public IEnumerator Type(string text, Action<string>? onOutput, Action<string>? onDone)
    {
        int run = ++_run;
        (_text, _onDone, IsTyping) = (text, onDone, true);
        string written = "";
        foreach (Match sign in Sign.Matches(text))
        {
            if (sign.Value[0] == '#' && sign.Value != Hash)
            {
                HandOut(sign);
                continue;
            }
            written += sign.Value;
            onOutput?.Invoke(written);
            _wait.Reset(SecondsPerCharacter);
            yield return _wait;
            if (run != _run) yield break;
        }
        IsTyping = false;
        onDone?.Invoke(written);
    }

    /// <summary>Ends the writing at once and gives the whole text. Its tags are handed out once more, from the first on.</summary>
    public string Complete(bool invokeCompletion)
    {
        _run++;
        _wait.Skip();
        IsTyping = false;
        string whole = Sign.Replace(_text, HandOut);
        if (invokeCompletion) _onDone?.Invoke(whole);
        return whole;
    }

    // Markup comes whole: half of it would be seen as letters. A # without a second one hides all that follows.
    [GeneratedRegex(Hash + "|#([^#]*)#|#.*|</?[a-z][^<>]*>|.", RegexOptions.Singleline)]
    private static partial Regex Sign { get; }

    /// <summary>Gives the tag handler what is for it. All else stays as it is.</summary>
    private string HandOut(Match sign)
    {
        if (!sign.Groups[1].Success) return sign.Value;
        onTag?.Invoke(sign.Groups[1].Value);
        return "";
    }
}
