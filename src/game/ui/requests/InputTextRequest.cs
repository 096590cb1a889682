using gameEvent;
using tovarine.util;

namespace userInterface;

/// <summary>
/// Lets her type a name in <see cref="PopUpInputTextField"/>. She can confirm what the rule allows, or close it without
/// a name, unless noClose is set. There is room for so many letters.
/// </summary>
public readonly record struct InputTextRequest(
    string startValue, string info, Action<string>? onResult, Action? onClose, Func<string, bool>? rule, bool noClose = false,
    int mostLetters = InputTextRequest.LettersOfName)
    : IEvent, INonAutoClearEvent
{
    /// <summary>As many as the sign on her door fits.</summary>
    public const int LettersOfName = 12;

    public static void Raise(string startValue, string info, Action<string>? onResult, Action? onClose, Func<string, bool>? rule) =>
        EVENT.Invoke(new InputTextRequest(startValue, info, onResult, onClose, rule));

    /// <summary>
    /// Lets a routine wait for the name. When she has closed the prompt, the wait says to break off, and the name is empty.
    /// </summary>
    public static WaitTask<string> Ask(
        string startValue, string info, Func<string, bool>? rule, bool noClose, int mostLetters = LettersOfName)
    {
        string? typed = null;
        bool isClosed = false;
        EVENT.Invoke(new InputTextRequest(startValue, info, text => typed = text, () => isClosed = true, rule, noClose, mostLetters));
        return new WaitTask<string>(() => isClosed || typed is not null, () => typed ?? "", () => isClosed);
    }

    /// <summary>The name, or an empty one when she has closed the prompt.</summary>
    public static async Task<ValueResult<string>> AskAsync(string startValue, string info, Action? onClose, Func<string, bool>? rule)
    {
        var typed = new TaskCompletionSource<string>(TaskCreationOptions.RunContinuationsAsynchronously);
        Raise(startValue, info, typed.SetResult, () =>
        {
            typed.SetResult("");
            onClose?.Invoke();
        }, rule);
        return ValueResult.Success(await typed.Task);
    }

    /// <summary>The rule for the name of the heroine: 3 to 15 letters, and not just blanks.</summary>
    public static bool IsValidPlayerName(string text) => text.Length is >= 3 and <= 15 && !string.IsNullOrWhiteSpace(text);
}
