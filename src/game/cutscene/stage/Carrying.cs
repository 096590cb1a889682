namespace cutscene;

/// <summary>How an actor carries a prop.</summary>
public enum Carrying { Beside, InHand, OnHead }
