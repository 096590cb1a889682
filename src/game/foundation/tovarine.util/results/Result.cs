using System.Diagnostics.CodeAnalysis;

namespace tovarine.util;

/// <summary>
/// How something went that may fail for reasons to be expected: no network, a missing file, a closed pop-up.
/// Nothing is thrown then; the caller asks <see cref="IsFail"/> first and shows or logs the message.
/// Beside it stand <see cref="ValueResult{T}"/>, which brings a value, and the two records of web requests, which know their code.
/// </summary>
public readonly record struct Result
{
    public bool success { get; internal init; }
    public string? message { get; internal init; }

    [MemberNotNullWhen(true, nameof(message))]
    public bool IsFail => !success;

    public static Result Success() => new() { success = true };
    public static Result Fail(string message) => new() { message = message };

    public override string ToString() => $"Is Success : {success}, {message}";
}
