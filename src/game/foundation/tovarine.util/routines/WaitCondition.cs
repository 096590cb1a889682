namespace tovarine.util;

/// <summary>
/// Lets a routine wait until the condition holds. Then it may ask <see cref="IsYieldBreak"/>, whether to stop instead
/// of going on: a question, for one, can be closed without an answer.
/// </summary>
public class WaitCondition(Func<bool> condition, Func<bool>? breakTest = null) : IWait
{
    public bool IsYieldBreak => breakTest is not null && breakTest();

    public bool KeepWaiting(float frameSeconds) => !condition();

    public static implicit operator WaitCondition(Task task) => new(() => task.IsCompleted);
}
