using System.Diagnostics.CodeAnalysis;

namespace tovarine.util;

/// <summary>
/// Outcome of an operation that can fail for an expected reason, such as a missing file or a closed pop-up. No exception is
/// thrown then: check <see cref="IsFail"/>, and show or log the message. <see cref="ValueResult{T}"/> adds a value,
/// <see cref="RequestResult"/> a response code.
/// </summary>
public readonly record struct Result
{
    public bool success { get; internal init; }

    /// <summary>Why the operation has failed; empty after a success, and in a default result.</summary>
    public string message { get => field ?? ""; internal init; }

    public bool IsFail => !success;

    public static Result Success() => new() { success = true, message = "" };
    public static Result Fail(string message) => new() { message = message };

    public override string ToString() => $"Is Success : {success}, {message}";
}

/// <summary>A <see cref="Result"/> with a value if the operation has succeeded.</summary>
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

/// <summary>Creates each <see cref="ValueResult{T}"/>.</summary>
public static class ValueResult
{
    public static ValueResult<T> Success<T>(T value) => new() { value = value, success = true, message = "" };
    public static ValueResult<T> Fail<T>(string message) => new() { message = message };
}
