namespace actor;

/// <summary>
/// All that a figure of the world can be put together from, lowest first: what is in front comes last. How somebody holds
/// himself says which of it is seen. Whoever lifts an arm has the bent one in place of the straight one.
/// </summary>
public enum BodyPart
{
    ThingFar,
    BackArm, BackArmBent, BackArmRaised,
    BackLeg, BackLegSide, BackLegLap,
    FrontLeg, FrontLegSide, FrontLegLap,
    Body,
    FrontArm,
    ThingBehind,
    Head, HeadTurned,
    Shoulder,
    Thing,
    FrontArmBent, FrontArmRaised,
    ThingOver,
}
