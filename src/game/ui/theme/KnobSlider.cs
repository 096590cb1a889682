namespace userInterface;

/// <summary>Slider for volumes and quantities.</summary>
public class KnobSlider(Kit kit, float from = 0, float to = 1, float step = 0)
    : Slider(kit.Piece("slider-track"), kit.Piece("slider-fill"), kit.Piece("slider-knob"), from, to, step);
