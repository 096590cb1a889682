using gameEvent;
using tovarine.util;

namespace userInterface;

/// <summary>Event that shows a message in <see cref="PopUpInfo"/>.</summary>
public readonly record struct ShowMessageRequest(string info, Action? onClose) : IEvent, INonAutoClearEvent
{
    public static void Raise(string info, Action? onClose = null) => EVENT.Invoke(new ShowMessageRequest(info, onClose));

    /// <summary>Lets a coroutine wait until the player has closed the message.</summary>
    public static WaitCondition Wait(string info) => ShowAsync(info);

    /// <summary>Returns a task that completes when the player has closed the message.</summary>
    public static Task ShowAsync(string info)
    {
        var closed = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        Raise(info, closed.SetResult);
        return closed.Task;
    }
}
