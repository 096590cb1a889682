namespace engine;

public enum ButtonState { Normal, Hover, Pressed, Disabled }

/// <summary>A picture for each state of a button. Where one is missing the normal picture serves.</summary>
public sealed record ButtonLook(Piece? Normal = null)
{
    public Piece? Hover { get; init; }
    public Piece? Pressed { get; init; }
    public Piece? Disabled { get; init; }

    /// <summary>How far the content goes down when it is pressed.</summary>
    public float Sink { get; init; }

    /// <summary>How large the whole button is under the pointer, and how large when it is pressed.</summary>
    public float HoverScale { get; init; } = 1;
    public float PressedScale { get; init; } = 1;

    /// <summary>How far outside its edge the ring lies that shows which button the keys work.</summary>
    public float RingGap { get; init; } = 8;

    internal Piece? For(ButtonState state) => state switch
    {
        ButtonState.Hover => Hover,
        ButtonState.Pressed => Pressed ?? Hover,
        ButtonState.Disabled => Disabled,
        _ => Normal,
    } ?? Normal;

    internal float ScaleFor(ButtonState state) => state switch
    {
        ButtonState.Hover => HoverScale,
        ButtonState.Pressed => PressedScale,
        _ => 1,
    };
}
