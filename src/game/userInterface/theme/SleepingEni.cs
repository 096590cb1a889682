namespace userInterface;

/// <summary>The goose of the village, shown in empty lists.</summary>
public sealed class SleepingEni(UITheme theme) : Image(theme.Stage.Pictures.Get("places/outdoor/eni-sleep"));
