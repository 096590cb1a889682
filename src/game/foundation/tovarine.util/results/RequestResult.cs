using System.Diagnostics.CodeAnalysis;

namespace tovarine.util;

/// <summary>A <see cref="Result"/> with a response code, for web requests.</summary>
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

/// <summary>A <see cref="RequestResult"/> with a value if the request has succeeded.</summary>
public readonly record struct ValueRequestResult<T>
{
    public T? value { get; internal init; }
    public bool success { get; internal init; }
    public string message { get => field ?? ""; internal init; }
    public long code { get; internal init; }

    [MemberNotNullWhen(false, nameof(value))]
    public bool IsFail => !success;

    /// <summary>Drops the value, for methods that only return whether a request has succeeded.</summary>
    public static implicit operator RequestResult(ValueRequestResult<T> result) =>
        new() { success = result.success, message = result.message, code = result.code };

    public override string ToString() => $"Is Success : [{code}]{success}, {message} \n\n{value}";
}

/// <summary>Creates each <see cref="ValueRequestResult{T}"/>.</summary>
public static class ValueRequestResult
{
    public static ValueRequestResult<T> Success<T>(T value, long code) =>
        new() { value = value, success = true, message = "", code = code };
    public static ValueRequestResult<T> Fail<T>(string message, long code) => new() { message = message, code = code };
}

/// <summary>
/// Called with the response to a request. If it has failed, there is no value, and the message tells why. Not used by the game.
/// </summary>
public delegate void RequestCallback<in T>(T? value, bool success, string message);
