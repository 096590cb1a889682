namespace userInterface;

/// <summary>
/// Base class of the theme's buttons: a click plays a sound, may open or close a panel, and then runs the button's action.
/// </summary>
public class UIButton : Button
{
    public ButtonSound Sound { get; init; } = ButtonSound.Success;
    public ButtonType Type { get; init; }

    /// <summary>The panel to open or to go back to.</summary>
    public Type? TargetType { get; init; }

    /// <summary>Clicks the button by code.</summary>
    public void Click() => OnClick();

    protected override void OnClick()
    {
        Sound.Play();
        ChangePanels();
        base.OnClick();
    }

    private void ChangePanels()
    {
        if (Type == ButtonType.Pop) UISystem.Panels.Pop();
        if (TargetType is not { } target) return;

        if (Type == ButtonType.PopPass) UISystem.Panels.PopTo(target);
        if (Type == ButtonType.Push) UISystem.Panels.Push(target);
    }
}

/// <summary>How a button changes the stack of panels.</summary>
public enum ButtonType
{
    None,
    /// <summary>Closes the top panel.</summary>
    Pop,
    /// <summary>Closes all panels above the target. Not used by the game.</summary>
    PopPass,
    /// <summary>Opens the target.</summary>
    Push,
}
