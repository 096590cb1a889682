namespace userInterface;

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
