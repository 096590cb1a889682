namespace environment;

/// <summary>Which way one goes through a door, on the screen.</summary>
public enum DoorSide { Up, Down, Left, Right }
