namespace userInterface;

/// <summary>The goose of the village, shown in empty lists.</summary>
public sealed class SleepingEni(Kit kit) : Image(kit.Stage.Pictures.Get("places/outdoor/eni-sleep"));
