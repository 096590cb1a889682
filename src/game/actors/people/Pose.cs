namespace actor;

/// <summary>
/// Standing; the four moments of walking: each foot set down, and each leg passing the other; two between which busy hands
/// go; sitting; and two between which a sleeper breathes.
/// </summary>
public enum Pose { Stand, Step1, Pass1, Step2, Pass2, Busy1, Busy2, SitFront, SitSide, SitTable, Sleep1, Sleep2 }

/// <summary>
/// What somebody does who is not going anywhere: he stands, sits on a chair that we see from its front or its side, sits at a
/// table, or sleeps.
/// </summary>
public enum Posture { Stand, SitFront, SitSide, SitTable, Sleep }
