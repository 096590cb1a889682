namespace environment;

/// <summary>Steps of the furnishing tutorial, each with a button to use. Once it is finished, the player can use all buttons.</summary>
public enum ControlTutorialStep { Rotate, Confirm, Finished }
