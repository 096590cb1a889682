namespace tovarine.util;

/// <summary>A <see cref="Result"/> with the number that the other side answered.</summary>
public readonly record struct RequestResult
{
    public bool success { get; internal init; }
    public string message { get => field ?? ""; internal init; }
    public long code { get; internal init; }

    public bool IsFail => !success;

    public static RequestResult Success(long code) => new() { success = true, message = "", code = code };
    public static RequestResult Fail(string message) => new() { message = message };

    public override string ToString() => $"Is Success : [{code}]{success}, {message}";
}
