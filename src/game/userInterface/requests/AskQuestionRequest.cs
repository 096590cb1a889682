using gameEvent;
using tovarine.util;

namespace userInterface;

/// <summary>
/// Event that asks the player a yes/no question in <see cref="PopUpQuestion"/>. The answer is true for yes; closing the pop-up
/// means no. A question is risky if yes can't be undone.
/// </summary>
public readonly record struct AskQuestionRequest(string question, Action<bool>? answer, bool isRisky = false) : IEvent, INonAutoClearEvent
{
    public static void Raise(string question, Action<bool> answer, bool isRisky = false) =>
        EVENT.Invoke(new AskQuestionRequest(question, answer, isRisky));

    /// <summary>Lets a coroutine wait for the answer.</summary>
    public static WaitTask<bool> Ask(string question, bool isRisky = false) => AskAsync(question, isRisky);

    public static Task<bool> AskAsync(string question, bool isRisky = false)
    {
        var answer = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        Raise(question, answer.SetResult, isRisky);
        return answer.Task;
    }
}
