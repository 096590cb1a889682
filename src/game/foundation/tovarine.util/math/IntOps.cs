namespace tovarine.util;

/// <summary>How a rule compares a number with another one.</summary>
public enum IntComparison { Equal, NotEqual, LessThan, MoreThan, LessOrEqual, MoreOrEqual }

/// <summary>How a modifier changes a number.</summary>
public enum IntOperation { Add, Sub, Div, Mul, Set }

/// <summary>Comparisons and arithmetic for authored rules and modifiers.</summary>
public static class IntOps
{
    public static bool Compare(int a, IntComparison comparison, int b) => comparison switch
    {
        IntComparison.Equal => a == b,
        IntComparison.NotEqual => a != b,
        IntComparison.LessThan => a < b,
        IntComparison.MoreThan => a > b,
        IntComparison.LessOrEqual => a <= b,
        IntComparison.MoreOrEqual => a >= b,
        _ => false,
    };

    /// <summary>Calculates a result. Division by 0 gives 0.</summary>
    public static int Apply(IntOperation operation, int a, int b) => operation switch
    {
        IntOperation.Add => a + b,
        IntOperation.Sub => a - b,
        IntOperation.Div => b == 0 ? 0 : (int)((long)a / b),
        IntOperation.Mul => a * b,
        IntOperation.Set => b,
        _ => throw new ArgumentOutOfRangeException(nameof(operation), operation, null),
    };
}
