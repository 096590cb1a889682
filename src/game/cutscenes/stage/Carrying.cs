namespace cutscene;

/// <summary>How somebody has a thing in a scene.</summary>
public enum Carrying { Beside, InHand, OnHead }
