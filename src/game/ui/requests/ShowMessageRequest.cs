using gameEvent;
using tovarine.util;

namespace userInterface;

/// <summary>Shows a message in <see cref="PopUpInfo"/>.</summary>
public readonly record struct ShowMessageRequest(string info, Action? onClose) : IEvent, INonAutoClearEvent
{
    public static void Raise(string info, Action? onClose = null) => EVENT.Invoke(new ShowMessageRequest(info, onClose));

    /// <summary>Lets a routine wait until she has closed the message.</summary>
    public static WaitCondition Wait(string info) => ShowAsync(info);

    /// <summary>The task ends when she has closed the message.</summary>
    public static Task ShowAsync(string info)
    {
        var closed = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        Raise(info, closed.SetResult);
        return closed.Task;
    }
}
