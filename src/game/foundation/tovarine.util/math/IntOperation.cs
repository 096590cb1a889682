/*
 * Selects the arithmetic in IntOps.Apply, which throws on an undefined value.
 */
namespace tovarine.util;

public enum IntOperation { Add, Sub, Div, Mul, Set }
