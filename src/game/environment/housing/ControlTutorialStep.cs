namespace environment;

/// <summary>Steps of the furnishing tutorial. Only the button for the current step is enabled.</summary>
public enum ControlTutorialStep { Rotate, Confirm, Finished }
