namespace actor;

/// <summary>The six parts that the figure of the world is cut into.</summary>
public enum BodyPart { Head, Body, FrontArm, BackArm, FrontLeg, BackLeg }

/// <summary>Standing, and the four moments of walking: each foot set down, and each leg passing the other.</summary>
public enum Pose { Stand, Step1, Pass1, Step2, Pass2 }
