namespace userInterface;

/// <summary>
/// What the buttons of the kit have in common: a click is heard, may open or close a
/// panel, and then does what the button is for.
/// </summary>
public class UIButton : Button
{
    public ButtonSound Sound { get; init; } = ButtonSound.Success;
    public ButtonType Type { get; init; }

    /// <summary>The panel that it opens, or goes back to.</summary>
    public Type? TargetType { get; init; }

    /// <summary>Does what a click does.</summary>
    public void Click() => OnClick();

    protected override void OnClick()
    {
        Sound.Play();
        TurnPanels();
        base.OnClick();
    }

    private void TurnPanels()
    {
        if (Type == ButtonType.Pop) UISystem.Panels.Pop();
        if (TargetType is not { } target) return;

        if (Type == ButtonType.PopPass) UISystem.Panels.PopTo(target);
        if (Type == ButtonType.Push) UISystem.Panels.Push(target);
    }
}

/// <summary>What a button does with the stack of panels.</summary>
public enum ButtonType
{
    None,
    /// <summary>Closes the top panel.</summary>
    Pop,
    /// <summary>Closes all that lies on the target.</summary>
    PopPass,
    /// <summary>Opens the target.</summary>
    Push,
}
