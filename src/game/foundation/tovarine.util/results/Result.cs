namespace tovarine.util;

/// <summary>
/// How something went that may fail for reasons to be expected: no network, a missing file, a closed pop-up.
/// Nothing is thrown then; the caller asks <see cref="IsFail"/> first and shows or logs the message.
/// Beside it stand <see cref="ValueResult{T}"/>, which brings a value, and the two records of web requests, which know their code.
/// </summary>
public readonly record struct Result
{
    public bool success { get; internal init; }

    /// <summary>Why it failed. Empty when it went well, and in a result that nobody has filled in.</summary>
    public string message { get => field ?? ""; internal init; }

    public bool IsFail => !success;

    public static Result Success() => new() { success = true, message = "" };
    public static Result Fail(string message) => new() { message = message };

    public override string ToString() => $"Is Success : {success}, {message}";
}
