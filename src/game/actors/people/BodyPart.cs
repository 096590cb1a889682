namespace actor;

/// <summary>The six parts that the figure of the world is cut into.</summary>
public enum BodyPart { Head, Body, FrontArm, BackArm, FrontLeg, BackLeg }

/// <summary>
/// Standing; sitting, with the hands on the table; the four moments of walking: each foot set down, and each leg passing the
/// other; and two between which busy hands go.
/// </summary>
public enum Pose { Stand, Sit, Step1, Pass1, Step2, Pass2, Busy1, Busy2 }
