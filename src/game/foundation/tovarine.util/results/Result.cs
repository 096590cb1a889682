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

    /// <summary>Why it failed. Empty when it went well, and in a result that nobody has filled in.</summary>
    public string message { get => field ?? ""; internal init; }

    public bool IsFail => !success;

    public static Result Success() => new() { success = true, message = "" };
    public static Result Fail(string message) => new() { message = message };

    public override string ToString() => $"Is Success : {success}, {message}";
}

/// <summary>A <see cref="Result"/> that brings a value when it went well.</summary>
public readonly record struct ValueResult<T>
{
    public T? value { get; internal init; }
    public bool success { get; internal init; }
    public string message { get => field ?? ""; internal init; }

    [MemberNotNullWhen(false, nameof(value))]
    public bool IsFail => !success;

    public static implicit operator Result(ValueResult<T> result) =>
        new() { success = result.success, message = result.message };

    public override string ToString() => success ? $"Success :{value}" : $"Fail : {message}";
}

public static class ValueResult
{
    public static ValueResult<T> Success<T>(T value) => new() { value = value, success = true, message = "" };
    public static ValueResult<T> Fail<T>(string message) => new() { message = message };
}
