namespace environment;

/// <summary>Which way furniture is turned. Saves hold the number.</summary>
public enum Facing { Top, Right, Bottom, Left }
