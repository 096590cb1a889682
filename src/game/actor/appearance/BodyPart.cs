namespace actor;

/// <summary>
/// All parts of a figure in the world, from back to front. Each pose determines which of them are visible. An arm that is bent
/// or raised replaces the straight one. Parts that begin with Thing show props, for example an umbrella: see
/// <see cref="PoseFrame.Things"/>.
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
