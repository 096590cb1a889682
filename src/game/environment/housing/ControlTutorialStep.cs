namespace environment;

/// <summary>
/// Button that the <see cref="FurnishingTutorial"/> tells the player to use. <see cref="Finished"/> stands for all buttons: in the
/// last step, which is about storing, and without a tutorial.
/// </summary>
public enum ControlTutorialStep { Rotate, Confirm, Finished }
