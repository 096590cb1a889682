/*
 * Selects the test that IntOps.Compare applies; an undefined value yields false.
 */
namespace tovarine.util;

public enum IntComparison { Equal, NotEqual, LessThan, MoreThan, LessOrEqual, MoreOrEqual }
