using gameEvent;
using tovarine.util;

namespace userInterface;

/// <summary>
/// Event that asks the player for a name in <see cref="PopUpInputTextField"/>. Unless noClose is set, the player can close it
/// without a name.
/// </summary>
public readonly record struct InputTextRequest(
    string startValue, string info, Action<string>? onResult, Action? onClose, Func<string, bool>? rule, bool noClose = false,
    int maxLength = InputTextRequest.MaxNameLength)
    : IEvent, INonAutoClearEvent
{
    /// <summary>
    /// How many characters the player can type for a name. The sign on the player character's door has room for no more.
    /// </summary>
    public const int MaxNameLength = 12;

    public static void Raise(string startValue, string info, Action<string>? onResult, Action? onClose, Func<string, bool>? rule) =>
        EVENT.Invoke(new InputTextRequest(startValue, info, onResult, onClose, rule));

    /// <summary>
    /// Lets a coroutine wait for the name. If the player closes the pop-up, the wait is cancelled and the name is empty.
    /// </summary>
    public static WaitTask<string> Ask(
        string startValue, string info, Func<string, bool>? rule, bool noClose, int maxLength = MaxNameLength)
    {
        string? typed = null;
        bool isClosed = false;
        EVENT.Invoke(new InputTextRequest(startValue, info, text => typed = text, () => isClosed = true, rule, noClose, maxLength));
        return new WaitTask<string>(() => isClosed || typed is not null, () => typed ?? "", () => isClosed);
    }

    /// <summary>Returns the name, or an empty one if the player has closed the pop-up. Not used by the game.</summary>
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

    /// <summary>
    /// Whether the player character can have this name: 3 to 15 characters, and not only spaces. The text field of the pop-up stops
    /// earlier, at <see cref="MaxNameLength"/>.
    /// </summary>
    public static bool IsValidPlayerName(string text) => text.Length is >= 3 and <= 15 && !string.IsNullOrWhiteSpace(text);
}
