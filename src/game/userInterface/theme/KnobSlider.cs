namespace userInterface;

/// <summary>Slider for volumes and quantities.</summary>
public class KnobSlider(UITheme theme, float from = 0, float to = 1, float step = 0)
    : Slider(theme.Picture("slider-track"), theme.Picture("slider-fill"), theme.Picture("slider-knob"), from, to, step);
