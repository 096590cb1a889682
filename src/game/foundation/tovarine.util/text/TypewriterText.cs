using System.Collections;
using System.Text.RegularExpressions;

namespace tovarine.util;

/// <summary>
/// Shows a text letter by letter, one text at a time. Tags, written between two # signs, are not shown: the tag handler gets each
/// one when the animation reaches it, for example to change the voice.
/// </summary>
public sealed partial class TypewriterText(float secondsPerCharacter, Action<string>? onTag = null)
{
    /// <summary>A # sign that is shown, since a zero-width space follows it.</summary>
    public const string EscapedHash = "#\u200B";

    private readonly SkippableWait _wait = new(secondsPerCharacter);
    private string _text = "";
    private Action<string>? _onDone;
    private int _run; // number of the current animation, by which an older one notices that it has ended

    public float SecondsPerCharacter { get; set; } = secondsPerCharacter;
    public bool IsTyping { get; private set; }

    /// <summary>
    /// Coroutine that passes the text so far to <paramref name="onOutput"/> after each letter, and the whole text to
    /// <paramref name="onDone"/>.
    /// </summary>
    public IEnumerator Type(string text, Action<string>? onOutput, Action<string>? onDone)
    {
        int run = ++_run;
        _text = text;
        _onDone = onDone;
        IsTyping = true;
        string written = "";
        foreach (Match token in Token.Matches(text))
        {
            if (token.Value[0] == '#' && token.Value != EscapedHash)
            {
                HandleTag(token);
                continue;
            }
            written += token.Value;
            onOutput?.Invoke(written);
            _wait.Reset(SecondsPerCharacter);
            yield return _wait;
            if (run != _run) yield break;
        }
        IsTyping = false;
        onDone?.Invoke(written);
    }

    /// <summary>
    /// Ends the animation at once and returns the whole text. The tag handler gets all tags again, from the first one.
    /// </summary>
    /// <param name="invokeCompletion">Whether to pass the whole text also to the callback for the end of the animation.</param>
    public string Complete(bool invokeCompletion)
    {
        _run++;
        _wait.Skip();
        IsTyping = false;
        string fullText = Token.Replace(_text, HandleTag);
        if (invokeCompletion) _onDone?.Invoke(fullText);
        return fullText;
    }

    // Markup is matched as a whole, so that half a tag is never shown. A single # hides the rest of the text.
    [GeneratedRegex(EscapedHash + "|#([^#]*)#|#.*|</?[a-z][^<>]*>|.", RegexOptions.Singleline)]
    private static partial Regex Token { get; }

    /// <summary>Passes a tag to the tag handler and removes it from the text. Leaves everything else as it is.</summary>
    private string HandleTag(Match token)
    {
        if (!token.Groups[1].Success) return token.Value;
        onTag?.Invoke(token.Groups[1].Value);
        return "";
    }
}
