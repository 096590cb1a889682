namespace environment;

/// <summary>Direction in which a door leads, as seen on the screen.</summary>
public enum DoorSide { Up, Down, Left, Right }
