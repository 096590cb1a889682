using gameEvent;
using tovarine.util;

namespace userInterface;

/// <summary>Asks her a question in <see cref="PopUpQuestion"/>. The answer is true for yes; to close it means no.</summary>
public readonly record struct AskQuestionRequest(string question, Action<bool>? answer) : IEvent, INonAutoClearEvent
{
    public static void Raise(string question, Action<bool> answer) => EVENT.Invoke(new AskQuestionRequest(question, answer));

    /// <summary>Lets a routine wait for the answer.</summary>
    public static WaitTask<bool> Ask(string question) => AskAsync(question);

    public static Task<bool> AskAsync(string question)
    {
        var answer = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        Raise(question, answer.SetResult);
        return answer.Task;
    }
}
