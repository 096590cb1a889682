namespace engine;

/// <summary>What decides the look of a button. Hover also stands for the keyboard focus.</summary>
public enum ButtonState { Normal, Hover, Pressed, Disabled }

/// <summary>
/// Pictures for the states of a button. If one is missing, the normal picture is used, or for a pressed button first the hover
/// one.
/// </summary>
public sealed record ButtonLook(UIPicture? Normal = null)
{
    public UIPicture? Hover { get; init; }
    public UIPicture? Pressed { get; init; }
    public UIPicture? Disabled { get; init; }

    /// <summary>How far the content moves down when the button is pressed.</summary>
    public float PressedOffset { get; init; }

    /// <summary>Scale of the whole button while it is under the pointer or has the keyboard focus.</summary>
    public float HoverScale { get; init; } = 1;

    /// <summary>Scale of the whole button while it is pressed.</summary>
    public float PressedScale { get; init; } = 1;

    /// <summary>Distance of the focus ring from the edge of the button.</summary>
    public float FocusRingGap { get; init; } = 8;

    internal UIPicture? PictureFor(ButtonState state) => state switch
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
