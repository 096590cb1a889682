namespace actor;

/// <summary>
/// Key poses: standing, four for walking (each foot lands, each leg passes the other), two for working, sitting, and two for the
/// breath of a sleeper.
/// </summary>
public enum Pose { Stand, Step1, Pass1, Step2, Pass2, Busy1, Busy2, SitFront, SitSide, SitTable, Sleep1, Sleep2 }

/// <summary>
/// Posture of a figure that isn't walking: standing, sitting on a chair that is seen from the front or the side, sitting at a
/// table, or sleeping.
/// </summary>
public enum Posture { Stand, SitFront, SitSide, SitTable, Sleep }
