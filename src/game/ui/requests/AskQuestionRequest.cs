using gameEvent;
using tovarine.util;

namespace userInterface;

/// <summary>
/// Asks her a question in <see cref="PopUpQuestion"/>. The answer is true for yes; to close it means no. Where a yes costs her
/// what she cannot get back, the question is risky.
/// </summary>
public readonly record struct AskQuestionRequest(string question, Action<bool>? answer, bool isRisky = false) : IEvent, INonAutoClearEvent
{
    public static void Raise(string question, Action<bool> answer, bool isRisky = false) =>
        EVENT.Invoke(new AskQuestionRequest(question, answer, isRisky));

    /// <summary>Lets a routine wait for the answer.</summary>
    public static WaitTask<bool> Ask(string question, bool isRisky = false) => AskAsync(question, isRisky);

    public static Task<bool> AskAsync(string question, bool isRisky = false)
    {
        var answer = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        Raise(question, answer.SetResult, isRisky);
        return answer.Task;
    }
}
