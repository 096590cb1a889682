/*
 * Carries a value or a failure message, so callers test IsFail before they read the value. The
 * static class builds both outcomes, and the conversion to Result drops the value.
 */
using System.Diagnostics.CodeAnalysis;

namespace tovarine.util;

/// <summary>A <see cref="Result"/> that brings a value when it went well.</summary>
public readonly record struct ValueResult<T>
{
    public T? value { get; internal init; }
    public bool success { get; internal init; }
    /// <summary>
    /// In a default result the field is null, which reads as empty text.
    /// </summary>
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
    /// <summary>
    /// T can't be inferred from the message, so callers must name it.
    /// </summary>
    public static ValueResult<T> Fail<T>(string message) => new() { message = message };
}
