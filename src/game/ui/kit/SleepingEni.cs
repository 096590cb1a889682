namespace userInterface;

/// <summary>The goose of the village, who sleeps wherever there is nothing to see yet.</summary>
public sealed class SleepingEni(Kit kit) : Image(kit.Stage.Pictures.Get("places/outdoor/eni-sleep"));
